// Walks through the signs of a text.
#pragma once
#include <cstddef>
#include <string_view>

namespace eng {
// The sign that begins at this byte, and moves on behind it. What is no UTF-8 reads as U+FFFD, byte by byte.
inline char32_t readSign(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  const unsigned first = byte(at);
  const std::size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
  char32_t code = length == 1 ? first : first & (0x7fu >> length);
  for (std::size_t i = 1; i < length; ++i) {
    if (byte(at + i) >> 6 != 2) {
      ++at;
      return 0xfffd;
    }
    code = code << 6 | (byte(at + i) & 63);
  }
  at += length ? length : 1;
  return length ? code : 0xfffd;
}
inline std::size_t signBefore(std::string_view text, std::size_t at) {  // where it begins
  while (at > 0 && (static_cast<unsigned char>(text[--at]) & 0xc0) == 0x80) {
  }
  return at;
}
}  // namespace eng
