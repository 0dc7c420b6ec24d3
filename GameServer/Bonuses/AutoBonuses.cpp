#include "GameServer/Bonuses/AutoBonuses.h"
#include <algorithm>
#include "Engine/Net/Describe.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "GameServer/Tanks/NetworkTankRenderer.h"
#include "GameServer/Tanks/NetworkTanksInMap.h"

namespace Quarnel::GameServer {
CLASS(NetworkExtraChanceTankBonus, NetworkTankBonus) {}
CLASS(NetworkFlyTankBonus, NetworkTankBonus) {}
CLASS(NetworkShieldTankBonus, NetworkTankBonus) {
  c.wireName("Quarnel.GameServer.Scripts.RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkShieldTankBonus");
  c.clientCall<&Self::startAnimation>("StartAnimation", &Self::StartAnimation);
  c.clientCall<&Self::stopAnimation>("StopAnimation", &Self::StopAnimation);
}
CLASS(NetworkStopTimeTankBonus, NetworkTankBonus) {}
CLASS(NetworkSuperPowerTankBonus, NetworkTankBonus) {
  c.wireName("Quarnel.GameServer.Scripts.RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkSuperPowerTankBonus");
  c.field("damageMultiplier", &Self::damageMultiplier);
  c.clientCall<&Self::playAnimation>("PlayAnimationClient", &Self::PlayAnimationClient);
  c.clientCall<&Self::stopPlayAnimation>("StopPlayAnimationClient", &Self::StopPlayAnimationClient);
}
CLASS(NetworkDarknessTankBonus, NetworkTankBonus) { c.field("limitRange", &Self::limitRange); }
CLASS(NetworkLevelUpTankBonus, NetworkTankBonus) {}

void NetworkFlyTankBonus::OnActivateBonus() { Tank()->TankStatus().IsEnableBonusFly = true; }
void NetworkFlyTankBonus::OnDeactivateBonus() { Tank()->TankStatus().IsEnableBonusFly = false; }

void NetworkShieldTankBonus::OnActivateBonus() {
  StartAnimation();
  Tank()->TankBonuses().BonusEffectsHandlers.TakeDamageHandler = this;
}
void NetworkShieldTankBonus::OnDeactivateBonus() {
  StopAnimation();
  Tank()->TankBonuses().BonusEffectsHandlers.TakeDamageHandler = nullptr;
}
void NetworkShieldTankBonus::startAnimation() {
  if (Tank())
    Tank()->TankRenderer().PlayAnimationShield();
}
void NetworkShieldTankBonus::stopAnimation() {
  if (Tank())
    Tank()->TankRenderer().StopPlayAnimationShield();
}

void NetworkStopTimeTankBonus::OnActivateBonus() {
  for (NetworkTank* other : Room()->TanksInMap().Tanks())
    if (other != Tank() && !IsSameTeam(other->TeamId(), Tank()->TeamId())) {
      other->TankStatus().IsFreezingFromBonus = true;
      other->TankRenderer().StartFreeze();
    }
}
void NetworkStopTimeTankBonus::OnDeactivateBonus() {
  for (NetworkTank* other : Room()->TanksInMap().Tanks())
    if (other != Tank()) {
      other->TankStatus().IsFreezingFromBonus = false;
      other->TankRenderer().StopFreezeAsync();
    }
}

void NetworkSuperPowerTankBonus::OnActivateBonus() {
  PlayAnimationClient(eng::NetRef<NetworkTank>(Tank()));
  auto& handlers = Tank()->TankBonuses().BonusEffectsHandlers;
  handlers.DamageHandler = this;
  handlers.DestructHandler = this;
}
void NetworkSuperPowerTankBonus::OnDeactivateBonus() {
  StopPlayAnimationClient(eng::NetRef<NetworkTank>(Tank()));
  auto& handlers = Tank()->TankBonuses().BonusEffectsHandlers;
  handlers.DamageHandler = nullptr;
  handlers.DestructHandler = nullptr;
}
void NetworkSuperPowerTankBonus::playAnimation(const eng::NetRef<NetworkTank>& tank) {
  if (tank)
    tank->TankRenderer().PlayAnimationSuperPowerBonus();
}
void NetworkSuperPowerTankBonus::stopPlayAnimation(const eng::NetRef<NetworkTank>& tank) {
  if (tank)
    tank->TankRenderer().StopPlayAnimationSuperPowerBonus();
}

template <class F>
void NetworkDarknessTankBonus::changeEnemies(F change) {
  for (NetworkTank* other : Room()->TanksInMap().Tanks()) {
    if (other == Tank() || IsSameTeam(other->TeamId(), Tank()->TeamId()))
      continue;
    auto& ranges = other->TankStatus().limitedVisibleStack;
    change(ranges);
    other->TankStatus().limitVisibleRange = ranges.empty() ? 0 : *std::ranges::min_element(ranges);
  }
}
void NetworkDarknessTankBonus::OnActivateBonus() {
  changeEnemies([this](std::vector<int>& ranges) { ranges.push_back(limitRange); });
}
void NetworkDarknessTankBonus::OnDeactivateBonus() {
  changeEnemies([this](std::vector<int>& ranges) {
    if (auto it = std::ranges::find(ranges, limitRange); it != ranges.end())
      ranges.erase(it);
  });
}

void NetworkLevelUpTankBonus::OnStartBonus() {
  if (std::exchange(Tank()->TankStatus().doubleExp, true))
    StopBonus();
}
}  // namespace Quarnel::GameServer
