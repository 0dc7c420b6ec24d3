/*
 * Writes the number that an event carries into the label beside it as text.
 */
#include "Menu.Runtime/Shared/Widgets/TextTestConverters.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(TextTestConverters, eng::Component) {
  c.beside<eng::Label>();
  // The casts pick one overload each, and each gets a name of its own.
  c.operation<static_cast<void (Self::*)(float)>(&Self::SetValue)>("SetValue");
  c.operation<static_cast<void (Self::*)(int)>(&Self::SetValue)>("SetIntValue");
}
void TextTestConverters::SetValue(float value) { Text().text = fmt::format("{}", value); }
void TextTestConverters::SetValue(int value) { Text().text = std::to_string(value); }
}  // namespace Quarnel::Menu
