#pragma once
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class TextLabel : public eng::Component {  // beside a label: texts and numbers for it
  DESCRIBED(TextLabel)
 public:
  void SetValue(const std::string& value) { get<eng::Label>()->text = value; }
  void SetValue(int value) { SetValue(std::to_string(value)); }
};
}  // namespace Quarnel::Menu
