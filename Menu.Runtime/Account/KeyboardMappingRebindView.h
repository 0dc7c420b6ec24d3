// The keys among the settings: for each action of the tank two slots. A press on a slot makes it wait for a key; no key
// stands in two of them. Changes are lost without "Save".
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"

namespace Quarnel::Menu {
class AssignedKeyboardKeyView : public eng::Button {  // owns the keyboard while it waits
  DESCRIBED(AssignedKeyboardKeyView)
 public:
  void SetKeyCode(std::optional<eng::Key> key);
  eng::Event<eng::Key> bound;  // Key::None: the slot shall be empty

  void press() override;
  bool key(const eng::InputEvent& event) override;
  bool types() const override { return _waits(); }

 protected:
  void created() override;
  void display() override;

 private:
  const eng::Look *_cap = nullptr, *_empty = nullptr, *_waiting = nullptr;  // set by the template
  void ChangeSoftly(float before);                                          // its width
  eng::Property<bool> _waits;
  eng::Property<std::optional<eng::Key>> _key;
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
class KeyboardMappingRebindView : public eng::Component, public IOptionsController {
  DESCRIBED(KeyboardMappingRebindView)
 protected:
  void created() override;
  void display() override;

 private:
  void Save() override;
  void Cancel() override {}  // the copy goes with the frame
  void BindRow(GameServer::GameAction action);
  const eng::Template* _controlKey = nullptr;            // set by the template
  std::optional<GameInputKeyboardMapping> _mapping;      // the player's copy
  std::vector<eng::Ref<KeyboardActionBindView>> _views;  // by action
  eng::Part<eng::SceneObject> _parentForControlKeys{this, "rows"};
  eng::Part<eng::Label> _hint{this, "hint"};
};
}  // namespace Quarnel::Menu
