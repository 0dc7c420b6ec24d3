// A background that stretches: the plate of a look. The pointer does not get through it.
#pragma once
#include "Engine/Ui/Graphic.h"

namespace eng {
class Plate : public Graphic {
  DESCRIBED(Plate)
 public:
  Plate() { touchable = true; }
  Shown<const Look*> look{this};  // none: a plain box of its colour
  bool follows = false;  // the state of the widget that it lies in, like the knob of a switch; else the normal one

  void enter(Inside& inside) const override;
  void paint(const Inside& inside) const override;
};
}  // namespace eng
