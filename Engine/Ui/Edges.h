// Distances from the four edges of something. Templates write one number, two (sides, then top and bottom) or all four.
#pragma once
#include "Engine/Scene/FieldText.h"

namespace eng {
struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  float across() const { return left + right; }
  float down() const { return top + bottom; }
  bool operator==(const Edges&) const = default;
};
template <>
struct TextOf<Edges> {
  static bool read(const Reading& reading, std::string_view text, Edges& value);
  static std::string expected(const Reading&) { return "one, two or four numbers"; }
};
}  // namespace eng
