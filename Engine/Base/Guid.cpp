/*
 * Makes random identities and converts them between bytes and text. parse and text share order and
 * dashBefore, so each can read what the other writes.
 */
#include "Engine/Base/Guid.h"
#include "Engine/Base/Random.h"

namespace eng {
// A text that starts with "00112233" is stored as 33 22 11 00.
constexpr int order[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};  // of the bytes in the text

static int digit(char c) {
  // Setting bit 32 turns "A" to "F" into small letters; -1 means no digit.
  return c >= '0' && c <= '9' ? c - '0' : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10 : -1;
}
static bool dashBefore(int byte) { return byte == 4 || byte == 6 || byte == 8 || byte == 10; }

Guid Guid::fresh(Random& random) {
  Guid g;
  // Two draws of eight bytes, lowest first, whatever the machine's byte order.
  for (std::size_t i = 0; i < 16; i += 8)
    for (std::uint64_t bits = random.bits(), k = 0; k < 8; ++k, bits >>= 8)
      g.bytes[i + k] = static_cast<std::uint8_t>(bits);
  // Byte 7 opens the third group of the text, which therefore starts with 4.
  g.bytes[7] = static_cast<std::uint8_t>((g.bytes[7] & 0x0F) | 0x40);
  g.bytes[8] = static_cast<std::uint8_t>((g.bytes[8] & 0x3F) | 0x80);
  return g;
}
std::optional<Guid> Guid::parse(std::string_view text) {
  // 32 digits and 4 dashes; with this length `at` can't run past the end.
  if (text.size() != 36)
    return {};
  Guid g;
  std::size_t at = 0;
  for (int i = 0; i < 16; ++i) {
    if (dashBefore(i) && text[at++] != '-')
      return {};
    const int high = digit(text[at++]), low = digit(text[at++]);
    if (high < 0 || low < 0)
      return {};
    g.bytes[static_cast<std::size_t>(order[i])] = static_cast<std::uint8_t>(high * 16 + low);
  }
  return g;
}
std::string Guid::text() const {
  std::string text;
  for (int i = 0; i < 16; ++i) {
    if (dashBefore(i))
      text += '-';
    const std::uint8_t byte = bytes[static_cast<std::size_t>(order[i])];
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}
}  // namespace eng
