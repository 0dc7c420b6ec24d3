// A light where a tank will come back, in the colour of its team.
#pragma once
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
  const GameTeamViewSettings* _teamViewSettings = nullptr;  // these three: set by the scene
  eng::Ref<GenericViewPool> _pool;
  const eng::Template* _spawnAnimationTemplate = nullptr;
  std::vector<TankEntry> _tanks;
};
}  // namespace Quarnel::Menu
