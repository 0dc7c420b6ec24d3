#include "Menu.Runtime/Match/Input/ActionKeyLabel.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"

namespace Quarnel::Menu {
CLASS(ActionKeyLabel, eng::Component) { c.field("action", &Self::action); }
void ActionKeyLabel::display() {
  const auto& mapping = eng::the<GameInputKeyboardMapping>();
  const auto key = mapping.TryGetActionKey(action, true);
  get<eng::Label>()->text =
      KeyCodeDictionary::ShortName(key ? *key : mapping.TryGetActionKey(action, false).value_or(eng::Key::None));
}
}  // namespace Quarnel::Menu
