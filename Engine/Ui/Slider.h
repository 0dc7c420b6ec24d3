// A value between two others. `changed` is raised when the player or the code moves it.
#pragma once
#include "Engine/Ui/Selectable.h"

namespace eng {
class Slider : public Selectable {
  DESCRIBED(Slider)
 public:
  Shown<float> minimum{this}, maximum{this, 1}, value{this};
  bool whole = false;   // only whole numbers, each with a mark below the slider if there is room
  bool clicks = false;  // Interaction::clicked tells of each step that the player moves it by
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
  void paintMarks(const Inside& inside) const;
  void moveTo(float value);  // by the player
  float step() const { return whole ? 1 : (maximum.value - minimum.value) / 20; }
  float allowed(float value) const;
  float share() const;
  float told_ = 0;
};
}  // namespace eng
