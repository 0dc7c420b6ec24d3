/*
 * Helpers for plain bytes and UTF-8 text. Trimming and case changes touch ASCII only, so the bytes
 * of longer UTF-8 signs pass through unchanged. One strict decoder, codePoints, serves both the
 * validity check and the hash. The views returned here point into the caller's text and hold no
 * copy.
 */
#include "Engine/Base/Text.h"
#include <algorithm>
#include <cstdint>

namespace eng {
std::string_view trimmed(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const auto first = text.find_first_not_of(blanks);
  return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
std::string lowered(std::string_view text) {
  std::string result(text);
  for (char& c : result)
    c = c >= 'A' && c <= 'Z' ? static_cast<char>(c | 32) : c;
  return result;
}
std::string uppered(std::string_view text) {
  std::string result(text);
  for (char& c : result)
    c = c >= 'a' && c <= 'z' ? static_cast<char>(c & ~32) : c;
  return result;
}
std::vector<std::string_view> split(std::string_view text, char at) {
  std::vector<std::string_view> parts;
  for (;;) {
    const auto end = text.find(at);
    // At the last part `end` is npos, and substr takes all that is left; a text that ends in `at`
    // thus gives an empty last part.
    parts.push_back(text.substr(0, end));
    if (end == text.npos)
      return parts;
    text.remove_prefix(end + 1);
  }
}

template <class N>
static std::string shortest(N value) {
  char buffer[32];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}
std::string textOf(float value) { return shortest(value); }
std::string textOf(double value) { return shortest(value); }

// Calls `take` with each code point; false at the first byte that belongs to none.
template <class F>
static bool codePoints(std::string_view text, F take) {
  for (std::size_t i = 0; i < text.size();) {
    const auto byte = [&](std::size_t k) { return static_cast<std::uint8_t>(text[k]); };
    const std::uint8_t first = byte(i);
    // 0 marks bytes that can't start a sign: continuations, 0xC0 and 0xC1, which would only begin
    // overlong forms, and those leading beyond 0x10FFFF.
    const std::size_t length = first < 0x80   ? 1
                               : first < 0xC2 ? 0
                               : first < 0xE0 ? 2
                               : first < 0xF0 ? 3
                               : first < 0xF5 ? 4
                                              : 0;
    if (length == 0 || i + length > text.size())
      return false;
    std::uint32_t point = length == 1 ? first : first & (0x7Fu >> length);
    for (std::size_t k = 1; k < length; ++k) {
      if ((byte(i + k) & 0xC0) != 0x80)
        return false;
      point = point << 6 | (byte(i + k) & 0x3Fu);
    }
    // Indexed by length: a smaller point was written with more bytes than it needs.
    constexpr std::uint32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    if (point < least[length] || point > 0x10FFFF || (point >= 0xD800 && point < 0xE000))
      return false;
    take(point);
    i += length;
  }
  return true;
}
bool isUtf8(std::string_view text) {
  return codePoints(text, [](std::uint32_t) {});
}
std::string oneLine(std::string_view utf8, std::size_t mostBytes) {
  std::size_t end = std::min(utf8.size(), mostBytes);
  // utf8[end] is the first byte cut off. While it continues a sign, the cut moves back to where
  // that sign starts.
  while (end > 0 && end < utf8.size() && (utf8[end] & 0xC0) == 0x80)
    --end;
  std::string line(utf8.substr(0, end));
  for (char& c : line)
    if (static_cast<unsigned char>(c) < 0x20 || c == 0x7F)
      c = ' ';
  return line;
}
std::uint32_t textHash(std::string_view utf8) {
  std::uint32_t hash = 23;
  codePoints(utf8, [&](std::uint32_t point) {
    // Such a point counts as two units: 0x1F600 gives 0xD83D here and 0xDE00 below.
    if (point >= 0x10000) {
      hash = hash * 31 + (0xD7C0 + (point >> 10));
      point = 0xDC00 | (point & 0x3FF);
    }
    hash = hash * 31 + point;
  });
  return hash;
}
}  // namespace eng
