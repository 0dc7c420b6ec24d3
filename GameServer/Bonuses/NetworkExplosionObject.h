// An explosion: it hurts what it touches, then sends a wave in each direction.
#pragma once
#include <set>
#include "GameServer/Rooms/NetworkRoomObject.h"
#include "GameServer/Tanks/Damage.h"

namespace Quarnel::GameServer {
struct BlastWaveData {
  eng::Vec3 position;
  GameServer::Direction direction = Direction::None;
  std::int32_t step = 0;  // 0 for the first cell that the wave enters
  bool operator==(const BlastWaveData&) const = default;
};

class NetworkExplosionObject : public NetworkRoomObject, public IDamageHitHandle {
  DESCRIBED(NetworkExplosionObject)
 public:
  using Self_ = eng::Ref<NetworkExplosionObject>;
  int damage = 90000;  // of each hit, in thousandths; a template may change it
  void Setup(NetworkTank* tankOwner);
  void Explode(int radius);
  void Release() override;
  eng::Event<Self_> onExplode, onRelease;
  eng::Event<BlastWaveData> onBlastWave;  // in every process
  void Clear() override;

  bool ConsiderDamageModifiers() const override { return false; }
  NetworkTank* TankOwner() const override { return _tankOwner.get(); }
  std::optional<float> CalculateDamage(NetworkTank*, NetworkTank&) const override { return static_cast<float>(damage); }
  eng::NetObjectRef Weapon() const override { return {netId()}; }
  GameServer::WeaponType WeaponType() const override { return GameServer::WeaponType::Bomb; }

 private:
  void explosionSeen(int radius);
  void start(int radius);
  eng::Task<> run(int radius);
  eng::Task<> wave(int radius, Direction direction);
  bool IsFreeWay(Point from, Direction direction) const;  // for the next step of a wave
  void hitAll(const RectInt& cells);
  void hit(NetworkRoomObject& object);
  eng::ClientCall<int> RpcExplode;
  eng::Ref<NetworkTank> _tankOwner;
  std::set<std::uint32_t> _alreadyHandled;  // the ids of objects that it has hit
  eng::Latest _run;
  bool _exploded = false;
};
}  // namespace Quarnel::GameServer
