#include "Menu.Runtime/Match/Hud/TankBonusViewManager.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"

namespace Quarnel::Menu {
CLASS(TankBonusViewManager, eng::Component) {
  c.field("bonusItemTemplate", &Self::bonusItemTemplate).field("rootContent", &Self::rootContent);
  c.field("_pool", &Self::_pool);
}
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
