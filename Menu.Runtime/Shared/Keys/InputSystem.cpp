/*
 * Passes presses to handlers and runs the actions bound to hotkeys. Key presses reach the handlers
 * through the focus, which learns whether one of them took the press; the general event stream
 * serves pointer presses and the keys that the focus did not take. Handlers and bindings live in
 * two lists, and each entry leaves its list when its owner ends.
 */
#include "Menu.Runtime/Shared/Keys/InputSystem.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"

namespace Quarnel::Menu {
CLASS(InputSystem, eng::Component) {}

void InputSystem::OnCreated() {
  auto& focus = eng::the<eng::Focus>();  // made first, so that it hears of each press before this does
  focus.onPress(whileAlive(), [this](const eng::InputEvent& event) {
    const bool taken = OfferToHandlers(event);
    // A taken key is skipped by the listener below, so its actions have to run here.
    if (taken)
      RunActions(event);
    return taken;
  });
  whileAlive().on(eng::the<eng::Input>().events, [this, &focus](const eng::InputEvent& event) {
    // The answer of the handlers is not used here: a mouse button can reach a handler and still
    // run its action.
    if (event.kind == eng::InputEvent::PointerDown && event.pointer == 0)
      OfferToHandlers(event);
    if (!focus.took(event.key))
      RunActions(event);
  });
}

template <class T>
void InputSystem::Add(eng::Subscriptions& owner, Entries<T> InputSystem::* entries, T entry) {
  // Shared with the closure below and with the copies made during dispatch, so the entry outlives
  // its removal from the list.
  const auto added = (this->*entries).emplace_back(std::make_shared<T>(std::move(entry)));
  owner.atEnd([self = eng::Ref<InputSystem>(this), entries, added] {
    // The flag stops a dispatch that is still going through its copy of the list. The reference is
    // checked because the owner may outlive this component.
    added->ended = true;
    if (self)
      std::erase((*self).*entries, added);
  });
}
void InputSystem::Bind(eng::Subscriptions& owner, std::string_view hotkey, std::string name,
                       std::function<void()> action) {
  const auto parsed = HotKey::TryParse(hotkey);
  if (!parsed)
    throw std::invalid_argument(fmt::format("Bad hotkey '{}'", hotkey));
  Bind(owner, *parsed, {std::move(name), std::move(action)});
}
void InputSystem::Bind(eng::Subscriptions& owner, const HotKey& hotkey, NamedAction action) {
  Add(owner, &InputSystem::_hotkeyActions, Binding{hotkey, std::move(action)});
}
void InputSystem::AddHandler(eng::Subscriptions& owner, HandleEventDelegate handler) {
  Add(owner, &InputSystem::_handlers, Handler{std::move(handler)});
}

bool InputSystem::OfferToHandlers(const eng::InputEvent& event) const {
  // A copy, as a handler may add or end entries while the loop runs. The first handler that
  // returns true ends the search, in the order in which they were added.
  const auto handlers = _handlers;
  return std::ranges::any_of(handlers, [&](const auto& handler) { return !handler->ended && handler->handle(event); });
}
void InputSystem::RunActions(const eng::InputEvent& event) const {
  const auto pressed = HotKey::Of(event);
  if (!pressed)
    return;
  const auto actions = _hotkeyActions;
  // Every binding that matches runs, not just the first. Modifiers must match exactly: "ctrl+T"
  // does not run on ctrl+shift+T.
  for (const auto& binding : actions)
    if (!binding->ended && binding->hotkey == *pressed && binding->action.Action)
      binding->action.Action();
}
}  // namespace Quarnel::Menu
