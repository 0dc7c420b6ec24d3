#include "Menu.Runtime/Economy/Store/StoreWindows.h"
#include "Client/Game.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
CLASS(ConfirmPurchaseModalWindow, ModalWindow) {}
CLASS(NotEnoughMoneyModalWindow, ModalWindow) {}
CLASS(TankStatRowView, eng::Component) { c.field("part", &Self::_tankPartType); }
CLASS(AcquiredTankView, ModalWindow) {}

void ConfirmPurchaseModalWindow::Setup(const StoreItem& item) {
  _item = item;
  _question->text = LocalizationManager::Format("Are your sure you want to\nbuy a {}?", item.Title());
  const auto offer = item.Offer();
  _image->Show(offer ? offer->ImageUrl : Api::Text());
}
void ConfirmPurchaseModalWindow::display() {  // the price as it is now
  const auto offer = _item.Offer();
  _mint->interactable = offer && !Client::Game::Get<Client::PaymentSystem>()->Paying();
  _mint->SetPrice(offer ? offer->PriceGold : 0);
}

void NotEnoughMoneyModalWindow::Setup(const eng::Decimal& missing) {
  _message->text = LocalizationManager::Format("You are missing {} ZELT", FormatCurrencyValue(missing));
}

void TankStatRowView::Setup(const Api::TankStats& stats) {
  _stat1ValueText->text = NormalizeStat(GetStatValue(stats, GetStatTypeByIndex(_tankPartType, 0)));
  _stat2ValueText->text = NormalizeStat(GetStatValue(stats, GetStatTypeByIndex(_tankPartType, 1)));
}
void AcquiredTankView::Setup(const eng::Shared<Api::TankDto>& tank) {
  _iconImage->ShowLarge(*tank);
  _nameText->text = tank->ShortName.value_or("");
  _tagsText->text = tank->Tags.value_or("");
  for (TankStatRowView* row : object().allBelow<TankStatRowView>())
    row->Setup(tank->Stats ? *tank->Stats : Api::TankStats());
}
}  // namespace Quarnel::Menu
