// Texts and the numbers in them, the same in every locale.
#pragma once
#include <charconv>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace eng {
std::string_view trimmed(std::string_view text);  // without ASCII white space at both ends
std::string lowered(std::string_view text);       // ASCII letters only
std::string uppered(std::string_view text);
std::vector<std::string_view> split(std::string_view text, char at);  // "a,,b" has three parts, "" has one

// The whole text as a number; nothing when anything else stands in it or it does not fit.
template <class N>
  requires std::integral<N> || std::floating_point<N>
std::optional<N> numberIn(std::string_view text) {
  N value{};
  const char* end = text.data() + text.size();
  const auto r = std::from_chars(text.data(), end, value);
  return r.ec == std::errc() && r.ptr == end ? std::optional(value) : std::nullopt;
}
std::string textOf(float value);  // the shortest text that reads back as the same number
std::string textOf(double value);

bool isUtf8(std::string_view text);
// For what strangers have written: line breaks and other control signs become blanks, and whatever goes beyond so many
// bytes is cut off, at a whole sign.
std::string oneLine(std::string_view utf8, std::size_t mostBytes);

// The hash that names messages, calls and templates on the wire: h = h * 31 + unit, from 23, over UTF-16 units.
std::uint32_t textHash(std::string_view utf8);
}  // namespace eng
