/*
 * Animates the look of a text field: the line below it, the name that rises out of the way, and
 * the error message that opens. Events of the field and calls of SetErrorMessage start the tweens,
 * each kept in a slot of its own. An error rules the colour: while there is one, Focus and Unfocus
 * move the line and the name but leave the state alone.
 */
#include "Menu.Runtime/Shared/Widgets/InputControlView.h"
#include <cmath>
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using eng::Layout;
CLASS(InputControlView, eng::Component) {
  c.field("normalColor", &Self::normalColor).field("focusedColor", &Self::focusedColor);
  c.field("errorColor", &Self::errorColor).field("animationSeconds", &Self::animationSeconds);
  c.field("rise", &Self::rise);
}

void InputControlView::created() {
  on(field->gotFocus, [this] { Focus(); });
  on(field->lostFocus, [this] { Unfocus(); });
  // With focus the name is up already, so this serves texts that are set from elsewhere.
  on(field->changed, [this](const std::string& text) {
    if (!field->hasFocus())
      MovePlaceholder(!text.empty());
  });
  // Closed means no height; SetErrorMessage opens it by the same scale.
  _errorMessage->scale = {1, 0};
  DrawLine(0);
  // DrawLine has no way to skip its animation, so the first one is ended at once.
  _line->complete();
  MovePlaceholder(!text().empty(), false);
  SetState(State::Normal, false);
}
void InputControlView::Focus() {
  DrawLine(1);
  MovePlaceholder(true);
  if (!HasError())
    SetState(State::Focused);
}
void InputControlView::Unfocus() {
  DrawLine(0);
  MovePlaceholder(!text().empty());
  if (!HasError())
    SetState(State::Normal);
}

void InputControlView::DrawLine(float width) {  // from the middle to both sides
  // The width is a share of the whole edge: 0.5 puts the anchors at 0.25 and 0.75, and 1 at 0 and
  // 1.
  _line = eng::tween(
              &_focusLine->layout(), [](Layout& line) { return line.anchorMax().x - line.anchorMin().x; },
              [](Layout& line, float now) {
                line.setAnchorMin({0.5f - now / 2, line.anchorMin().y});
                line.setAnchorMax({0.5f + now / 2, line.anchorMax().y});
              },
              width, animationSeconds)
              .ease(eng::Ease::Linear)
              .inRealTime();
}
void InputControlView::MovePlaceholder(bool top, bool animated) {
  // The member is empty at first, so the first call gets through even when top is false.
  if (_placeholderAtTop == top)
    return;
  _placeholderAtTop = top;
  constexpr float kSmaller = 0.25f;  // from the size of "body" to that of "small"
  // Progress from 0 to 1 is read back from the height, so rise must not be 0. With a rise of 14, a
  // name at 7 is halfway and has the scale 1 - 0.25 * 0.5 = 0.875.
  _move = eng::tween(
              &_placeholder->layout(), [this](Layout& name) { return name.y() / rise; },
              [this](Layout& name, float now) {
                name.setY(rise * now);
                const bool risen = now == 1;  // then it is sharp in its own size
                _placeholder->type = eng::typeOf(risen ? "small" : "body");
                name.scale = risen ? eng::Vec2{1, 1} : eng::Vec2{1 - kSmaller * now, 1 - kSmaller * now};
              },
              top ? 1 : 0, animationSeconds)
              .inRealTime();
  if (!animated)
    _move->complete();
}

void InputControlView::SetErrorMessage(const std::string& message, bool animated) {
  const eng::Unwatched unwatched;  // a display() that shows the error does not depend on it
  // Must be worked out before _error is set. It is true only when an error appears or goes; one
  // message that replaces another changes the text without a new opening or shake.
  const bool changes = message.empty() == HasError();
  _error = message;
  field->wrong = !message.empty();
  if (!message.empty())  // else it closes with its text
    _errorMessageText->term = message;
  if (!changes)
    return;
  const double seconds = 2 * animationSeconds;
  _opening =
      eng::tween(_errorMessage.get(), &Layout::scale, eng::Vec2{1, message.empty() ? 0.f : 1.f}, seconds)
          .ease([](float t) { return std::pow(t, 5.f); })  // hardly seen at first: the shaking name comes before it
          .inRealTime();
  if (!animated)
    _opening->complete();
  SetState(message.empty() ? State::Normal : State::Error, animated);
  // A shake stopped midway leaves the name off its place, so x is reset before another may start.
  _shake.stop();
  Layout& name = _placeholder->layout();
  name.setX(0);
  if (!message.empty() && animated)
    _shake = eng::tween(&name, &Layout::x, &Layout::setX, 10, seconds)
                 .ease([](float t) { return eng::punched(t, 10, 1); })
                 .inRealTime();
}
void InputControlView::SetState(State state, bool animated) {
  // The same state again starts no tween, and Undefined is stored without a colour. As _state
  // begins as Undefined, the call in created() does set the normal colour.
  if (std::exchange(_state, state) == state || state == State::Undefined)
    return;
  SetColor(state == State::Error ? errorColor : state == State::Focused ? focusedColor : normalColor, animated);
}
void InputControlView::SetColor(eng::Colour colour, bool animated) {
  _colour = eng::tween(_focusLine.get(), &eng::Graphic::tint, &eng::Graphic::setTint, colour, animationSeconds)
                .ease(eng::Ease::Linear)
                .inRealTime();
  if (!animated)
    _colour->complete();
}
}  // namespace Quarnel::Menu
