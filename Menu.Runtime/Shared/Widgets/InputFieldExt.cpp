/*
 * Connects up to two buttons with the text field beside them, which this component requires.
 * Either button may be absent from the template, so each is checked before its click is wired.
 */
#include "Menu.Runtime/Shared/Widgets/InputFieldExt.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(InputFieldExt, eng::Component) { c.beside<eng::TextField>(); }
void InputFieldExt::created() {
  const auto field = get<eng::TextField>();
  if (_clearButton)
    on(_clearButton->click, [field] { field->text = ""; });
  if (_submitButton)
    on(_submitButton->click, [field] { field->submit(); });
}
void InputFieldExt::display() { Common::Show(_clearButton, !get<eng::TextField>()->text().empty()); }
}  // namespace Quarnel::Menu
