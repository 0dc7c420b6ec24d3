/*
 * Decimal arithmetic on whole numbers made of 32-bit words. Operations take the digits into eight
 * words, where sums and products are exact, and fit brings the result back to three words and at
 * most 28 places. Where parsing or division stops before the last digit, `more` tells fit that
 * something was left over. Signs are worked out apart from the digits. checked turns a result that
 * doesn't fit into an exception, while parse returns nothing.
 */
#include "Engine/Data/Decimal.h"
#include <algorithm>
#include <charconv>
#include <stdexcept>
#include "Engine/Base/Text.h"

namespace eng {
// Numbers of several words.
static void times(auto& words, std::uint32_t factor, std::uint32_t plus = 0) {
  // `plus` enters as the first carry, so this can also append a digit: 12 with factor 10 and plus
  // 7 becomes 127. A carry out of the highest word is lost, so callers must leave room.
  std::uint64_t carry = plus;
  for (auto& word : words) {
    carry += std::uint64_t{word} * factor;
    word = static_cast<std::uint32_t>(carry);
    carry >>= 32;
  }
}
static std::uint32_t divide(auto& words, std::uint32_t by) {  // returns the rest
  std::uint64_t rest = 0;
  for (auto word = words.rbegin(); word != words.rend(); ++word) {
    // `rest` is below `by` here, so each quotient fits into 32 bits.
    rest = rest << 32 | *word;
    *word = static_cast<std::uint32_t>(rest / by);
    rest %= by;
  }
  return static_cast<std::uint32_t>(rest);
}
static void subtract(auto& words, const auto& other) {  // the smaller one
  std::uint64_t borrow = 0;
  for (std::size_t i = 0; i < words.size(); ++i) {
    // Wraps round when negative, which sets the top bit; that bit is the borrow for the next word.
    const std::uint64_t word = std::uint64_t{words[i]} - other[i] - borrow;
    words[i] = static_cast<std::uint32_t>(word);
    borrow = word >> 63;
  }
}
static bool less(const auto& a, const auto& b) {
  return std::lexicographical_compare(a.rbegin(), a.rend(), b.rbegin(), b.rend());
}
static bool fits(const auto& words) {
  return std::all_of(words.begin() + 3, words.end(), [](auto word) { return word == 0; });
}
static bool isZero(const auto& words) { return words == std::remove_cvref_t<decltype(words)>{}; }

// Drops digits until what is left fits, and rounds once. `more`: the true value lies a little above `digits`.
std::optional<Decimal> Decimal::fit(bool negative, Wide digits, int scale, int places, bool more, Halves halves) {
  std::uint32_t dropped = 0;
  while (scale > places || !fits(digits)) {
    if (scale <= 0)
      return std::nullopt;
    // Zero stays zero however many places go, so the remaining rounds can be skipped.
    if (isZero(digits) && dropped == 0) {
      scale = places;
      break;
    }
    // Digits dropped earlier only matter as "a little more" than the last one.
    more |= dropped != 0;
    dropped = divide(digits, 10);
    --scale;
    // Rounding waits until the last digit has gone. 3.46 to no places drops 6, then 4, and gives
    // 3; rounding at each step would give 3.5 and then 4. A lone 5 goes to the even digit: 0.125
    // becomes 0.12, and 0.135 becomes 0.14.
    const bool up = dropped > 5 || (dropped == 5 && (more || halves == Halves::AwayFromZero || digits[0] % 2 != 0));
    if (up && scale <= places && fits(digits)) {
      times(digits, 1, 1);
      dropped = 0;
    }
  }
  Decimal result;
  std::copy_n(digits.begin(), 3, result.words_.begin());
  result.scale_ = static_cast<std::uint8_t>(scale);
  // -0.04 rounded to one place is zero and must lose its sign, because comparing looks at the
  // signs first.
  result.negative_ = negative && !isZero(result.words_);
  return result;
}
Decimal Decimal::checked(std::optional<Decimal> result) {
  return result ? *result : throw std::overflow_error("The decimal number is too large");
}
Decimal::Wide Decimal::wide(int scale) const {
  Wide digits{words_[0], words_[1], words_[2]};
  // Zeros at the end raise the scale and keep the value: 1.5 at scale 3 is 1500. A lower `scale`
  // than its own leaves the digits as they are.
  for (int i = scale_; i < scale; ++i)
    times(digits, 10);
  return digits;
}

Decimal Decimal::ofFloat(float value) {
  char text[32];
  // Six places after the first digit make seven: 0.1f is written as 1.000000e-01. Infinity and NaN
  // don't parse, so checked throws for them.
  const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, 6).ptr;
  return checked(parse({text, end})).shortest();
}
std::optional<Decimal> Decimal::parse(std::string_view text) {
  const bool negative = text.starts_with('-');
  if (negative || text.starts_with('+'))
    text.remove_prefix(1);
  int exponent = 0;
  if (const auto e = text.find_first_of("eE"); e != text.npos) {
    std::string_view power = text.substr(e + 1);
    // from_chars takes no plus sign, so it is removed here, but not from "+-5", which must stay an
    // error.
    if (power.starts_with('+') && !power.starts_with("+-"))
      power.remove_prefix(1);
    const auto read = numberIn<int>(power);
    if (!read)
      return std::nullopt;
    exponent = std::clamp(*read, -1000, 1000);
    text = text.substr(0, e);
  }
  Wide digits{};
  std::int64_t scale = 0;
  bool any = false, point = false, more = false;
  for (const char c : text) {
    if (c == '.' && !point) {
      point = true;
    } else if (c >= '0' && c <= '9') {
      any = true;
      // Below 2^192 there is room for another digit. Later ones aren't stored: before the point
      // each makes the number ten times larger, which lowers the scale, and after it they only
      // count for rounding.
      if (digits[6] == 0) {
        times(digits, 10, static_cast<std::uint32_t>(c - '0'));
        scale += point;
      } else {  // beyond all that can count, except for rounding
        more |= c != '0';
        scale -= !point;
      }
    } else {
      return std::nullopt;
    }
  }
  if (!any)
    return std::nullopt;
  // A negative scale stands for zeros before the point: 12e3 starts at -3 and becomes 12000. Zero
  // would never outgrow the words, so it jumps to the last round.
  for (scale -= exponent; scale < 0; ++scale) {
    if (!fits(digits))
      return std::nullopt;
    if (isZero(digits))
      scale = -1;
    times(digits, 10);
  }
  // `digits` has fewer than 60 digits, so at a scale of 2000 it rounds to zero anyway; the cap
  // keeps fit's loop short.
  return fit(negative, digits, static_cast<int>(std::min<std::int64_t>(scale, 2000)), 28, more);
}

