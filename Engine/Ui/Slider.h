// A value between two others. `changed` is raised when the player or the code moves it.
#pragma once
#include "Engine/Ui/Selectable.h"

namespace eng {
class Slider : public Selectable {
  DESCRIBED(Slider)
 public:
  Shown<float> minimum{this}, maximum{this, 1}, value{this};
  bool whole = false;  // only whole numbers
  Event<float> changed;
  void setQuietly(float value);  // raises nothing

  void press() override {}
  Vec2 measure(float) override { return {240, 56}; }
  bool key(const InputEvent& event) override;  // arrows move it by a twentieth, or by 1
  void paint(const Inside& inside) const override;
  void paintOver(const Inside& inside) const override;
  bool pointer(const PointerEvent& event) override;
  void refresh(Affects what) override;

 private:
  void created() override;
  float allowed(float value) const;
  float share() const;
  float told_ = 0;
};
}  // namespace eng
