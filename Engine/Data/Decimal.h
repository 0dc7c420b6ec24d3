// An exact decimal number, for money: up to 28 digits, of which up to 28 after the point. It keeps the digits that it
// was written with (1.50 stays 1.50) but compares by value. Results that need more digits are rounded, halves to the
// even neighbour; one that is too large, and a division by zero, are errors.
#pragma once
#include <array>
#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace eng {
class Decimal {
 public:
  Decimal() = default;
  template <std::integral N>
  Decimal(N whole)
      : Decimal(whole < 0, whole < 0 ? 0 - static_cast<std::uint64_t>(whole) : static_cast<std::uint64_t>(whole)) {}
  static Decimal ofFloat(float value);  // through 7 significant digits: 0.1f is 0.1

  // "-12.50", also with an exponent; nothing for other texts and for what is too large.
  static std::optional<Decimal> parse(std::string_view text);
  std::string text() const;
  // Always that many digits after the point and a blank between groups of three: "1 234.50". Halves go away from zero.
  std::string grouped(int places) const;
  double toDouble() const;  // for drawing, never for sums

  Decimal rounded(int places) const;  // to at most that many digits after the point
  Decimal shortest() const;           // the same value without zeros at the end
  Decimal operator-() const;
  friend Decimal operator+(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
  friend Decimal operator*(const Decimal& a, const Decimal& b);
  friend Decimal operator/(const Decimal& a, const Decimal& b);
  Decimal& operator+=(const Decimal& b) { return *this = *this + b; }
  Decimal& operator-=(const Decimal& b) { return *this = *this - b; }

  friend std::weak_ordering operator<=>(const Decimal& a, const Decimal& b);
  friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }
  std::size_t hash() const;  // equal values, equal hashes

 private:
  // Room for every result before it is rounded. The lowest word comes first.
  using Wide = std::array<std::uint32_t, 8>;
  enum class Halves { ToEven, AwayFromZero };
  Decimal(bool negative, std::uint64_t whole)
      : words_{static_cast<std::uint32_t>(whole), static_cast<std::uint32_t>(whole >> 32), 0}, negative_(negative) {}
  static std::optional<Decimal> fit(bool negative, Wide digits, int scale, int places = 28, bool more = false,
                                    Halves halves = Halves::ToEven);
  static Decimal checked(std::optional<Decimal> result);
  Wide wide(int scale) const;

  std::array<std::uint32_t, 3> words_{};  // all digits as one number
  std::uint8_t scale_ = 0;                // how many of them stand after the point
  bool negative_ = false;                 // never for zero
};
}  // namespace eng
