// On or off. `changed` is raised inside the assignment, and only when the value differs.
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Ui/Selectable.h"

namespace eng {
class ToggleGroup;

class Toggle : public Selectable {
  DESCRIBED(Toggle)
 public:
  Shown<bool> on{this};
  Event<bool> changed;
  Part<SceneObject> mark{this, "mark", Optional};  // is only there while it is on
  Part<Layout> knob{this, "knob", Optional};       // slides from left to right

  void press() override;
  void refresh(Affects what) override;

 private:
  friend class ToggleGroup;
  void created() override;
  void becameActive() override;
  ToggleGroup* group() const;
  void show(double seconds);
  TweenSlot slide_;
  bool told_ = false;
};
}  // namespace eng
