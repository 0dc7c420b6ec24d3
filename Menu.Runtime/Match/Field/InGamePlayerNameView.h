#pragma once
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class InGamePlayerNameView : public eng::Component {  // a plate, as large as the name on it
  DESCRIBED(InGamePlayerNameView)
 public:
  void SetName(const std::string& name) { _name->text = name; }
  void SetTeamColour(eng::Colour colour) { _teamColorGraphic->setTint(colour); }
  void ShowPointer(bool yes) { _teamColorGraphic->object().setActive(yes); }

 private:
  eng::Ref<eng::Label> _name;  // these two: set by the template
  eng::Ref<eng::Image> _teamColorGraphic;
};
}  // namespace Quarnel::Menu
