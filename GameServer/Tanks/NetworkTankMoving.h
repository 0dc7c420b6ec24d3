// Moves a tank from cell to cell. The server decides; each client keeps copies of its own, so that the tank drives on
// smoothly between two messages.
#pragma once
#include "GameServer.Map.Core/MapInstance.h"
#include "GameServer/Tanks/NetworkTankComponent.h"

namespace Quarnel::GameServer {
class NetworkTankMoving : public NetworkTankComponent {
  DESCRIBED(NetworkTankMoving)
 public:
  void CustomUpdate(float deltaTime);  // by the tank, while it lives

  Direction ViewDirection() const;
  void SetViewDirection(Direction direction);  // turns the tank
  Direction CurrentMoveDirection() const;      // None while it stands or only turns
  Direction TargetMoveDirection() const;       // what is asked for
  void SetDirectionMove(Direction direction);
  eng::Property<bool> IsMovingNow, IsOverlapped, IsObstacle,
      IsSlowed;                                // cover above it, ground that forbids tanks, mud
  eng::Property<int> OverlappedCount;          // tiles of cover above it
  eng::Vec3 Point() const { return _point; }   // its position in whole units
  eng::Vec3 GetPositionWithoutMoving() const;  // where it is heading
  static eng::Vec3 GetSnapPoint(const eng::Vec3& position);

  void SetSpeedRemap(float speedCorrect, eng::Vec2 minMax);
  bool IsCanMove(Direction direction) const;  // one step
  bool IsCanMove(GameServer::Point from, Direction direction) const;
  bool IsCanMove(const RectInt& area) const;
  static bool IsCanMove(const MapTile& tile);
  bool IsCanMoveFront() const { return IsCanMove(ViewDirection()); }
  bool IsCanMoveByGround(const RectInt& area) const;
  bool IsCanFly(const RectInt& area) const;
  // Would the step be free after a shot? Then `mapTile` is the tile that is in the way.
  bool IsCanMoveAfterShot(GameServer::Point from, Direction direction, const MapTile*& mapTile) const;

  GameServer::Point GetJumpPoint(int distance) const { return GetJumpPoint(ViewDirection(), distance); }
  GameServer::Point GetJumpPoint(Direction direction, int distance) const;
  void JumpForwardFromBonus(int distance);
  void TeleportAt(const eng::Vec3& position);
  void TeleportAt(GameServer::Point point);
  void SetBulletSlowdown();
  void SetBulletMicroStun();

  struct PointChange {
    eng::Vec3 position;
    bool teleport;
  };
  eng::Event<PointChange> onPointChanged;
  eng::Event<Direction> onViewDirectionChanged;

  // PRIVATE PART: written with the movement itself.
 private:
  eng::Vec3 _point;
};
}  // namespace Quarnel::GameServer
