/*
 * Holds those rules for members that need no template: the common error and hash, and the reading
 * of money and dates. Each Read checks the JSON kind first, then the content, and sets the value
 * only when both are right.
 */
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
void WrongKind(const eng::JsonValue& json, const char* expected) {
  throw Unreadable{&json, std::string("expected ") + expected + ", found " + json.kind()};
}
std::int32_t HashOf(std::string_view bytes) { return static_cast<std::int32_t>(eng::textHash(bytes)); }

void Rules<Decimal>::Read(Decimal& value, eng::JsonValue& json, JsonMode) {
  // Parsed from the number's own digits, not by way of a double, so no digits are lost to
  // rounding.
  const auto number = Decimal::parse(As<eng::JsonNumber>(json, "a number").text);
  if (!number)
    WrongKind(json, "a number that fits");
  value = *number;
}
void Rules<Decimal>::Write(const Decimal& value, eng::JsonWriter& writer, JsonMode) {
  // Whole amounts get a fraction: 5 is written as 5.0.
  std::string text = value.text();
  if (text.find('.') == text.npos)
    text += ".0";
  writer.raw(text);
}
void Rules<DateTime>::Read(DateTime& value, eng::JsonValue& json, JsonMode) {
  const auto date = DateTime::parse(As<std::string>(json, "a date"));
  if (!date)
    WrongKind(json, "a date");
  value = *date;
}
void Rules<Instant>::Read(Instant& value, eng::JsonValue& json, JsonMode) {
  const auto date = DateTime::parse(As<std::string>(json, "a date"));
  // Without a zone a date doesn't fix a moment, so it is refused here though DateTime accepts it.
  if (!date || !date->instant())
    WrongKind(json, "a date with its zone");
  value = *date->instant();
}
}  // namespace Quarnel::Api
