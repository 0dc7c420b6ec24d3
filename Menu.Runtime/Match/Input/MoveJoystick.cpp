/*
 * Turns the place of the thumb into at most one held direction. Down and drag lead to UpdateStick,
 * which moves the knob and stores the direction that IsActive compares with. Up, activation and
 * deactivation lead to Release, which clears both.
 */
#include "Menu.Runtime/Match/Input/MoveJoystick.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/HitArea.h"

namespace Quarnel::Menu {
CLASS(MoveJoystick, InputControlBase) { c.field("_moveThreshold", &Self::_moveThreshold); }

void MoveJoystick::becameActive() {
  auto& area = eng::HitArea::of(object());
  const auto follow = [this](const eng::PointerEvent& event) { UpdateStick(event.at); };
  on(area.down, follow);
  on(area.drag, follow);
  on(area.up, [this](const eng::PointerEvent&) { Release(); });
  Release();
}
void MoveJoystick::UpdateStick(eng::Vec2 pixels) {
  const eng::Layout& base = eng::Layout::of(object());
  const auto at = base.fromScreen(pixels);
  if (!at)
    return;
  const eng::Vec2 pull = *at - base.rect().centre();
  const float radius = (base.size().x - _stick->size().x) / 2, length = pull.length();
  // The knob stops at the radius: with a radius of 50, a pull of (60, 80) has length 100 and puts
  // it at (30, 40). A length of 0 is kept out of the division.
  _stick->setAnchoredPosition(length > 0 ? pull * (std::min(length, radius) / length) : eng::Vec2());
  SetActiveAction(PositionToAction(pull, _moveThreshold));
}
void MoveJoystick::Release() {
  SetActiveAction({});
  if (_stick)
    _stick->setAnchoredPosition({});
}
void MoveJoystick::SetActiveAction(std::optional<GameAction> action) {
  _activeAction = action;
  if (!_lit)
    return;
  eng::Group::of(_lit->object()).alpha = action ? 1.f : 0.f;
  using enum GameAction;  // the picture shows the upper side
  // Indexed by the number of the action, so the order must follow the enum.
  const float angles[] = {0, 90, -90, 0, 180};
  if (action)
    _lit->layout().angle = angles[static_cast<std::size_t>(*action)];
}
std::optional<GameAction> MoveJoystick::PositionToAction(eng::Vec2 pull, float threshold) {
  const eng::Vec2 size{std::abs(pull.x), std::abs(pull.y)};
  if (size.x <= threshold && size.y <= threshold)
    return {};
  // A tie goes to the horizontal: with a threshold of 10, (12, -12) gives MoveRight, and (10, -10)
  // nothing.
  if (size.x >= size.y)
    return pull.x < 0 ? GameAction::MoveLeft : GameAction::MoveRight;
  return pull.y < 0 ? GameAction::MoveDown : GameAction::MoveUp;
}
}  // namespace Quarnel::Menu
