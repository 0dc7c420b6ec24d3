/*
 * Turns values into the text that a request carries: dates, escaped parts of an address, header
 * values and Base64. The functions keep no state; only a date parameter without a configuration of
 * its own reads the engine's GlobalConfiguration for its format. Both the date parameters and the
 * dates without time go through DateText, which differs for them just in the pattern. Choosing a
 * content type relies on IsJsonMime, while choosing the accepted types has a stricter comparison
 * of its own.
 */
#include "Api/Client/ClientUtils.h"
#include <iterator>
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::ClientUtils {
// `pattern` has runs of y, M, d, H, m, s and f (parts of a second) in place of digits, and K in place of the zone.
static std::string DateText(const DateTime& date, std::string_view pattern) {
  const DateTime::Parts parts = date.parts();
  std::string text;
  // Takes one run of equal letters per round: "yyyy-MM" is read as yyyy, - and MM. For the last
  // run the search yields npos, hence the min.
  while (!pattern.empty()) {
    const char letter = pattern.front();
    const std::size_t length = std::min(pattern.find_first_not_of(letter), pattern.size());
    pattern.remove_prefix(length);
    const auto digits = [&](int value) {
      // Pads with zeros to the length of the run. Just a run of two also cuts: for 2024 "yy" gives
      // 24, whereas "yyy" gives 2024. Day 5 is 5 with "d" and 05 with "dd".
      const std::string all = fmt::format("{:0{}}", value, length);
      text += length == 2 ? all.substr(all.size() - 2) : all;
    };
    switch (letter) {
      case 'y': digits(parts.year); break;
      case 'M': digits(parts.month); break;
      case 'd': digits(parts.day); break;
      case 'H': digits(parts.hour); break;
      case 'm': digits(parts.minute); break;
      case 's': digits(parts.second); break;
      // The ticks within the second, as seven digits, are cut and not rounded: a quarter of a
      // second is 2500000, of which "fff" keeps 250. More than seven letters still give seven
      // digits.
      case 'f': text += fmt::format("{:07}", date.ticks % eng::Ticks::period::den).substr(0, length); break;
      // The offset is in minutes. Its sign is written separately and the rest taken from the
      // absolute value, so -330 becomes -05:30. A date whose zone is neither Utc nor Local gets
      // nothing.
      case 'K':
        if (date.zone == DateTime::Zone::Utc)
          text += 'Z';
        else if (date.zone == DateTime::Zone::Local)
          text += fmt::format("{}{:02}:{:02}", date.offset < 0 ? '-' : '+', std::abs(date.offset) / 60,
                              std::abs(date.offset) % 60);
        break;
      // Everything else stands for itself, such as the T, the dashes and the colons.
      default: text.append(length, letter);
    }
  }
  return text;
}
std::string ParameterToString(const DateTime& value, const Configuration* configuration) {
  // "o" is a name for the long pattern and has to be replaced here, because DateText would copy it
  // as a plain letter. Half past twelve in UTC then ends in T12:30:00.0000000Z.
  const std::string& format = (configuration ? *configuration : eng::the<GlobalConfiguration>()).DateTimeFormat();
  return DateText(value, format == "o" ? "yyyy-MM-ddTHH:mm:ss.fffffffK" : format);
}
std::string OpenAPIDateConverter::Write(const DateTime& date) { return DateText(date, "yyyy-MM-dd"); }
Optional<DateTime> OpenAPIDateConverter::Read(std::string_view text) {
  // Anything but ten characters is refused, so a date with a time isn't silently shortened. The
  // result is midnight, with no zone in the text that is parsed.
  return text.size() == 10 ? DateTime::parse(std::string(text) + "T00:00:00") : std::nullopt;
}

std::string UrlEncode(std::string_view input) {
  constexpr std::string_view unreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  std::string text;
  // Works on bytes, not letters: é in UTF-8 becomes %C3%A9, and a blank becomes %20. The cast
  // keeps bytes above 7F from being formatted as negative numbers.
  for (const char c : input)
    if (unreserved.find(c) != unreserved.npos)
      text += c;
    else
      text += fmt::format("%{:02X}", static_cast<unsigned char>(c));
  return text;
}

Text SelectHeaderContentType(const std::vector<std::string>& contentTypes) {
  if (contentTypes.empty())
    return {};
  // The first JSON type wins wherever it stands in the list; without one the first type is taken.
  // An empty list gives no value.
  const auto json = std::ranges::find_if(contentTypes, IsJsonMime);
  return json == contentTypes.end() ? contentTypes.front() : *json;
}
Text SelectHeaderAccept(const std::vector<std::string>& accepts) {
  if (accepts.empty())
    return {};
  // A type has to equal this text apart from capitals; one with parameters doesn't count. If there
  // is a match, it alone is asked for, otherwise all types are joined: "text/plain,image/png".
  const std::string json = "application/json";
  if (std::ranges::any_of(accepts, [&](const std::string& type) { return eng::lowered(type) == json; }))
    return json;
  return fmt::format("{}", fmt::join(accepts, ","));
}
bool IsJsonMime(std::string_view mime) {  // "application/json" or "a/b+json", parameters aside
  // Without a semicolon the whole text is kept. `name` is a view into `type`, which therefore has
  // to be a variable that lives as long.
  const std::string type = eng::lowered(mime.substr(0, mime.find(';')));
  const std::string_view name = std::string_view(type).substr(0, type.find_last_not_of(" \t") + 1);
  if (name == "application/json" || mime == "application/json-patch+json")
    return true;
  // The name needs one slash with something before it, no blanks, and something between the slash
  // and "+json". For "a/b+json" the size 8 is above 1 + 6, while "a/+json" has only 7 and fails.
  const std::size_t slash = name.find('/');
  return slash != name.npos && slash > 0 && name.find_first_of("/ \t", slash + 1) == name.npos &&
         name.find_first_of(" \t") == name.npos && name.ends_with("+json") && name.size() > slash + 6;
}

std::string SanitizeFilename(std::string_view filename) {
  // Cuts after the last slash of either kind. Without one, npos + 1 is 0 and the whole name stays;
  // "folder/" gives an empty text.
  return std::string(filename.substr(filename.find_last_of("/\\") + 1));
}
std::string Base64Encode(std::string_view bytes) {
  constexpr char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::string text;
  // Three bytes become four digits of six bits each. In the last group missing bytes count as
  // zero, and n bytes fill n + 1 digits, with = for the rest: "M" becomes "TQ==".
  for (; !bytes.empty(); bytes.remove_prefix(std::min<std::size_t>(bytes.size(), 3))) {
    std::uint32_t group = 0;
    for (std::size_t i = 0; i < 3; ++i)
      group = group << 8 | (i < bytes.size() ? static_cast<unsigned char>(bytes[i]) : 0);
    for (std::size_t i = 0; i < 4; ++i)
      text += i <= bytes.size() ? digits[group >> (18 - 6 * i) & 63] : '=';
  }
  return text;
}
// Reads from the stream's current position to its end, so what was read before isn't included.
std::string ReadAsBytes(std::istream& stream) { return {std::istreambuf_iterator<char>(stream), {}}; }
}  // namespace Quarnel::Api::ClientUtils
