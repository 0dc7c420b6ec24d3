// Where gold becomes tanks. What is on sale changes while the player looks at it.
#pragma once
#include "Menu.Runtime/Economy/Store/StoreItem.h"
#include "Menu.Runtime/Economy/Store/StoreItemView.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
class TankStoreView : public eng::Component {
  DESCRIBED(TankStoreView)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Task<> ProcessBuyItem(StoreItem item);
  eng::Task<> ShowNotEnoughMoneyAsync(eng::Decimal priceGold);
  eng::Task<> ShowAcquiredTankAsync(eng::Shared<Api::TankDto> tank);

  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::SceneObject> _cards{this, "cards"};
  eng::Part<StoreItemTankView> _itemTankView[3]{{this, "common"}, {this, "rare"}, {this, "legendary"}};  // by rarity
  eng::Part<StoreItemMysteryBoxView> _itemMysteryBoxView{this, "box"};
};
}  // namespace Quarnel::Menu
