// On or off. `changed` is raised inside the assignment, and only when the value differs.
#pragma once
#include "Engine/Ui/Selectable.h"

namespace eng {
class ToggleGroup;

class Toggle : public Selectable {
  DESCRIBED(Toggle)
 public:
  Shown<bool> on{this};
  Event<bool> changed;
  Part<SceneObject> mark{this, "mark", Optional};  // is only there while it is on

  void press() override;
  bool pointer(const PointerEvent& event) override;
  void refresh(Affects what) override;

 private:
  friend class ToggleGroup;
  void created() override;
  void becameActive() override;
  ToggleGroup* group() const;
  bool told_ = false;
};
}  // namespace eng
