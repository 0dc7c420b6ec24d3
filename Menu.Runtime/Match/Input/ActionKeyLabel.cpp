/*
 * Writes the short name of the key bound to one action into the label on the same object. The
 * primary key wins; the secondary one is looked up only if there is no primary.
 */
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Label.h"
#include "GameServer.Records/MatchEnums.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"

namespace Quarnel::Menu {
class ActionKeyLabel : public eng::Component {  // beside a label: names the key of an action
  DESCRIBED(ActionKeyLabel)
 protected:
  void display() override;

 private:
  GameServer::GameAction action = GameServer::GameAction::Fire;  // set by the template
};

CLASS(ActionKeyLabel, eng::Component) { c.field("action", &Self::action); }
void ActionKeyLabel::display() {
  const auto& mapping = eng::the<GameInputKeyboardMapping>();
  const auto key = mapping.TryGetActionKey(action, true);
  // With neither key set this ends at Key::None, so ShortName gets a value in every case.
  get<eng::Label>()->text =
      KeyCodeDictionary::ShortName(key ? *key : mapping.TryGetActionKey(action, false).value_or(eng::Key::None));
}
}  // namespace Quarnel::Menu
