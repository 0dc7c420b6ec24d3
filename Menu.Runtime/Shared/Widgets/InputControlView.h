#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/TextField.h"

namespace Quarnel::Menu {
// A text field with its own name, which makes room when there is a text, and below it what is wrong with that text.
// `<input-control name="email" icon="mail" placeholder="E-mail"/>` of the theme makes one.
class InputControlView : public eng::Component {
  DESCRIBED(InputControlView)
 public:
  enum class State { Undefined, Normal, Focused, Error };

  eng::Part<eng::TextField> field{this, "field"};
  std::string text() const { return field->text(); }
  void SetText(std::string value) { field->text = std::move(value); }
  const eng::Event<std::string>& onValueChanged() const { return field->changed; }

  bool HasError() const { return !_error().empty(); }
  void SetErrorMessage(const std::string& message, bool animated = true);  // an empty one: the text is right
  void SetState(State state, bool animated = true);
  void SetColor(eng::Colour colour, bool animated = true);  // of the line along the lower edge

 protected:
  void created() override;

 private:
  void Focus();
  void Unfocus();
  void MovePlaceholder(bool top, bool animated = true);
  void DrawLine(float width);
  eng::Part<eng::Label> _placeholder{this, "placeholder"}, _errorMessageText{this, "error/message"};
  eng::Part<eng::Layout> _errorMessage{this, "error"};
  eng::Part<eng::Graphic> _focusLine{this, "edge/line"};
  // Set by the template:
  eng::Colour normalColor, focusedColor, errorColor;
  float animationSeconds = 0.5f;
  float rise = 14;  // units by which the name goes up

  eng::Property<std::string> _error;
  State _state = State::Undefined;
  std::optional<bool> _placeholderAtTop;
  eng::TweenSlot _colour, _line, _opening, _move, _shake;
};
}  // namespace Quarnel::Menu
