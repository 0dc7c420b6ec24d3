#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Boosters/BoosterView.h"
#include "Menu.Runtime/Economy/Boosters/BuyBulletModalWindow.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
// A kind of booster in the shop: <object use="menu/economy/booster-shop.xml"/> has them all.
class TankBulletBuyView : public BoosterView {
  DESCRIBED(TankBulletBuyView)
 private:
  void ShowBuyDialog() {
    ModalWindowManager::Instance().Open<BuyBulletModalWindow>(*this, "menu/economy/buy-booster.xml", Type());
  }
};

CLASS(TankBulletBuyView, BoosterView) { c.operation<&Self::ShowBuyDialog>("ShowBuyDialog"); }
}  // namespace Quarnel::Menu
