// Leads the points of one space into another: moves, turns and stretches them.
#pragma once
#include "Engine/Base/Geometry.h"

namespace eng {
struct Affine {
  Vec2 right{1, 0}, up{0, 1}, origin;  // where the axes and the point 0, 0 lead

  static Affine of(Vec2 origin, float degrees = 0, Vec2 scale = {1, 1}) {
    return {turned({scale.x, 0}, degrees), turned({0, scale.y}, degrees), origin};
  }
  Vec2 operator()(Vec2 p) const { return right * p.x + up * p.y + origin; }
  Affine operator*(const Affine& inner) const {  // first the inner one
    return {right * inner.right.x + up * inner.right.y, right * inner.up.x + up * inner.up.y, (*this)(inner.origin)};
  }
  float area() const { return right.x * up.y - right.y * up.x; }  // 0 when it flattens everything
  Affine inverse() const {                                        // of one that flattens nothing
    const float k = 1 / area();
    const Vec2 r{up.y * k, -right.y * k}, u{-up.x * k, right.x * k};
    return {r, u, -(r * origin.x + u * origin.y)};
  }
  bool isUpright() const { return right.y == 0 && up.x == 0 && right.x > 0 && up.y > 0; }
  bool operator==(const Affine&) const = default;
};
}  // namespace eng
