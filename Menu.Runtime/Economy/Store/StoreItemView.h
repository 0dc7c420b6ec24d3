// The cards of the store: one for each rarity of tanks, and one for the mystery box.
#pragma once
#include "Api/Records/Store.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"

namespace Quarnel::Menu {
class StoreItemView : public eng::Component {
  DESCRIBED(StoreItemView)
 public:
  BuyButton& Buy() const { return *_button; }

 protected:
  void created() override { SetImageUrl({}); }
  void Show(bool isOnSale, const eng::Decimal& priceGold);
  void SetImageUrl(const Api::Text& url);  // none: the card's own picture

 private:
  std::string _defaultImageUrl;  // `defaultAddress`: set by the template
  eng::Part<BuyButton> _button{this, "buy"};
  eng::Part<RemotePicture> _image{this, "picture"};
  eng::Part<eng::SceneObject> _available{this, "available"}, _unavailable{this, "unavailable"}, _glow{this, "glow"};
};

class StoreItemTankView : public StoreItemView {
  DESCRIBED(StoreItemTankView)
 public:
  void Setup(const eng::Shared<Api::StoreTankItemDto>& item);

 private:
  eng::Part<eng::Label> _dailyRewardText{this, "a-day"}, _efficiencyText{this, "efficiency"},
      _mintProgressText{this, "minted"};
  eng::Part<eng::Bar> _mintProgressImage{this, "minted-bar"};
};

class StoreItemMysteryBoxView : public StoreItemView {
  DESCRIBED(StoreItemMysteryBoxView)
 public:
  void Setup(const eng::Shared<Api::StoreMysteryBoxItemDto>& item);
};
}  // namespace Quarnel::Menu
