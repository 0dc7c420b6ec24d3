// A stick on the screen: the tank drives where the thumb pulls it.
#pragma once
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Layout.h"
#include "Menu.Runtime/Match/Input/InputControlBase.h"

namespace Quarnel::Menu {
class MoveJoystick : public InputControlBase {
  DESCRIBED(MoveJoystick)
 public:
  bool IsActive(GameAction action) override { return _activeAction == action; }
  // For a pull of the thumb from the middle, in units. Nothing within the square of `threshold` around it.
  static std::optional<GameAction> PositionToAction(eng::Vec2 pull, float threshold);

 protected:
  void becameActive() override;
  void becameInactive() override { Release(); }

 private:
  void UpdateStick(eng::Vec2 pixels);
  void Release();
  void SetActiveAction(std::optional<GameAction> action);
  eng::Part<eng::Layout> _stick{this, "knob"};
  eng::Part<eng::Image> _lit{this, "lit"};  // marks the side to which it is pulled
  float _moveThreshold = 10;                // units; set by the template
  std::optional<GameAction> _activeAction;
};
}  // namespace Quarnel::Menu
