#pragma once
#include "Api/Records/Enumerations.h"
#include "Menu.Runtime/Shared/BulletRepository.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class BuyBulletModalWindow : public ModalWindow {  // one booster of a kind, or ten
  DESCRIBED(BuyBulletModalWindow)
 public:
  void Setup(Api::BoosterType type);

 protected:
  void display() override;

 private:
  void BuyOne() { DoBuy(1, *_buyButton1); }
  void BuyTen() { DoBuy(10, *_buyButton10); }
  void DoBuy(int count, BuyButton& source);
  Api::BoosterType _type = Api::BoosterType::None;
  eng::Asset<BulletRepository> _bulletRepository{this, "ui/bullets.xml"};
  eng::Part<BuyButton> _buyButton1{this, "one"}, _buyButton10{this, "ten"};
  eng::Part<eng::Image> _bulletImage{this, "bullet"};
  eng::Part<eng::Label> _titleText{this, "title"};
};
}  // namespace Quarnel::Menu