std::string Decimal::text() const {
  std::string text;
  auto words = words_;
  // Digits come out lowest first and are turned round at the end. Running up to scale_ even when
  // nothing is left gives 0.05 its leading zeros.
  for (int place = 0; place <= scale_ || !isZero(words); ++place) {
    if (place == scale_ && place > 0)
      text += '.';
    text += static_cast<char>('0' + divide(words, 10));
  }
  if (negative_)
    text += '-';
  std::ranges::reverse(text);
  return text;
}
std::string Decimal::grouped(int places) const {
  // These digits already fit, so there is a result as long as `places` isn't negative.
  const Decimal shown = *fit(negative_, wide(scale_), scale_, places, false, Halves::AwayFromZero);
  std::string text = shown.text();
  const auto point = std::min(text.find('.'), text.size());
  if (places > shown.scale_) {
    if (point == text.size())
      text += '.';
    text.append(static_cast<std::size_t>(places - shown.scale_), '0');
  }
  // From right to left, so that inserting doesn't shift the places still to come. The bound keeps
  // a blank from following the minus sign: -123 stays whole.
  for (auto i = static_cast<int>(point) - 3; i > static_cast<int>(shown.negative_); i -= 3)
    text.insert(static_cast<std::size_t>(i), 1, ' ');
  return text;
}
double Decimal::toDouble() const { return *numberIn<double>(text()); }

