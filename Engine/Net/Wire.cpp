#include "Engine/Net/Wire.h"
#include "Engine/Base/Text.h"

namespace eng {
void checkTextForWire(std::string_view text) {
  if (text.size() > kLongestText)
    throw std::length_error("a text of " + std::to_string(text.size()) + " bytes is too long to be sent");
  if (!isUtf8(text))
    throw std::invalid_argument("a text that is not UTF-8 can't be sent");
}
static void writeText(Writer& w, std::string_view v) {
  checkTextForWire(v);
  w.put(static_cast<std::uint16_t>(v.size() + 1));
  w.put(std::span(reinterpret_cast<const std::uint8_t*>(v.data()), v.size()));
}
static std::optional<std::string_view> readText(Reader& r) {
  const std::size_t length = r.get<std::uint16_t>();
  if (length == 0)
    return {};
  if (length - 1 > kLongestText)
    throw BadData("a text is too long");
  const auto bytes = r.take(length - 1);
  const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  return isUtf8(text) ? text : throw BadData("a text is not UTF-8");
}
void Wire<std::optional<std::string>>::write(Writer& w, const std::optional<std::string>& v) {
  v ? writeText(w, *v) : w.put<std::uint16_t>(0);
}
void Wire<std::optional<std::string>>::read(Reader& r, std::optional<std::string>& v) {
  const auto text = readText(r);
  v = text ? std::optional<std::string>(*text) : std::nullopt;
}
void Wire<std::string>::write(Writer& w, const std::string& v) { writeText(w, v); }
void Wire<std::string>::read(Reader& r, std::string& v) { v = readText(r).value_or(std::string_view()); }

std::uint16_t wireId(std::string_view text) { return static_cast<std::uint16_t>(textHash(text)); }

void pack(Writer& into, std::span<const std::uint8_t> bytes) {
  for (std::size_t i = 0; i < bytes.size(); i += 8) {
    const std::size_t flags = into.size();
    into.bytes.push_back(0);
    for (std::size_t k = 0; k < 8 && i + k < bytes.size(); ++k)
      if (bytes[i + k]) {
        into.bytes[flags] |= static_cast<std::uint8_t>(1u << k);
        into.bytes.push_back(bytes[i + k]);
      }
  }
}
void unpack(std::vector<std::uint8_t>& into, Reader& from) {
  while (from.left()) {
    const auto flags = from.get<std::uint8_t>();
    for (int k = 0; k < 8; ++k)
      into.push_back(flags >> k & 1 ? from.get<std::uint8_t>() : 0);
  }
}
}  // namespace eng
