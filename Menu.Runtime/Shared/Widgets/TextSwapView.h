#pragma once
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Shared/Widgets/SwapSlots.h"

namespace Quarnel::Menu {
class TextSwapView : public eng::Component {  // a text that changes softly
  DESCRIBED(TextSwapView)
 public:
  std::string text() const;                                      // empty while none is shown
  void SetText(const std::string& value, bool animated = true);  // an empty one hides it
  eng::Colour color() const { return _text1->tint(); }
  void SetColor(eng::Colour colour) { _text1->colour = _text2->colour = eng::Tint(colour); }

 protected:
  void created() override { Init(); }

 private:
  void Init();
  eng::Label& Slot(int index) const { return index == 0 ? *_text1 : *_text2; }
  // Set by the template:
  eng::Ref<eng::Label> _text1, _text2;
  float duration = 0.5f;  // seconds
  SwapAnimation animType = SwapAnimation::Collapse;

  SwapSlots _slots;
  std::optional<std::string> _currentText;
};
}  // namespace Quarnel::Menu
