// Small values of the plane. World and screens: x to the right, y up.
#pragma once
#include <cmath>

namespace eng {
struct Vec2 {
  float x = 0, y = 0;
  // Exact, without tolerance for rounding.
  bool operator==(const Vec2&) const = default;
  Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  Vec2 operator-() const { return {-x, -y}; }
  // Component by component, not a dot product: (2, 3) * (4, 5) is (8, 15).
  Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  Vec2 operator*(float f) const { return {x * f, y * f}; }
  Vec2 operator/(float f) const { return {x / f, y / f}; }
  Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  // hypot doesn't overflow where the squares alone would.
  float length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Implicit, with z = 0, so a Vec2 can stand wherever a Vec3 is expected.
  Vec3(Vec2 v) : x(v.x), y(v.y) {}
  // Drops z without a cast; going to Vec2 and back loses it.
  operator Vec2() const { return {x, y}; }
  bool operator==(const Vec3&) const = default;
  Vec3 operator+(const Vec3& o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vec3 operator-(const Vec3& o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
  Vec3& operator+=(const Vec3& o) { return *this = *this + o; }
  float length() const { return std::hypot(x, y, z); }
};

// From its lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
  float right() const { return x + width; }
  float top() const { return y + height; }
  Vec2 centre() const { return {x + width / 2, y + height / 2}; }
  Vec2 size() const { return {width, height}; }
  // The left and lower edges belong to it, the right and top ones don't. With x = 0 and width =
  // 10, 0 is inside and 10 is outside, so a point on a shared edge lies in one neighbour only.
  bool contains(Vec2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
  // Rectangles that merely touch don't overlap: from 0 to 10 and from 10 to 15 fails at 10 < 10.
  bool overlaps(const Rect& o) const { return x < o.right() && o.x < right() && y < o.top() && o.y < top(); }
};

// Turned counter-clockwise by an angle in degrees.
inline Vec2 turned(Vec2 v, float degrees) {
  // Degrees times pi / 180. Turning (1, 0) by 90 gives about (0, 1).
  const float a = degrees * 0.017453292519943295f, s = std::sin(a), c = std::cos(a);
  return {v.x * c - v.y * s, v.x * s + v.y * c};
}
}  // namespace eng
