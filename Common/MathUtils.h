// Small sums of the grid and of chances. A Rect has x, y, width and height in cells, a Point x and y.
#pragma once
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <span>

namespace Quarnel::Common {
namespace MathUtils {
// From one range into another; what lies outside takes the nearest end.
inline float Remap(float inMin, float inMax, float outMin, float outMax, float value) {
  const float t = inMin == inMax ? 0 : std::clamp((value - inMin) / (inMax - inMin), 0.0f, 1.0f);
  return outMin + (outMax - outMin) * t;
}

// The index i with the probability weights[i] / their sum; negative weights count as 0. -1 when the sum is 0.
int GetRandomIndexByWeight(std::span<const std::int32_t> weights);

template <class Rect>
Rect Intersection(const Rect& a, const Rect& b) {  // empty at (0, 0) when they only touch
  const auto x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  const auto right = std::min(a.x + a.width, b.x + b.width), bottom = std::min(a.y + a.height, b.y + b.height);
  return x < right && y < bottom ? Rect{x, y, right - x, bottom - y} : Rect{};
}
template <class Rect>
bool Contains(const Rect& source, const Rect& other) {  // edges included
  return other.x >= source.x && other.x + other.width <= source.x + source.width && other.y >= source.y &&
         other.y + other.height <= source.y + source.height;
}
template <class Rect>
int GetManhattanDistance(const Rect& a, const Rect& b) {  // the gaps on both axes; 0 where they touch or overlap
  return std::max({0, b.x - a.x - a.width, a.x - b.x - b.width}) +
         std::max({0, b.y - a.y - a.height, a.y - b.y - b.height});
}
template <class Rect, class Point>
Point GetNearPointOnEdge(const Rect& rect, const Point& p) {  // how far the nearest edge is on each axis
  return {std::min(std::abs(rect.x - p.x), std::abs(rect.x + rect.width - p.x)),
          std::min(std::abs(rect.y - p.y), std::abs(rect.y + rect.height - p.y))};
}
template <class Point>
int ManhattanDistance(const Point& v) {
  return std::abs(v.x) + std::abs(v.y);
}
template <class Point>
Point Sign(const Point& v) {
  return {(v.x > 0) - (v.x < 0), (v.y > 0) - (v.y < 0)};
}
}  // namespace MathUtils
}  // namespace Quarnel::Common
