// A 128-bit identity, written as 8-4-4-4-12 hexadecimal digits.
#pragma once
#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace eng {
class Random;

struct Guid {
  // In the order in which they travel: the first three groups of the text are little-endian numbers.
  std::array<std::uint8_t, 16> bytes{};

  static Guid fresh(Random& random);  // version 4
  static std::optional<Guid> parse(std::string_view text);
  std::string text() const;
  bool empty() const { return *this == Guid(); }
  auto operator<=>(const Guid&) const = default;
};
}  // namespace eng

template <>
struct std::hash<eng::Guid> {
  std::size_t operator()(const eng::Guid& g) const {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(g.bytes.data()), g.bytes.size()});
  }
};
