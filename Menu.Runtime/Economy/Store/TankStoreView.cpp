// The store: tanks and mystery boxes for gold. Its offers change while the player looks at them.
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/StoreSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/PaymentNotices.h"
#include "Menu.Runtime/Economy/Store/StoreItem.h"
#include "Menu.Runtime/Economy/Store/StoreItemView.h"
#include "Menu.Runtime/Economy/Store/StoreWindows.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Menu.Runtime/Shell/Windows/WaitingSign.h"

namespace Quarnel::Menu {
class TankStoreView : public eng::Component {
  DESCRIBED(TankStoreView)
 protected:
  void created() override;
  void display() override;

 private:
  void Sell(StoreItem item, BuyButton& button);
  eng::Task<> ProcessBuyItem(StoreItem item, eng::Ref<eng::Widget> button);
  eng::Task<> ShowNotEnoughMoneyAsync(eng::Decimal missing);
  eng::Task<> ShowAcquiredTankAsync(eng::Shared<Api::TankDto> tank);

  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::SceneObject> _cards{this, "cards"};
  eng::Part<StoreItemTankView> _itemTankView[3]{{this, "common"}, {this, "rare"}, {this, "legendary"}};  // by rarity
  eng::Part<StoreItemMysteryBoxView> _itemMysteryBoxView{this, "box"};
};

using Client::Game;

CLASS(TankStoreView, eng::Component) {}

void TankStoreView::created() {
  for (int rarity = 0; auto& card : _itemTankView)
    Sell(StoreItem{rarity++}, card->Buy());
  Sell({}, _itemMysteryBoxView->Buy());
}
void TankStoreView::Sell(StoreItem item, BuyButton& button) {
  on(button.click, [this, item, &button] { run(ProcessBuyItem(item, eng::Ref<eng::Widget>(&button))); });
}
void TankStoreView::display() {
  auto& store = *Game::Get<Client::StoreSystem>();
  if (!_states->Show(store))
    return;
  for (int rarity = 0; auto& card : _itemTankView)
    card->Setup(store.Tanks[rarity++]);
  _itemMysteryBoxView->Setup(store.MysteryBox());
  eng::Group::of(*_cards).interactable = !Game::Get<Client::PaymentSystem>()->Paying();
}

eng::Task<> TankStoreView::ProcessBuyItem(StoreItem item, eng::Ref<eng::Widget> button) {
  auto& window =
      ModalWindowManager::Instance().Open<ConfirmPurchaseModalWindow>(*this, "menu/economy/buy-store-item.xml", item);
  if (co_await window.WaitCloseAsync() != "mint")
    co_return;
  const auto offer = item.Offer();
  const eng::Decimal price = offer ? offer->PriceGold : 0;
  const auto user = Game::Get<Client::GarageSystem>()->User();
  if (const eng::Decimal gold = user ? user->Gold : 0; gold < price)
    co_return co_await ShowNotEnoughMoneyAsync(price - BalanceInHundredths(gold));
  const auto tank = co_await WaitAt(button, item.BuyAsync());
  if (!active())  // another screen lies over this one
    TellPayment({Client::PaymentKind::Tank, true, tank});
  else if (tank)
    co_await ShowAcquiredTankAsync(tank);
}
eng::Task<> TankStoreView::ShowNotEnoughMoneyAsync(eng::Decimal missing) {
  auto& window = ModalWindowManager::Instance().Open<NotEnoughMoneyModalWindow>(
      *this, "menu/economy/not-enough-money.xml", missing);
  if (co_await window.WaitCloseAsync() == "wallet")
    FrameOpener::Current().Open("wallet");
}
eng::Task<> TankStoreView::ShowAcquiredTankAsync(eng::Shared<Api::TankDto> tank) {
  auto& window = ModalWindowManager::Instance().Open<AcquiredTankView>(*this, "menu/economy/acquired-tank.xml", tank);
  if (co_await window.WaitCloseAsync() != "hangar")
    co_return;
  Game::Get<Client::GarageSystem>()->SelectTank(tank->UniqueId);
  FrameOpener::Current().Open("hangar");
}
}  // namespace Quarnel::Menu
