// JsonValue::parse. The only file that knows the library behind it.
#include <algorithm>
#include <iterator>
#include <map>
#include "Engine/Data/Json.h"
// The library steps pointers past null on purpose, which the checks of the test build would refuse.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>
#pragma clang attribute pop

namespace eng {
// Of members with the same name the last value counts, at the place of the first.
static void dropRepeated(JsonObject& members) {
  const auto repeated = [&] {
    if (members.size() <= 32) {
      for (auto m = members.begin(); m != members.end(); ++m)
        if (std::any_of(members.begin(), m, [&](const JsonMember& before) { return before.name == m->name; }))
          return true;
      return false;
    }
    std::vector<std::string_view> names(members.size());
    std::ranges::transform(members, names.begin(), &JsonMember::name);
    std::ranges::sort(names);
    return std::ranges::adjacent_find(names) != names.end();
  };
  if (!repeated())
    return;
  JsonObject all;
  all.swap(members);
  members.reserve(all.size());  // the names in `places` must not move
  std::map<std::string_view, JsonValue*> places;
  for (JsonMember& member : all) {
    if (const auto place = places.find(member.name); place != places.end()) {
      *place->second = std::move(member.value);
    } else {
      members.push_back(std::move(member));
      places[members.back().name] = &members.back().value;
    }
  }
}

namespace {
using Count = rapidjson::SizeType;

// Takes the pieces of the text. What belongs to an open array or object waits in `values` and `names`.
class Builder {
 public:
  bool Null() { return add(nullptr); }
  bool Bool(bool value) { return add(value); }
  bool RawNumber(const char* text, Count length, bool) { return add(JsonNumber{std::string(text, length)}); }
  bool String(const char* text, Count length, bool) { return add(std::string(text, length)); }
  bool Key(const char* text, Count length, bool) {
    names_.emplace_back(text, length);
    return true;
  }
  bool StartObject() { return ++depth_ <= 64; }
  bool StartArray() { return ++depth_ <= 64; }
  bool EndObject(Count count) {
    JsonObject object;
    object.reserve(count);
    auto value = values_.end() - count;
    for (auto name = names_.end() - count; name != names_.end(); ++name, ++value)
      object.push_back({std::move(*name), std::move(*value)});
    names_.resize(names_.size() - count);
    dropRepeated(object);
    return close(count, std::move(object));
  }
  bool EndArray(Count count) {
    const auto first = std::make_move_iterator(values_.end() - count);
    return close(count, JsonArray(first, std::make_move_iterator(values_.end())));
  }
  // All numbers come as text.
  bool Int(int) { return false; }
  bool Uint(unsigned) { return false; }
  bool Int64(std::int64_t) { return false; }
  bool Uint64(std::uint64_t) { return false; }
  bool Double(double) { return false; }

  JsonValue result() { return std::move(values_.front()); }

 private:
  bool add(JsonValue value) {
    values_.push_back(std::move(value));
    return true;
  }
  bool close(Count count, JsonValue value) {
    --depth_;
    values_.resize(values_.size() - count);
    return add(std::move(value));
  }
  std::vector<JsonValue> values_;
  std::vector<std::string> names_;
  int depth_ = 0;
};

[[noreturn]] void failAt(std::string_view text, std::size_t offset, std::string what) {
  const std::string_view before = text.substr(0, offset);
  const auto line = before.substr(before.rfind('\n') + 1);  // npos + 1 is 0
  const auto column = std::ranges::count_if(line, [](char c) { return (c & 0xC0) != 0x80; }) + 1;
  if (what.ends_with('.'))
    what.pop_back();
  throw JsonError("line " + std::to_string(std::ranges::count(before, '\n') + 1) + ", column " +
                  std::to_string(column) + ": " + what);
}
}  // namespace

JsonValue JsonValue::parse(std::string_view text) {
  using namespace rapidjson;
  Builder builder;
  Reader reader;
  MemoryStream stream(text.data(), text.size());
  constexpr unsigned flags = kParseIterativeFlag | kParseValidateEncodingFlag | kParseNumbersAsStringsFlag;
  const ParseResult result = reader.Parse<flags>(stream, builder);
  if (result.Code() == kParseErrorTermination)
    failAt(text, result.Offset(), "more than 64 levels");
  if (!result)
    failAt(text, result.Offset(), GetParseError_En(result.Code()));
  if (stream.Tell() != text.size())  // it takes a zero byte for the end
    failAt(text, stream.Tell(), "text after the value");
  return builder.result();
}
}  // namespace eng
