// Cells of a map's grid: x from the left, y from the top growing downwards.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace Quarnel::GameServer {
struct Point {
  std::int32_t x = 0, y = 0;
  bool operator==(const Point&) const = default;
  Point operator+(Point o) const { return {x + o.x, y + o.y}; }
  Point operator-(Point o) const { return {x - o.x, y - o.y}; }
  std::string ToString() const { return "X = " + std::to_string(x) + "; Y = " + std::to_string(y); }
};

// The cells from (x, y), without (x + width, y + height). Without width or height it covers and overlaps nothing.
struct RectInt {
  std::int32_t x = 0, y = 0, width = 0, height = 0;
  bool operator==(const RectInt&) const = default;
  std::int32_t xMax() const { return x + width; }
  std::int32_t yMax() const { return y + height; }
  bool Contains(Point p) const { return p.x >= x && p.x < xMax() && p.y >= y && p.y < yMax(); }
  bool Overlaps(const RectInt& o) const {
    return width > 0 && height > 0 && o.width > 0 && o.height > 0 && o.x < xMax() && o.xMax() > x && o.y < yMax() &&
           o.yMax() > y;
  }
};
}  // namespace Quarnel::GameServer

template <>
struct std::hash<Quarnel::GameServer::Point> {
  std::size_t operator()(Quarnel::GameServer::Point p) const {
    return static_cast<std::uint32_t>(p.y) + 1000 * static_cast<std::uint32_t>(p.x);
  }
};
