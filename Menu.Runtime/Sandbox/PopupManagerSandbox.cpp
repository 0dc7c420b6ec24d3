/*
 * Builds a toast from the panel's widgets and shows it through PopupManager, past the queue.
 * Buttons below the targets object make themselves the target and put their name into the message
 * field, from where the common ShowPopup reads it. The panel's settings are written as JSON when
 * the component is destroyed and read back when it is created.
 */
#include "Menu.Runtime/Sandbox/PopupManagerSandbox.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Data/Json.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
CLASS(PopupManagerSandbox, eng::Component) {
  // The cast picks the overload without parameters, since the bare name would be ambiguous.
  c.operation<static_cast<void (Self::*)()>(&Self::ShowPopup)>("ShowPopup")
      .operation<&Self::ResetTarget>("ResetTarget");
}
static constexpr auto PersistKey = "popup_manager_sandbox";

void PopupManagerSandbox::created() {
  // Connected before the slider gets its default and its stored value below, so that the label can
  // follow both.
  on(_durationSlider->changed, [this](float seconds) { _seconds->text = fmt::format("{:.1f} s", seconds); });
  _durationSlider->value = static_cast<float>(PopupTask{}.Duration);
  for (eng::Button* target : _targets->allBelow<eng::Button>())
    on(target->click, [this, target] { ShowPopupAt(*target); });
  // Comes last, so that stored values win over the default set above.
  RestoreState();
}

void PopupManagerSandbox::ShowPopup() {
  PopupTask task{.Message = _messageInputField->text(), .At = Target, .UnQueued = true};
  // Without its override a member isn't touched and keeps what PopupTask starts with. The same
  // holds for the two below.
  if (_movingOverrideToggle->on())
    task.Moving = _movingToggle->on();
  if (_singleLineOverrideToggle->on())
    task.SingleLine = _singleLineToggle->on();
  if (_durationOverrideToggle->on())
    task.Duration = _durationSlider->value();
  PopupManager::Instance().Show(std::move(task));
}
void PopupManagerSandbox::ShowPopup(const std::string& message) {
  _messageInputField->text = message;
  ShowPopup();
}
void PopupManagerSandbox::ShowPopupAt(eng::Widget& widget) {
  // Set first, because ShowPopup reads Target when it builds the task.
  Target = &widget;
  ShowPopup(widget.object().name);
}

// The names must match those in RestoreState; one that differs is passed over there without a
// warning. The target isn't stored.
void PopupManagerSandbox::SaveState() const {
  const eng::JsonValue state = eng::JsonObject{{"message", _messageInputField->text()},
                                               {"moving", _movingToggle->on()},
                                               {"movingOverride", _movingOverrideToggle->on()},
                                               {"singleLine", _singleLineToggle->on()},
                                               {"singleLineOverride", _singleLineOverrideToggle->on()},
                                               {"duration", _durationSlider->value()},
                                               {"durationOverride", _durationOverrideToggle->on()}};
  eng::the<eng::Preferences>().setString(PersistKey, state.text());
}
// Values stored by an older version, or by hand, may lack members; if it can't be read, all stays as it is.
void PopupManagerSandbox::RestoreState() try {
  const std::string stored = eng::the<eng::Preferences>().getString(PersistKey);
  // Nothing has been stored yet, so the defaults stay.
  if (eng::trimmed(stored).empty())
    return;
  const eng::JsonValue json = eng::JsonValue::parse(stored);
  // Changes are collected first and applied only after every member has been converted. If the
  // message is fine but the duration has the wrong type, the error comes before anything is set,
  // and the panel isn't left half restored.
  std::vector<std::function<void()>> changes;
  const auto restore = [&](const char* name, auto& member) {
    using Value = std::decay_t<decltype(member())>;
    // A missing member adds no change. The conversion happens here, as the capture is made, not
    // when the change is run.
    if (const auto value = eng::JsonView(json).find(name))
      changes.push_back([&member, value = value->as<Value>()] { member = value; });
  };
  restore("message", _messageInputField->text);
  restore("moving", _movingToggle->on);
  restore("movingOverride", _movingOverrideToggle->on);
  restore("singleLine", _singleLineToggle->on);
  restore("singleLineOverride", _singleLineOverrideToggle->on);
  restore("duration", _durationSlider->value);
  restore("durationOverride", _durationOverrideToggle->on);
  for (const auto& change : changes)
    change();
} catch (const eng::JsonError& error) {
  eng::logWarning("{}: {}", PersistKey, error.what());
}
}  // namespace Quarnel::Menu
