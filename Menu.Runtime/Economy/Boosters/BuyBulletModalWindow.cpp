#include "Menu.Runtime/Economy/Boosters/BuyBulletModalWindow.h"
#include "Client/Game.h"
#include "Client/StaticDataSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/PaymentNotices.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
using Client::Game, Client::PaymentSystem;

CLASS(BuyBulletModalWindow, ModalWindow) { c.operation<&Self::BuyOne>("BuyOne").operation<&Self::BuyTen>("BuyTen"); }

void BuyBulletModalWindow::Setup(Api::BoosterType type) {
  _type = type;
  if (const auto bullet = _bulletRepository->GetBulletByType(type)) {
    _titleText->text = LocalizationManager::Format("Buy {}", bullet->name);
    _bulletImage->picture = bullet->icon;
  }
}
void BuyBulletModalWindow::display() {  // the price as it is now
  const auto onSale = Game::Get<Client::StaticDataSystem>()->GetAllBoosters();
  const auto item = std::ranges::find(onSale, _type, &Api::BoosterItem::Type);
  const eng::Decimal price = item == onSale.end() ? 0 : item->Price;
  _buyButton1->SetPrice(price);
  _buyButton10->SetPrice(price * 10);
  for (BuyButton* button : {_buyButton1.get(), _buyButton10.get()})
    button->interactable = item != onSale.end() && !Game::Get<PaymentSystem>()->Paying();
}
void BuyBulletModalWindow::DoBuy(int count, BuyButton& source) {
  run(Pay(*this, eng::Ref<eng::Widget>(&source), Game::Get<PaymentSystem>()->BuyBoosterAsync(_type, count)));
}
}  // namespace Quarnel::Menu
