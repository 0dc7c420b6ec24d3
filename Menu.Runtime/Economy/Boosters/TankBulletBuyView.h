// A kind of booster in the shop, with the player's count: <object use="menu/economy/booster-shop.xml"/> has them all.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/BulletRepository.h"

namespace Quarnel::Menu {
class TankBulletBuyView : public eng::Component {
  DESCRIBED(TankBulletBuyView)
 protected:
  void created() override;
  void display() override;

 private:
  void ShowBuyDialog();
  Api::BoosterType _boosterType = Api::BoosterType::None;
  std::string kind;  // the type as the backend writes it; these two are set by the template
  const BulletRepository* _bulletRepository = nullptr;
  eng::Part<eng::Image> _iconImage{this, "icon"};
  eng::Part<eng::Label> _boosterNameText{this, "name"}, _countText{this, "count"};
};
}  // namespace Quarnel::Menu
