// The base of what only shows something.
#pragma once
#include "Engine/Ui/Live.h"
#include "Engine/Ui/Look.h"

namespace eng {
class Graphic : public Widget {
  DESCRIBED(Graphic)
 public:
  Shown<Tint> colour{this};
  bool touchable = false;  // else the pointer goes through to what lies below

  // With its alpha; also when the colour comes from around. For moves: tween(label, &Graphic::tint, &Graphic::setTint,
  // ...).
  Colour tint() const;
  void setTint(Colour colour_) { colour = Tint(colour_); }
  float alpha() const { return static_cast<float>(tint().a) / 255; }
  void setAlpha(float alpha) { colour = Tint(tint().withAlpha(alpha)); }

  bool takesPointer() const override { return touchable; }
};
}  // namespace eng
