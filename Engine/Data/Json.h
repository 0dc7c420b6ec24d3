// JSON as it stood in its text: numbers keep their digits, objects the order of their members.
//
//   const JsonValue document = JsonValue::parse(text);      // an error tells line and column
//   if (const JsonValue* title = document.find("title"))    // JsonValue: look, nothing fails
//   for (JsonView layer : JsonView(document)["layers"].items())
//     width = layer["width"].as<int>();                     // JsonView: insist, an error tells "layers[2].width"
//
// No error repeats a value, which may be a secret.
#pragma once
#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>
#include "Engine/Base/Text.h"

namespace eng {
class JsonValue;
struct JsonMember;
using JsonArray = std::vector<JsonValue>;
using JsonObject = std::vector<JsonMember>;
struct JsonNumber {
  std::string text;
  bool operator==(const JsonNumber&) const = default;
};
struct JsonError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class JsonValue {
 public:
  JsonValue() = default;  // null
  JsonValue(std::nullptr_t);
  template <class N>
    requires std::integral<N> || std::floating_point<N>
  JsonValue(N value);  // bool as well; a number that isn't finite is an error
  JsonValue(JsonNumber value);
  JsonValue(std::string value);
  JsonValue(std::string_view value);
  JsonValue(const char* value);
  JsonValue(JsonArray value);
  JsonValue(JsonObject value);

  // Reads UTF-8 with nothing but blanks around the value, at most 64 levels deep. Of several members with one name the
  // last counts, at the place of the first.
  static JsonValue parse(std::string_view text);
  std::string text() const;  // compact; JsonWriter can indent it

  // T: std::nullptr_t, bool, JsonNumber, std::string, JsonArray or JsonObject.
  template <class T>
  bool is() const {
    return std::holds_alternative<T>(value_);
  }
  template <class T>
  const T* getIf() const {
    return std::get_if<T>(&value_);
  }
  template <class T>
  T* getIf() {
    return std::get_if<T>(&value_);
  }
  bool isNull() const { return is<std::nullptr_t>(); }
  template <class N>
  std::optional<N> number() const {  // nothing when it is none, does not fit, or has a fraction that N can't hold
    const JsonNumber* number = getIf<JsonNumber>();
    return number ? numberIn<N>(number->text) : std::nullopt;
  }
  const JsonValue* find(std::string_view member) const;  // nothing in what is no object
  JsonValue* find(std::string_view member) { return const_cast<JsonValue*>(std::as_const(*this).find(member)); }
  const char* kind() const;                         // "a text"
  std::string pathTo(const JsonValue& part) const;  // "layers[2].width", empty for itself

  bool operator==(const JsonValue& other) const;  // members in the same order, numbers with the same digits

 private:
  static JsonNumber finite(std::string text);
  std::variant<std::nullptr_t, bool, JsonNumber, std::string, JsonArray, JsonObject> value_;
};

struct JsonMember {
  std::string name;
  JsonValue value;
  bool operator==(const JsonMember&) const = default;
};

template <class N>
  requires std::integral<N> || std::floating_point<N>
JsonValue::JsonValue(N value) {
  if constexpr (std::same_as<N, bool>)
    value_ = value;
  else if constexpr (std::integral<N>)
    value_ = JsonNumber{std::to_string(value)};
  else
    value_ = finite(textOf(value));
}

// A part of a document that must be as its reader expects. Small, to be passed by value; the document must outlive it.
class JsonView {
 public:
  explicit JsonView(const JsonValue& document) : document_(&document), value_(&document) {}
  explicit JsonView(JsonValue&&) = delete;

  JsonView operator[](std::string_view member) const;
  std::optional<JsonView> find(std::string_view member) const;  // nothing when absent or null
  std::vector<JsonView> items() const;
  std::vector<std::pair<std::string_view, JsonView>> members() const;

  template <class T>  // bool, a number type or std::string
  T as() const {
    if constexpr (std::same_as<T, bool> || std::same_as<T, std::string>) {
      if (const T* value = value_->getIf<T>())
        return *value;
      wrong(std::same_as<T, bool> ? "true or false" : "a text");
    } else {
      if (const auto number = value_->number<T>())
        return *number;
      if (value_->is<JsonNumber>())
        fail("the number does not fit");
      wrong("a number");
    }
  }
  template <class T>
  T get(std::string_view member, T otherwise) const {  // `otherwise` when absent or null
    const auto found = find(member);
    return found ? found->as<T>() : std::move(otherwise);
  }

  const JsonValue& value() const { return *value_; }
  [[noreturn]] void fail(std::string_view what) const;  // "layers[2].width: " and what is wrong

 private:
  JsonView(const JsonValue* document, const JsonValue* value) : document_(document), value_(value) {}
  [[noreturn]] void wrong(std::string_view expected) const;
  const JsonObject& object() const;
  const JsonValue *document_, *value_;
};
}  // namespace eng
