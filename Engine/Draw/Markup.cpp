/*
 * Splits a text into parts of one colour each, and makes texts that can be split so. `readMarkup`
 * keeps a stack of the open colours and cuts the text at each tag that it accepts; anything else
 * that looks like a tag stays as text. The parts are views, so the text must outlive them.
 */
#include "Engine/Draw/Markup.h"
#include <charconv>
#include "Engine/Base/Context.h"

namespace eng {
static constexpr std::string_view kOpen = "<color=", kClose = "</color>";

static std::optional<Colour> colourOf(std::string_view name) {
  // Names go first, so a service entry may even replace a code such as "#ffffff".
  if (const auto& known = the<MarkupColours>().named; known.contains(name))
    return known.find(name)->second;
  if (name.size() != 7 || name[0] != '#')
    return {};
  unsigned value = 0;
  // All six digits must be read: "#12345g" stops early and is no colour. 0x46cd6e gives 70, 205,
  // 110.
  if (std::from_chars(name.data() + 1, name.data() + 7, value, 16).ptr != name.data() + 7)
    return {};
  return Colour{static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
                static_cast<std::uint8_t>(value), 255};
}

std::vector<MarkedPart> readMarkup(std::string_view text) {
  std::vector<MarkedPart> parts;
  // The first entry is the plain look and is never popped, so `open.back()` is valid throughout.
  std::vector<MarkedPart> open{{}};  // what begins now looks like the last one
  std::size_t begin = 0;
  // Ends a part in the look on top of the stack, so it must run before the stack changes. Empty
  // parts are left out: "You won <color=green>+12</color>" gives "You won " and "+12", and nothing
  // after the last tag.
  const auto endPart = [&](std::size_t end, std::size_t next) {
    if (end > begin)
      parts.push_back({text.substr(begin, end - begin), open.back().colour, open.back().bold});
    begin = next;
  };
  for (std::size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    const std::string_view rest = text.substr(at);
    // With no colour open, a closing tag is ordinary text.
    if (rest.starts_with(kClose) && open.size() > 1) {
      endPart(at, at + kClose.size());
      open.pop_back();
    } else if (const std::size_t end = rest.find('>'); rest.starts_with(kOpen) && end != rest.npos) {
      const std::string_view name = rest.substr(kOpen.size(), end - kOpen.size());
      if (const auto colour = colourOf(name)) {
        endPart(at, at + end + 1);
        // Boldness is not inherited: green inside yellow is not bold, and after its end yellow is
        // bold again.
        open.push_back({{}, colour, name == "yellow"});
      }
    }
  }
  endPart(text.size(), text.size());
  return parts;
}

std::string escapeMarkup(std::string_view text) {
  std::string result;
  for (const char c : text) {
    // The joiner after each "<" keeps the start of a tag from matching. It makes the text longer
    // in bytes, so positions in the original do not fit the result.
    result += c;
    if (c == '<')
      result += "\u2060";  // joins words and has no width
  }
  return result;
}
std::string coloured(std::string_view text, std::string_view colour) {
  // Only the text is escaped. The colour must be one that `colourOf` accepts, or the opening tag
  // is shown as text.
  return fmt::format("{}{}>{}{}", kOpen, colour, escapeMarkup(text), kClose);
}
}  // namespace eng
