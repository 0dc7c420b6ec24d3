/*
 * Runs the pages of the settings as one form: Save() passes the order to each page's controller
 * and closes the frame, and a frame destroyed without it tells them all to cancel.
 */
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"

namespace Quarnel::Menu {
CLASS(SettingsView, FrameViewBase) { c.operation<&Self::Save>("Save"); }

void SettingsView::created() {
  on(_tabPanel->changed, [this](int) { InterfaceAnimation::MovingFromBottom(*_content); });
}
void SettingsView::display() { _saveButton->look = eng::lookOf(FormIsOpen() ? "raised" : "save"); }
std::vector<IOptionsController*> SettingsView::Controllers() const {
  return _content->object().allBelow<IOptionsController>();
}
void SettingsView::Save() {
  for (IOptionsController* page : Controllers())
    page->Save();
  // Must come before Close(): destroyed() reads it and would cancel what was just saved.
  _saved = true;
  Close();
}
void SettingsView::destroyed() {
  if (!_saved)
    for (IOptionsController* page : Controllers())
      page->Cancel();
}
}  // namespace Quarnel::Menu
