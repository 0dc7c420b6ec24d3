// The windows of a purchase, in their order: the question, what is missing if the player is too poor, and what he has
// got.
#pragma once
#include "Menu.Runtime/Economy/Store/StoreItem.h"
#include "Menu.Runtime/Shared/TankStats.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class ConfirmPurchaseModalWindow : public ModalWindow {  // its result is "mint", or empty
  DESCRIBED(ConfirmPurchaseModalWindow)
 public:
  void Setup(const StoreItem& item);

 protected:
  void display() override;

 private:
  StoreItem _item;
  eng::Part<RemotePicture> _image{this, "picture"};
  eng::Part<eng::Label> _question{this, "question"};
  eng::Part<BuyButton> _mint{this, "mint"};
};

class NotEnoughMoneyModalWindow : public ModalWindow {  // "wallet", or empty
  DESCRIBED(NotEnoughMoneyModalWindow)
 public:
  void Setup(const eng::Decimal& missing);

 private:
  eng::Part<eng::Label> _message{this, "message"};
};

class TankStatRowView : public eng::Component {  // the two stats of a part
  DESCRIBED(TankStatRowView)
 public:
  void Setup(const Api::TankStats& stats);

 private:
  TankPartType _tankPartType{};  // set by the template
  eng::Part<eng::Label> _stat1ValueText{this, "value1"}, _stat2ValueText{this, "value2"};
};
class AcquiredTankView : public ModalWindow {  // "hangar", or empty
  DESCRIBED(AcquiredTankView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank);

 private:
  eng::Part<RemotePicture> _iconImage{this, "picture"};
  eng::Part<eng::Label> _nameText{this, "name"}, _tagsText{this, "tags"};
};
}  // namespace Quarnel::Menu
