#pragma once
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/Plate.h"

namespace Quarnel::Menu {
class InGamePlayerNameView : public eng::Component {  // a plate, as large as the name on it
  DESCRIBED(InGamePlayerNameView)
 public:
  void SetName(const std::string& name) { _name->text = name; }
  void SetTeam(int team, eng::Colour colour) {
    _teamColorGraphic->setTint(colour);
    _teamLine->setTint(colour);
    _teamLine->object().setActive(team != 0);
  }
  void ShowPointer(bool yes, float x) {  // so far from the plate's middle
    _teamColorGraphic->object().setActive(yes);
    if (_teamColorGraphic->layout().x() != x)
      _teamColorGraphic->layout().setX(x);
  }

 private:
  eng::Part<eng::Label> _name{this, "name"};
  eng::Part<eng::Image> _teamColorGraphic{this, "pointer"};
  eng::Part<eng::Plate> _teamLine{this, "line"};  // along the plate's lower edge
};
}  // namespace Quarnel::Menu
