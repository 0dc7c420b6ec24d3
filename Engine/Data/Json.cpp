/*
 * Builds JSON values, looks things up in them and names the place where a document isn't as its
 * reader expects. A JsonValue answers a failed lookup with null, while a JsonView checks the kind
 * first and throws. Each view carries the document's address beside that of its own value; on an
 * error, fail searches the document for the value to tell its path.
 */
#include "Engine/Data/Json.h"
#include <algorithm>
#include "Engine/Data/JsonWriter.h"

namespace eng {
JsonValue::JsonValue(std::nullptr_t) {}
JsonValue::JsonValue(JsonNumber value) : value_(std::move(value)) {}
JsonValue::JsonValue(std::string value) : value_(std::move(value)) {}
JsonValue::JsonValue(std::string_view value) : value_(std::string(value)) {}
JsonValue::JsonValue(const char* value) : value_(std::string(value)) {}
JsonValue::JsonValue(JsonArray value) : value_(std::move(value)) {}
JsonValue::JsonValue(JsonObject value) : value_(std::move(value)) {}

JsonNumber JsonValue::finite(std::string text) {
  // Finite numbers are written without either letter, so one of them is enough to tell.
  if (text.find_first_of("in") != text.npos)  // inf or nan
    throw JsonError("JSON has no infinite numbers");
  return {std::move(text)};
}
std::string JsonValue::text() const {
  std::string text;
  JsonWriter(text).value(*this);
  return text;
}
const JsonValue* JsonValue::find(std::string_view member) const {
  if (const auto* object = getIf<JsonObject>())
    for (const JsonMember& m : *object)
      if (m.name == member)
        return &m.value;
  return nullptr;
}
const char* JsonValue::kind() const {
  // In the order of the variant's alternatives, as index() picks the name; the two must change
  // together.
  constexpr const char* kinds[] = {"null", "true or false", "a number", "a text", "an array", "an object"};
  return kinds[value_.index()];
}
// Found by its address, which takes long; only errors need it.
static std::optional<std::string> pathBetween(const JsonValue& from, const JsonValue& to) {
  // An empty path means "found here", nullopt "not in this branch". On the way back each level
  // puts its own step in front.
  if (&from == &to)
    return "";
  if (const auto* array = from.getIf<JsonArray>()) {
    for (std::size_t i = 0; i < array->size(); ++i)
      if (const auto rest = pathBetween((*array)[i], to))
        return "[" + std::to_string(i) + "]" + *rest;
  } else if (const auto* object = from.getIf<JsonObject>()) {
    for (const JsonMember& member : *object)
      if (const auto rest = pathBetween(member.value, to))
        return "." + member.name + *rest;
  }
  return std::nullopt;
}
std::string JsonValue::pathTo(const JsonValue& part) const {
  // A part that isn't in this document gives an empty path, just as the document itself does.
  const std::string path = pathBetween(*this, part).value_or("");
  return path.starts_with('.') ? path.substr(1) : path;
}
bool JsonValue::operator==(const JsonValue& other) const { return value_ == other.value_; }

const JsonObject& JsonView::object() const {
  const auto* object = value_->getIf<JsonObject>();
  // wrong throws, so the null pointer after the comma is never followed; it only gives the
  // expression its type.
  return object ? *object : (wrong("an object"), *object);
}
JsonView JsonView::operator[](std::string_view member) const {
  // Called for its check: otherwise a text or an array would be reported as lacking the member.
  object();
  if (const JsonValue* found = value_->find(member))
    return {document_, found};
  fail("\"" + std::string(member) + "\" is missing");
}
std::optional<JsonView> JsonView::find(std::string_view member) const {
  object();
  const JsonValue* found = value_->find(member);
  // A null member counts as absent here, whereas operator[] returns a view of it.
  return found && !found->isNull() ? std::optional(JsonView(document_, found)) : std::nullopt;
}
std::vector<JsonView> JsonView::items() const {
  const auto* array = value_->getIf<JsonArray>();
  if (!array)
    wrong("an array");
  std::vector<JsonView> items;
  items.reserve(array->size());
  // The views point at the items where they stand, so the array must not change while they are in
  // use.
  for (const JsonValue& item : *array)
    items.push_back({document_, &item});
  return items;
}
std::vector<std::pair<std::string_view, JsonView>> JsonView::members() const {
  std::vector<std::pair<std::string_view, JsonView>> members;
  members.reserve(object().size());
  // The names are views into the document too.
  for (const JsonMember& member : object())
    members.push_back({member.name, {document_, &member.value}});
  return members;
}

void JsonView::fail(std::string_view what) const {
  const std::string place = document_->pathTo(*value_);
  throw JsonError(place.empty() ? std::string(what) : place + ": " + std::string(what));
}
void JsonView::wrong(std::string_view expected) const {
  fail("expected " + std::string(expected) + ", found " + value_->kind());
}
}  // namespace eng
