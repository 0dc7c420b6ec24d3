// Moves a tank from cell to cell. The server decides; each client keeps copies of its own (NetworkTankFollowing), so
// that the tank drives on smoothly between two messages. What it asks the grid stands in TankWays.h.
#pragma once
#include "GameServer.Map.Core/MapInstance.h"
#include "GameServer/Tanks/NetworkTankComponent.h"
#include "GameServer/Tanks/NetworkTankFollowing.h"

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
  bool IsCanMove(const MapTile& tile) const;
  bool IsCanMoveFront() const { return IsCanMove(ViewDirection()); }
  bool IsCanMoveByGround(const RectInt& area) const;
  bool IsCanFly(const RectInt& area) const;
  // Would the step be free after a shot? Then `mapTile` is the tile that is in the way.
  bool IsCanMoveAfterShot(GameServer::Point from, Direction direction, const MapTile*& mapTile) const;
  bool IsCanMoveAfterShot(GameServer::Point from, const RectInt& area, Direction direction,
                          const MapTile*& mapTile) const;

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

 protected:
  void OnStartClientExt() override;

 private:
  // The values below exist twice: the server's, which travel, and a copy that each client changes by itself.
  template <class T>
  const T& ofThisSide(const eng::Sync<T>& server, const T& client) const {
    return isServer() ? server() : client;
  }
  template <class T>
  void setHere(eng::Sync<T>& server, T& client, const T& value) {
    if (isServer())
      server = value;
    if (isClient())
      client = value;
  }
  const eng::Vec3& PointDestination() const { return ofThisSide(_serverPointDestination, _client.pointDestination); }
  void SetPointDestination(const eng::Vec3& p) { setHere(_serverPointDestination, _client.pointDestination, p); }
  void SetCurrentMoveDirection(Direction d) { setHere(_serverMoveDirection, _client.moveDirection, d); }

  void turnOrBeginToDrive(float deltaTime);
  void drive(Direction direction, float deltaTime);  // once the next cell is free
  void moveToDestination(float deltaTime);
  // False: what it met there has put it elsewhere, as a deadly hit does; there it stays.
  bool SetPosition(const eng::Vec3& position, bool teleport);
  void refreshGround();
  float GroundSpeed() const;
  float ActualSpeed() const;
  void rotateTank();
  eng::Task<> slowDown();
  eng::Task<> stun();

  void predict(float deltaTime);
  void resynchronise();

  void OnViewDirectionChanged(const Direction& before, const Direction& now);
  void OnMoveDirectionChanged(const Direction& before, const Direction& now);
  void OnTargetDirectionChanged(const Direction& before, const Direction& now);
  void OnServerPointDestinationChanged(const eng::Vec3& before, const eng::Vec3& now);
  void OnServerPointChanged(const eng::Vec3& before, const eng::Vec3& now);
  void positionSet(const eng::Vec3& position, bool teleport);
  void teleported(const eng::Vec3& position);

  // Set by the template, in seconds:
  float delayBeforeStartingMove = 0.2f;  // a shorter press only turns
  float snapshotInterval = 0.05f;

  eng::Sync<float> _speedMove = 0.5f;  // seconds a cell
  eng::Sync<Direction> _serverViewDirection = Direction::Up;
  eng::Sync<Direction> _serverMoveDirection, _serverTargetDirection;
  eng::Sync<eng::Vec3> _serverPointDestination;
  eng::Sync<float> _serverSpeed;
  eng::Sync<eng::Vec3> _serverPoint;
  eng::Sync<bool> isSlowdownFromBullet, isMicrostanFromBullet;
  eng::ClientCall<eng::Vec3, bool> RpcSetPosition;
  eng::ClientCall<eng::Vec3> RpcTeleportAt;

  NetworkTankFollowing _client;
  eng::Vec3 _point;
  float _currentTimeStartMoving = 0, _speedMod = 1;
  unsigned _moves = 0;  // counts the changes of its place
  eng::Latest _slowdown, _microstun;

  static constexpr bool _predictionEnabled = false;
};
}  // namespace Quarnel::GameServer
