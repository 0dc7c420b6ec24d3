/*
 * Reads the keyboard through the player's key mapping. Held actions are asked for through
 * IsActive, while the two slot actions are raised from update() once for each press. Both ways end
 * in AnyKeyOf, and both give nothing while IsCovered is true.
 */
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Window/Input.h"
#include "Menu.Runtime/Match/Hud/IsCovered.h"
#include "Menu.Runtime/Match/Input/InputControlBase.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"

namespace Quarnel::Menu {
class KeyboardInputControl : public InputControlBase {  // the keys that the player has chosen
  DESCRIBED(KeyboardInputControl)
 public:
  bool IsActive(GameAction action) override;
  static bool GetKey(GameAction action);      // held, or pressed and released within this frame
  static bool GetKeyDown(GameAction action);  // pressed in this frame
 protected:
  void update() override;
};

CLASS(KeyboardInputControl, InputControlBase) {}

template <class F>
static bool AnyKeyOf(GameAction action, F test) {
  // The mapping is looked up at each call, so a changed key counts at once. An action with neither
  // key gives false.
  const auto& mapping = eng::the<GameInputKeyboardMapping>();
  const auto primary = mapping.TryGetActionKey(action, true), secondary = mapping.TryGetActionKey(action, false);
  return (primary && test(*primary)) || (secondary && test(*secondary));
}
static bool IsFree(eng::Key key) { return !eng::the<eng::Focus>().took(key); }  // else it was typed into a field
bool KeyboardInputControl::GetKey(GameAction action) {
  return AnyKeyOf(action, [](eng::Key key) {
    const auto& input = eng::the<eng::Input>();
    return (input.isHeld(key) || input.wentDown(key)) && IsFree(key);
  });
}
bool KeyboardInputControl::GetKeyDown(GameAction action) {
  return AnyKeyOf(action, [](eng::Key key) { return eng::the<eng::Input>().wentDown(key) && IsFree(key); });
}

bool KeyboardInputControl::IsActive(GameAction action) {
  // The slot actions are left out because update() raises them; reported as held too, they would
  // reach a listener in two ways.
  return action != GameAction::UseSlot1 && action != GameAction::UseSlot2 && GetKey(action) && !IsCovered(*this);
}
void KeyboardInputControl::update() {
  // GetKeyDown is true only in the frame of the press, so a key that stays down doesn't use the
  // slot again.
  for (const GameAction action : {GameAction::UseSlot1, GameAction::UseSlot2})
    if (GetKeyDown(action) && !IsCovered(*this))
      SendAction(action);
}
}  // namespace Quarnel::Menu
