/*
 * Reads the text of a field as a value of its type, and names what was expected. nextWord splits
 * at spaces and cuts each word off the view it is given; numbers fills a small array from such
 * words, and the readers for vectors and rectangles accept the text by its count. `read` returns
 * false for text that doesn't fit, but may have changed the value by then.
 */
#include "Engine/Scene/FieldText.h"
#include <algorithm>
#include "Engine/Base/Text.h"

namespace eng {
static std::string_view nextWord(std::string_view& text) {
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  auto word = text.substr(0, text.find(' '));
  text.remove_prefix(word.size());
  return word;
}
// "a, b" gives "a", then "b". The min covers the last item, which has no comma to skip.
std::string_view nextItem(std::string_view& list) {
  auto item = list.substr(0, list.find(','));
  list.remove_prefix(std::min(item.size() + 1, list.size()));
  return trimmed(item);
}
// With the names of Ease, "linear" gives 3, the value of Ease::Linear, so names must stand in the
// order of their enum. An empty or unknown name gives -1.
int indexIn(const char* names, std::string_view name) {
  std::string_view rest = names;
  for (int i = 0; !name.empty(); ++i) {
    const auto word = nextWord(rest);
    if (word == name)
      return i;
    if (word.empty())
      break;
  }
  return -1;
}

template <class N>
static bool number(std::string_view text, N& value) {
  const auto found = numberIn<N>(text);
  value = found.value_or(N());
  return found.has_value();
}
// How many numbers the text has; 0 if it has others than `most` numbers can take.
static std::size_t numbers(std::string_view text, float* values, std::size_t most) {
  std::size_t count = 0;
  // The limit is tested first, so count never indexes past the array.
  for (auto word = nextWord(text); !word.empty(); word = nextWord(text))
    if (count == most || !number(word, values[count++]))
      return 0;
  return count;
}

#define BUILT_IN_TEXT(T, EXPECTED)                       \
  template <>                                            \
  std::string BuiltInText<T>::expected(const Reading&) { \
    return EXPECTED;                                     \
  }                                                      \
  template <>                                            \
  bool BuiltInText<T>::read([[maybe_unused]] const Reading& reading, std::string_view text, T& value)

BUILT_IN_TEXT(float, "a number") { return number(text, value); }
BUILT_IN_TEXT(double, "a number") { return number(text, value); }
BUILT_IN_TEXT(int, "a whole number") { return number(text, value); }
BUILT_IN_TEXT(bool, "yes or no") {
  value = text == "yes";
  return value || text == "no";
}
BUILT_IN_TEXT(std::string, "a text") {
  value = text;
  return true;
}
BUILT_IN_TEXT(Vec2, "two numbers, or one for both") {
  float v[2] = {};
  const auto count = numbers(text, v, 2);
  // "3" gives (3, 3).
  value = count == 1 ? Vec2{v[0], v[0]} : Vec2{v[0], v[1]};
  return count > 0;
}
BUILT_IN_TEXT(Vec3, "two or three numbers") {
  float v[3] = {};
  const auto count = numbers(text, v, 3);
  value = {v[0], v[1], v[2]};
  return count > 1;
}
BUILT_IN_TEXT(Rect, "four numbers: x, y, width and height") {
  float v[4] = {};
  const bool all = numbers(text, v, 4) == 4;
  value = {v[0], v[1], v[2], v[3]};
  return all;
}
BUILT_IN_TEXT(const Template*, "a template") {
  value = reading.makes(text);
  return true;
}

template <>
bool BuiltInText<Colour>::read(const Reading& r, std::string_view text, Colour& value) {
  if (!text.starts_with('#')) {
    const Colour* known = r.colour(text);
    return known && (value = *known, true);
  }
  unsigned v = 0;
  const char* end = text.data() + text.size();
  // from_chars must reach the end, so "#12345G" fails; the length leaves just 6 or 8 digits, which
  // fit into 32 bits.
  if (std::from_chars(text.data() + 1, end, v, 16).ptr != end || (text.size() != 7 && text.size() != 9))
    return false;
  // "#FF8000" becomes FF8000FF, that is 255, 128, 0 and a full alpha of 255.
  if (text.size() == 7)
    v = v << 8 | 255;
  const auto byte = [&](int shift) { return static_cast<std::uint8_t>(v >> shift); };
  value = {byte(24), byte(16), byte(8), byte(0)};
  return true;
}
template <>
std::string BuiltInText<Colour>::expected(const Reading& r) {
  return "#RRGGBB, #RRGGBBAA or one of" + r.colours();
}
}  // namespace eng
