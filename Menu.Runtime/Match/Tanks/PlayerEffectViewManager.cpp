// A light where a tank will come back, in the colour of its team.
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"

namespace Quarnel::Menu {
class PlayerEffectViewManager : public eng::Component {
  DESCRIBED(PlayerEffectViewManager)
 public:
  void AddTank(const std::string& playerId, const BattleDataModel::Tank& tank);
  void RemoveTank(const std::string& playerId);

 protected:
  void created() override;

 private:
  struct TankEntry {
    std::string playerId;
    BattleDataModel::Tank Tank;
    eng::Ref<AnimationSpriteFrames> resurrect{};
    std::unique_ptr<eng::Subscriptions> subscriptions = std::make_unique<eng::Subscriptions>();
  };
  void OnResurrectChanged(const std::string& playerId, bool resurrects);
  void Release(TankEntry& entry);
  TankEntry* Find(const std::string& playerId);
  const eng::Template* _spawnAnimationTemplate = nullptr;  // set by the template
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
  eng::Part<GenericViewPool> _pool{this, "/"};
  std::vector<TankEntry> _tanks;
};

CLASS(PlayerEffectViewManager, eng::Component) { c.field("_spawnAnimationTemplate", &Self::_spawnAnimationTemplate); }
void PlayerEffectViewManager::created() {
  eng::the<BattleDataModel>().Players.each(
      whileAlive(), [this](const std::string& id, const BattleDataModel::Tank& tank) { AddTank(id, tank); },
      [this](const std::string& id, const BattleDataModel::Tank&) { RemoveTank(id); });
}
PlayerEffectViewManager::TankEntry* PlayerEffectViewManager::Find(const std::string& playerId) {
  const auto found = std::ranges::find(_tanks, playerId, &TankEntry::playerId);
  return found == _tanks.end() ? nullptr : &*found;
}
void PlayerEffectViewManager::AddTank(const std::string& playerId, const BattleDataModel::Tank& tank) {
  RemoveTank(playerId);
  _tanks.push_back({playerId, tank});
  _tanks.back().subscriptions->on(tank->TankStatus().ResurrectionProperty,
                                  [this, playerId](bool resurrects) { OnResurrectChanged(playerId, resurrects); });
}
void PlayerEffectViewManager::RemoveTank(const std::string& playerId) {
  if (TankEntry* entry = Find(playerId)) {
    Release(*entry);
    _tanks.erase(_tanks.begin() + (entry - _tanks.data()));
  }
}

void PlayerEffectViewManager::OnResurrectChanged(const std::string& playerId, bool resurrects) {
  TankEntry& entry = *Find(playerId);
  Release(entry);
  if (!resurrects)
    return;
  auto& light = *_pool->Get<AnimationSpriteFrames>(*_spawnAnimationTemplate);
  const GameServer::NetworkTank& tank = *entry.Tank;
  if (tank.room())
    light.object().setParent(tank.room()->object());
  light.object().setWorldPosition(tank.object().worldPosition());
  light.SetColour(_teamViewSettings->TintOf(tank.TeamId()));
  light.Play();
  entry.resurrect = &light;
}
void PlayerEffectViewManager::Release(TankEntry& entry) {
  if (entry.resurrect && _pool)
    _pool->Release(entry.resurrect->object());
  entry.resurrect = nullptr;
}
}  // namespace Quarnel::Menu
