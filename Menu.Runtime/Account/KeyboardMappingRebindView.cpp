// The keys among the settings: for each action of the tank two slots. A press on a slot makes it wait for a key; no key
// stands in two of them. Changes are lost without "Save".
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shared/Keys/InputSystem.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"

namespace Quarnel::Menu {
// One slot. Its owner sets the key and the waiting state; display() derives text, arrow, look and
// width from these two. It does not listen for keys itself.
class AssignedKeyboardKeyView : public eng::Button {
  DESCRIBED(AssignedKeyboardKeyView)
 public:
  void SetKeyCode(std::optional<eng::Key> key) { _key = key; }
  void SetRebindState(bool rebind) { _waits = rebind; }

 protected:
  void display() override;

 private:
  const eng::Look *_cap = nullptr, *_empty = nullptr, *_waiting = nullptr;  // set by the template
  float WantedWidth();
  eng::Property<bool> _waits;
  eng::Property<std::optional<eng::Key>> _key;
  // The text of the last display(); empty until the first one, which therefore sets the width at
  // once without motion.
  std::string _shown;
  eng::TweenSlot _fade, _resize;
  eng::Part<eng::Label> _keyValue{this, "key"};
  eng::Part<eng::Image> _arrowIcon{this, "arrow"};
};
class KeyboardActionBindView : public eng::Component {
  DESCRIBED(KeyboardActionBindView)
 public:
  void SetGameAction(GameServer::GameAction action);
  eng::Part<AssignedKeyboardKeyView> _assignedMainKey{this, "main"}, _assignedAdditionalKey{this, "additional"};

 private:
  eng::Part<eng::Label> _actionName{this, "action"}, _number{this, "number"};
  eng::Part<eng::Image> _icon{this, "icon"};
};
// Works on its own copy of the mapping, and at most one slot waits at a time. A click starts the
// waiting; a key, the loss of focus, another click or the closing of the page ends it through
// CancelRebind().
class KeyboardMappingRebindView : public eng::Component, public IOptionsController {
  DESCRIBED(KeyboardMappingRebindView)
 protected:
  void created() override;
  void becameInactive() override { CancelRebind(); }
  void display() override;

