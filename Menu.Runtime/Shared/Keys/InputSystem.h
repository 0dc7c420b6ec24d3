// Tells of single presses of keys and mouse buttons: hot keys of those that the interface has not taken, handlers of
// each. Steering a tank does not go through here.
//
//   InputSystem::Instance().Bind(whileAlive(), "ctrl+shift+T", "Next map", [this] { NextMap(); });
#pragma once
#include <functional>
#include <memory>
#include <vector>
#include "Common/Singleton.h"
#include "Menu.Runtime/Shared/Keys/HotKey.h"

namespace Quarnel::Menu {
struct NamedAction {
  std::string Name;  // for people
  std::function<void()> Action;
};

class InputSystem : public Common::Singleton<InputSystem> {
  DESCRIBED(InputSystem)
 public:
  using HandleEventDelegate = std::function<bool(const eng::InputEvent&)>;  // true: consumed

  // Both last as long as their owner. One that is added while a press is handled hears of the next one.
  void Bind(eng::Subscriptions& owner, std::string_view hotkey, std::string name, std::function<void()> action);
  void Bind(eng::Subscriptions& owner, const HotKey& hotkey, NamedAction action);
  // Sees every press before the interface does. A handler that consumes a key is the last that hears of it, but for
  // the hot keys.
  void AddHandler(eng::Subscriptions& owner, HandleEventDelegate handler);

 protected:
  void OnCreated() override;

 private:
  struct Binding {
    HotKey hotkey;
    NamedAction action;
    bool ended = false;
  };
  struct Handler {
    HandleEventDelegate handle;
    bool ended = false;
  };
  template <class T>
  using Entries = std::vector<std::shared_ptr<T>>;
  template <class T>
  void Add(eng::Subscriptions& owner, Entries<T> InputSystem::* entries, T entry);
  bool OfferToHandlers(const eng::InputEvent& event) const;  // whether one has consumed it
  void RunActions(const eng::InputEvent& event) const;
  Entries<Handler> _handlers;
  Entries<Binding> _hotkeyActions;
};
}  // namespace Quarnel::Menu
