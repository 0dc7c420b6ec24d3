// Shows how much there is of something.
#pragma once
#include "Engine/Ui/Graphic.h"

namespace eng {
class Bar : public Graphic {
  DESCRIBED(Bar)
 public:
  Shown<float> value{this};                                                // from 0 to 1
  Shown<std::string> track{this, "bar-track"}, filling{this, "bar-fill"};  // pictures
  Vec2 measure(float) override { return {240, 16}; }
  void paint(const Inside& inside) const override;
};
}  // namespace eng