Decimal Decimal::rounded(int places) const { return checked(fit(negative_, wide(scale_), scale_, places)); }
Decimal Decimal::shortest() const {
  Decimal result = *this;
  // The test takes a digit off `words`, and `result` follows only when that digit was 0.
  for (auto words = words_; result.scale_ > 0 && divide(words, 10) == 0; --result.scale_)
    result.words_ = words;
  return result;
}
Decimal Decimal::operator-() const {
  Decimal result = *this;
  result.negative_ = !negative_ && !isZero(words_);
  return result;
}
Decimal operator+(const Decimal& a, const Decimal& b) {
  const int scale = std::max(a.scale_, b.scale_);
  Decimal::Wide x = a.wide(scale), y = b.wide(scale);
  bool negative = a.negative_;
  if (a.negative_ == b.negative_) {
    std::uint64_t carry = 0;
    for (std::size_t i = 0; i < x.size(); ++i, carry >>= 32)
      x[i] = static_cast<std::uint32_t>(carry += std::uint64_t{x[i]} + y[i]);
  } else {
    // subtract needs the larger number first, and its sign becomes the sign of the sum.
    if (less(x, y)) {
      std::swap(x, y);
      negative = b.negative_;
    }
    subtract(x, y);
  }
  return Decimal::checked(Decimal::fit(negative, x, scale));
}
Decimal operator*(const Decimal& a, const Decimal& b) {
  Decimal::Wide product{};
  for (std::size_t i = 0; i < 3; ++i) {
    std::uint64_t carry = 0;
    for (std::size_t j = 0; j < 3; ++j, carry >>= 32)
      product[i + j] = static_cast<std::uint32_t>(carry += std::uint64_t{a.words_[i]} * b.words_[j] + product[i + j]);
    product[i + 3] = static_cast<std::uint32_t>(carry);
  }
  return Decimal::checked(Decimal::fit(a.negative_ != b.negative_, product, a.scale_ + b.scale_));
}
// By hand, as in school: digit after digit, until nothing is left or no more digits fit.
Decimal operator/(const Decimal& a, const Decimal& b) {
  if (isZero(b.words_))
    throw std::domain_error("Division by zero");
  const Decimal::Wide divisor = b.wide(0);
  Decimal::Wide quotient{}, rest{};
  const auto next = [&](std::uint32_t digit) {
    times(rest, 10, digit);
    std::uint32_t count = 0;
    // `rest` was below the divisor before the new digit came in, so this runs at most nine times.
    for (; !less(rest, divisor); ++count)
      subtract(rest, divisor);
    times(quotient, 10, count);
  };
  for (const char c : a.text())
    if (c >= '0')
      next(static_cast<std::uint32_t>(c - '0'));
  int scale = a.scale_ - b.scale_;
  // 1 / 8 brings down three zeros and ends with 125 at scale 3. A scale below 0 must be filled up
  // even without a rest: 6 / 0.5 goes from 1 to 12. Going on to scale 29 leaves fit one digit to
  // round by.
  for (; scale < 0 || (!isZero(rest) && scale <= 28 && fits(quotient)); ++scale)
    next(0);
  return Decimal::checked(Decimal::fit(a.negative_ != b.negative_, quotient, scale, 28, !isZero(rest)));
}

std::weak_ordering operator<=>(const Decimal& a, const Decimal& b) {
  if (a.negative_ != b.negative_)
    return a.negative_ ? std::weak_ordering::less : std::weak_ordering::greater;
  const int scale = std::max(a.scale_, b.scale_);
  const Decimal::Wide x = a.wide(scale), y = b.wide(scale);
  if (x == y)
    return std::weak_ordering::equivalent;
  // Among negative numbers the one with more digits' worth is the smaller, so the answer is
  // reversed.
  return less(x, y) != a.negative_ ? std::weak_ordering::less : std::weak_ordering::greater;
}
// 1.50 equals 1.5, so zeros at the end must go before hashing.
std::size_t Decimal::hash() const { return std::hash<std::string>()(shortest().text()); }
}  // namespace eng