 private:
  void Save() override;
  void Cancel() override {}  // the copy goes with the frame
  void BindSlot(GameServer::GameAction action, bool primary, AssignedKeyboardKeyView& slot);
  void OnActionRebind(GameServer::GameAction action, bool primary, AssignedKeyboardKeyView& slot);
  bool RebindKeyHandler(const eng::InputEvent& event);
  void CancelRebind();
  const eng::Template* _controlKey = nullptr;            // set by the template
  std::optional<GameInputKeyboardMapping> _mapping;      // the player's copy
  std::vector<eng::Ref<KeyboardActionBindView>> _views;  // by action
  // The slot that waits for a key, if any:
  eng::Property<eng::Ref<AssignedKeyboardKeyView>> _activeRebindKeyView;
  // These two belong to the waiting slot and mean something only from OnActionRebind() until the
  // key has been handled.
  GameServer::GameAction _rebindGameAction{};
  bool _rebindPrimary = false;
  // Holds the key handler. Clearing it is what stops the page from listening.
  eng::Subscriptions _whileWaiting;
  eng::Part<eng::SceneObject> _parentForControlKeys{this, "rows"};
  eng::Part<eng::Label> _hint{this, "hint"};
};

using GameServer::GameAction;

CLASS(AssignedKeyboardKeyView, eng::Button) {
  c.field("_cap", &Self::_cap).field("_empty", &Self::_empty).field("_waiting", &Self::_waiting);
}
CLASS(KeyboardActionBindView, eng::Component) {}
CLASS(KeyboardMappingRebindView, eng::Component) { c.field("_controlKey", &Self::_controlKey); }

// Empty for a key that is no arrow; such a key is shown as text.
static std::optional<float> ArrowAngle(eng::Key key) {  // of the picture, which points to the left
  switch (key) {
    case eng::Key::LeftArrow: return 0.0f;
    case eng::Key::DownArrow: return 90.0f;
    case eng::Key::RightArrow: return 180.0f;
    case eng::Key::UpArrow: return 270.0f;
    default: return {};
  }
}

// ---- a slot
void AssignedKeyboardKeyView::display() {
  const auto key = _key();
  // A waiting slot shows no arrow even if its present key is one, as the label with "Press a key"
  // has to be seen.
  const auto arrow = key && !_waits() ? ArrowAngle(*key) : std::nullopt;
  const std::string text = _waits() ? "Press a key" : key ? KeyCodeDictionary::ShortName(*key) : "-";
  _keyValue->text = text;
  _keyValue->object().setActive(!arrow);
  _arrowIcon->object().setActive(arrow.has_value());
  _arrowIcon->layout().angle = arrow.value_or(0);
  look = _waits() ? _waiting : key ? _cap : _empty;
  const std::string before = std::exchange(_shown, text);
  // The present width must be read before WantedWidth() is called, because that resets it in order
  // to measure. The next line puts a width back.
  const float width = layout().width.value, wanted = WantedWidth();
  layout().width = before.empty() ? wanted : width;
  // Only a change of text is animated. A display() for another reason ends here and leaves a
  // running tween alone.
  if (before.empty() || before == text)
    return;
  _resize = eng::tween(&layout(), &eng::Layout::width, wanted, 0.3).inRealTime();
  _fade = InterfaceAnimation::FadeInAnimation(eng::Group::of(arrow ? _arrowIcon->object() : _keyValue->object()));
}
// Resets the width to none so that the label alone decides the measured size; the caller has to
// set a width afterwards. An arrow takes 72, and so does a text that needs 40, while one that
// needs 150 gets 150. The arrow's active state must be up to date before the call.
float AssignedKeyboardKeyView::WantedWidth() {
  constexpr float kSquare = 72;  // for one sign
  layout().width = eng::Layout::kNone;
  return _arrowIcon->object().active() ? kSquare : std::max(kSquare, layout().wantedSize().x);
}

// ---- a row
void KeyboardActionBindView::SetGameAction(GameAction action) {
  // The three tables are indexed by the action's number and have seven entries, 0 to 6. A new or
  // moved action needs its place in each of them.
  constexpr const char *kPictures[] = {"fire", "arrow-key", "arrow-key", "arrow-key", "arrow-key", "", ""},
                       *kNumbers[] = {"", "", "", "", "", "1", "2"};
  // One arrow picture serves four actions by being turned: entry 2 by 180 degrees, entry 3 by 270,
  // entry 4 by 90.
  constexpr float kAngles[] = {0, 0, 180, 270, 90, 0, 0};
  const auto at = static_cast<std::size_t>(action);
  _actionName->text = LocalizationManager::TranslateGameAction(action);
  _number->text = kNumbers[at];
  _icon->picture = kPictures[at];
  _icon->layout().angle = kAngles[at];
}

// ---- the page
void KeyboardMappingRebindView::created() {
  // The copy is made by way of JSON, so edits here leave the shared mapping as it is. It must
  // exist before display() runs, which reads it for each row.
  _mapping.emplace();
  _mapping->LoadFromJson(eng::the<GameInputKeyboardMapping>().SafeToJson());
  // Rows are added in the order of the actions' numbers, since display() takes the index in _views
  // for the action. UseSlot2 must stay the last action for the loop to reach all of them.
  for (int i = 0; i <= static_cast<int>(GameAction::UseSlot2); ++i) {
    const auto action = static_cast<GameAction>(i);
    auto& row = *eng::Engine::current().make(*_controlKey, _parentForControlKeys.get()).get<KeyboardActionBindView>();
    row.SetGameAction(action);
    BindSlot(action, true, *row._assignedMainKey);
    BindSlot(action, false, *row._assignedAdditionalKey);
    _views.emplace_back(&row);
  }
}
void KeyboardMappingRebindView::BindSlot(GameAction action, bool primary, AssignedKeyboardKeyView& slot) {
  on(slot.click, [this, action, primary, &slot] { OnActionRebind(action, primary, slot); });
  // The comparison matters because slots that are not waiting lose the focus too, and that must
  // not end the waiting of another.
  on(slot.lostFocus, [this, &slot] {
    if (_activeRebindKeyView().get() == &slot)
      CancelRebind();
  });
}
void KeyboardMappingRebindView::display() {
  // Both slots of each row are read anew, so a binding that takes a key away from another slot
  // shows there as well.
  for (std::size_t i = 0; i < _views.size(); ++i) {
    _views[i]->_assignedMainKey->SetKeyCode(_mapping->TryGetActionKey(static_cast<GameAction>(i), true));
    _views[i]->_assignedAdditionalKey->SetKeyCode(_mapping->TryGetActionKey(static_cast<GameAction>(i), false));
  }
  _hint->term = _activeRebindKeyView() ? "Esc keeps the key, Delete clears it" : "Choose a key to change it";
}

void KeyboardMappingRebindView::OnActionRebind(GameAction action, bool primary, AssignedKeyboardKeyView& slot) {
  // The earlier slot is released first. When focus() then takes the focus from it, its lostFocus
  // handler finds no waiting slot and does nothing. A click on the slot that already waits just
  // starts the waiting again.
  CancelRebind();
  slot.focus();  // a player who turns to something else no longer wants to choose a key
  slot.SetRebindState(true);
  _activeRebindKeyView = &slot;
  _rebindGameAction = action;
  _rebindPrimary = primary;
  InputSystem::Instance().AddHandler(_whileWaiting,
                                     [this](const eng::InputEvent& event) { return RebindKeyHandler(event); });
}
// The first real key press ends the waiting. Escape leaves the mapping as it was, and Delete binds
// Key::None, which empties the slot; so neither of these two can be chosen as a key here.
bool KeyboardMappingRebindView::RebindKeyHandler(const eng::InputEvent& event) {
  if (event.kind != eng::InputEvent::KeyDown || event.key == eng::Key::None)  // such as one for the volume
    return false;
  // This leaves _rebindGameAction and _rebindPrimary untouched, and the binding below still needs
  // them.
  CancelRebind();
  if (event.key != eng::Key::Escape)
    _mapping->BindKey(_rebindGameAction, _rebindPrimary, event.key == eng::Key::Delete ? eng::Key::None : event.key);
  return true;
}
// May be called when nothing waits, as OnActionRebind() and becameInactive() do; it then changes
// nothing.
void KeyboardMappingRebindView::CancelRebind() {
  _whileWaiting.clear();
  if (const auto slot = _activeRebindKeyView())
    slot->SetRebindState(false);
  _activeRebindKeyView = nullptr;
}
void KeyboardMappingRebindView::Save() {
  auto& shared = eng::the<GameInputKeyboardMapping>();
  // The shared mapping takes over the whole copy before it is stored; without this step Save()
  // would store the old keys.
  shared.LoadFromJson(_mapping->SafeToJson());
  shared.Save();
}
}  // namespace Quarnel::Menu
