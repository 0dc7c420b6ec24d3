// Colours inside a text: "You won <color=green>+12</color>". Nothing else is markup, and only texts that ask for it
// have any. Yellow is for what a text is about, a name or an amount, and therefore bold as well. What comes from
// outside goes through escapeMarkup first.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Base/Colour.h"

namespace eng {
// A service. The interface adds all colours of the theme, which come before these; #RRGGBB needs no name.
struct MarkupColours {
  std::map<std::string, Colour, std::less<>> named{
      {"yellow", {255, 210, 60}}, {"grey", {150, 160, 165}}, {"green", {70, 205, 110}}, {"red", {240, 80, 70}}};
};

struct MarkedPart {
  std::string_view text;
  std::optional<Colour> colour;
  bool bold = false;
};
std::vector<MarkedPart> readMarkup(std::string_view text);             // a tag that is not closed holds to the end
std::string escapeMarkup(std::string_view text);                       // looks the same, and is never taken for markup
std::string coloured(std::string_view text, std::string_view colour);  // escaped as well
}  // namespace eng
