// A kind of booster in the shop, with the player's count: <object use="menu/economy/booster-shop.xml"/> has them all.
#include "Api/Records/Enumerations.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Economy/Boosters/BuyBulletModalWindow.h"
#include "Menu.Runtime/Shared/BulletRepository.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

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
  eng::Asset<BulletRepository> _bulletRepository{this, "ui/bullets.xml"};
  eng::Part<eng::Image> _iconImage{this, "icon"};
  eng::Part<eng::Label> _boosterNameText{this, "name"}, _countText{this, "count"};
};

CLASS(TankBulletBuyView, eng::Component) {
  c.field("kind", &Self::kind);
  c.operation<&Self::ShowBuyDialog>("ShowBuyDialog");
}

void TankBulletBuyView::created() {
  _boosterType = Api::FromWireText<Api::BoosterType>(kind);
  if (const auto bullet = _bulletRepository->GetBulletByType(_boosterType)) {
    _iconImage->picture = bullet->icon;
    _boosterNameText->text = bullet->name;
  }
}
void TankBulletBuyView::display() {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  _countText->text = ToStringFormat(user ? GetBoostersCount(*user, _boosterType) : 0);
}
void TankBulletBuyView::ShowBuyDialog() {
  ModalWindowManager::Instance().Open<BuyBulletModalWindow>(*this, "menu/economy/buy-booster.xml", _boosterType);
}
}  // namespace Quarnel::Menu
