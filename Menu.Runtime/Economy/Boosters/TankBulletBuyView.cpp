#include "Menu.Runtime/Economy/Boosters/TankBulletBuyView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Boosters/BuyBulletModalWindow.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
CLASS(TankBulletBuyView, eng::Component) {
  c.field("kind", &Self::kind).field("_bulletRepository", &Self::_bulletRepository);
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
