#include "Menu.Runtime/Economy/Hangar/TankShortInfoView.h"

namespace Quarnel::Menu {
CLASS(TankShortInfoView, eng::Component) {}

void TankShortInfoView::Setup(const eng::Shared<Api::TankDto>& tank) {
  if (!tank)
    return;
  _avatarImage->ShowLarge(*tank);
  _nameText->text = tank->ShortName.value_or("");
  _tagsText->text = tank->Tags.value_or("");
}
}  // namespace Quarnel::Menu
