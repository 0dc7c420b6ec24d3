// The bonuses of the own tank that the player does not use by hand.
#pragma once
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
  const eng::Template* bonusItemTemplate = nullptr;  // these three: set by the template
  eng::Ref<eng::SceneObject> rootContent;
  eng::Ref<GenericViewPool> _pool;
  eng::Subscriptions _listSubscription;
};
}  // namespace Quarnel::Menu
