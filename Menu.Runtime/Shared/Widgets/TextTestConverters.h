#pragma once
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
// Beside a label: shows the number that an event carries, such as a slider's: changed="amount:SetValue", or
// "amount:SetIntValue" for whole ones.
class TextTestConverters : public eng::Component {
  DESCRIBED(TextTestConverters)
 public:
  eng::Label& Text() const { return *get<eng::Label>(); }
  void SetValue(float value);
  void SetValue(int value);
};
}  // namespace Quarnel::Menu
