/*
 * Strips blanks, signs, parentheses and currency marks from a text, so that eng::numberIn sees
 * little more than plain digits.
 */
#include "Common/NumberText.h"
#include <string>
#include "Engine/Base/Text.h"

namespace Quarnel::Common {
static bool takeEnd(std::string_view& text, std::string_view what) {
  if (text.starts_with(what))
    text.remove_prefix(what.size());
  else if (text.ends_with(what))
    text.remove_suffix(what.size());
  else
    return false;
  text = eng::trimmed(text);
  return true;
}

std::optional<std::int32_t> ParseInt(std::string_view text) {
  text = eng::trimmed(text);
  // "+-5" keeps its plus, or it would pass as -5.
  if (text.starts_with('+') && !text.starts_with("+-"))
    text.remove_prefix(1);
  return eng::numberIn<std::int32_t>(text);
}
std::optional<float> ParseFloat(std::string_view text) {
  text = eng::trimmed(text);
  bool negative = text.starts_with('(') && text.ends_with(')');
  if (negative)
    text = eng::trimmed(text.substr(1, text.size() - 2));
  takeEnd(text, "¤");
  // Parentheses already mean negative, so no sign is taken there and "(-5)" is refused below.
  if (!negative && !takeEnd(text, "+"))
    negative = takeEnd(text, "-");
  // Tried on both sides of the sign step, so "¤-5" and "-¤5" both work.
  takeEnd(text, "¤");

  const auto whole = text.substr(0, text.find_first_of(".eE"));
  if (whole.starts_with(',') || text.find_first_not_of("0123456789.,eE+-") != text.npos || text.starts_with('-') ||
      text.starts_with('+'))
    return {};
  // Commas go only from the whole part: "(1,234.5)" becomes "1234.5" and returns -1234.5, while
  // "1.2,3" keeps its comma.
  std::string plain(whole);
  std::erase(plain, ',');
  plain += text.substr(whole.size());
  const auto value = eng::numberIn<float>(plain);
  return value && negative ? -*value : value;
}
}  // namespace Quarnel::Common
