/*
 * Changes a text softly by writing the new one into the label not in use and letting SwapSlots
 * swap the two.
 */
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TextSwapView, eng::Component) {
  c.field("_text1", &Self::_text1).field("_text2", &Self::_text2);
  c.field("duration", &Self::duration).field("animType", &Self::animType);
}
void TextSwapView::Init() {
  if (_slots.Count())
    return;
  _slots.Init({&_text1->layout(), &_text2->layout()});
  _slots.SetActiveIndex(1);  // so that the first text goes to the first label
}
std::string TextSwapView::text() const {
  const int active = _slots.ActiveIndex();
  return active < 0 ? std::string() : Slot(active).text();
}
void TextSwapView::SetText(const std::string& value, bool animated) {
  Init();
  const int active = _slots.ActiveIndex(), next = value.empty() ? -1 : active < 0 ? 0 : 1 - active;
  // A text equal to the last one is skipped. `_currentText` is unset at first and equals not even
  // an empty text, so a first empty one still takes the index from 1 to -1.
  if (next == active || value == _currentText)
    return;
  _currentText = value;
  if (next >= 0)
    Slot(next).text = value;
  _slots.Show(next, animType, animated ? duration : 0);
}
}  // namespace Quarnel::Menu
