// The bonuses of the own tank that the player does not use by hand.
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Hud/BonusItemView.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Shared/AbstractItemFillerView.h"

namespace Quarnel::Menu {
class TankBonusViewManager
    : public AbstractItemFillerView<std::uint32_t, eng::Ref<GameServer::NetworkTankBonus>, BonusItemView> {
  DESCRIBED(TankBonusViewManager)
 protected:
  using Bonus = eng::Ref<GameServer::NetworkTankBonus>;
  void becameActive() override;
  void becameInactive() override { _listSubscription.clear(); }
  void SetupView(const View& view, const Bonus& bonus) override { view->Bind(bonus); }
  View CreateView(const std::uint32_t& id, const Bonus& bonus) override;
  void DeleteView(const std::uint32_t& id, const View& view) override;

 private:
  void OnLocalPlayerChanged(const BattleDataModel::Tank& tank);
  const eng::Template* bonusItemTemplate = nullptr;  // set by the template
  eng::Part<eng::SceneObject> rootContent{this, "."};
  eng::Part<GenericViewPool> _pool{this, "pool"};
  eng::Subscriptions _listSubscription;
};

CLASS(TankBonusViewManager, eng::Component) { c.field("bonusItemTemplate", &Self::bonusItemTemplate); }
void TankBonusViewManager::becameActive() {
  on(eng::the<BattleDataModel>().LocalPlayer,
     [this](const BattleDataModel::Tank& tank) { OnLocalPlayerChanged(tank); });
}
void TankBonusViewManager::OnLocalPlayerChanged(const BattleDataModel::Tank& tank) {
  _listSubscription.clear();
  if (!tank)
    return Transformer().Clear();
  Transformer().ConnectDictionary(_listSubscription, tank->TankBonuses().BonusDict, [](const Bonus& bonus) {
    return bonus && bonus->BonusActivationType() != GameServer::BonusActivationType::Manual;
  });
}
TankBonusViewManager::View TankBonusViewManager::CreateView(const std::uint32_t&, const Bonus& bonus) {
  if (!bonus)
    return {};
  BonusItemView* view = _pool->Get<BonusItemView>(*bonusItemTemplate);
  view->object().setParent(*rootContent);
  return view;
}
void TankBonusViewManager::DeleteView(const std::uint32_t&, const View& view) {
  view->Bind({});
  _pool->Release(view->object());
}
}  // namespace Quarnel::Menu
