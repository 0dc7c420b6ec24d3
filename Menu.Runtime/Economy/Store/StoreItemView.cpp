#include "Menu.Runtime/Economy/Store/StoreItemView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(StoreItemView, eng::Component) { c.field("defaultAddress", &Self::_defaultImageUrl); }
CLASS(StoreItemTankView, StoreItemView) {}
CLASS(StoreItemMysteryBoxView, StoreItemView) {}

void StoreItemView::Show(bool isOnSale, const eng::Decimal& priceGold) {
  _available->setActive(isOnSale);
  _unavailable->setActive(!isOnSale);
  _glow->setActive(isOnSale);
  _button->SetPrice(priceGold);
  eng::Group::of(_image->object()).alpha = isOnSale ? 1.0f : 0.5f;
}
void StoreItemView::SetImageUrl(const Api::Text& url) { _image->Show(url && !url->empty() ? *url : _defaultImageUrl); }

void StoreItemTankView::Setup(const eng::Shared<Api::StoreTankItemDto>& item) {
  Show(bool(item), item ? item->PriceGold : 0);
  if (!item)
    return;
  _dailyRewardText->text = fmt::format("≈ {} ZELT", FormatCurrencyValue(item->DailyRewardGold));
  _efficiencyText->text = FormatCurrencyValue(item->Efficiency, 2, 6);
  _mintProgressText->text = fmt::format("{}/{}", item->MintedCurrent, item->MintedTotal);
  _mintProgressImage->value =
      item->MintedTotal == 0 ? 0 : static_cast<float>(item->MintedCurrent) / static_cast<float>(item->MintedTotal);
  SetImageUrl(item->ImageUrl);
}
void StoreItemMysteryBoxView::Setup(const eng::Shared<Api::StoreMysteryBoxItemDto>& item) {
  Show(bool(item), item ? item->PriceGold : 0);
  if (item)
    SetImageUrl(item->ImageUrl);
}
}  // namespace Quarnel::Menu
