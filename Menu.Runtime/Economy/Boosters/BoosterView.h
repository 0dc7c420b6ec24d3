#pragma once
#include "Api/Records/Enumerations.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/BulletRepository.h"

namespace Quarnel::Menu {
class BoosterView : public eng::Component {  // a kind of booster, and how many of them the player owns
  DESCRIBED(BoosterView)
 protected:
  Api::BoosterType Type() const { return _boosterType; }
  int Count() const;  // reactive
  void created() override;
  void display() override;

 private:
  std::string kind;  // the type as the backend writes it; set by the template
  Api::BoosterType _boosterType = Api::BoosterType::None;
  eng::Asset<BulletRepository> _bulletRepository{this, "ui/bullets.xml"};
  eng::Part<eng::Image> _icon{this, "icon"};
  eng::Part<eng::Label> _name{this, "name"}, _count{this, "count"};
};
}  // namespace Quarnel::Menu
