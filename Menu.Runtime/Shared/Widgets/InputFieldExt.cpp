#include "Menu.Runtime/Shared/Widgets/InputFieldExt.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(InputFieldExt, eng::Component, "Quarnel.Menu.Scripts.Runtime.Common.InputFieldExt") {
  c.beside<eng::TextField>();
}
void InputFieldExt::created() {
  const auto field = get<eng::TextField>();
  if (_clearButton)
    on(_clearButton->click, [field] { field->text = ""; });
  if (_submitButton)
    on(_submitButton->click, [field] { field->submit(); });
}
void InputFieldExt::display() {
  if (_clearButton)
    _clearButton->object().setActive(!get<eng::TextField>()->text().empty());
}
}  // namespace Quarnel::Menu
