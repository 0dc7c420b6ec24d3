// Rules that hold for every record. Members.inc tells the members; from it a value for each of them is made in JSON.
#pragma once
#include <gtest/gtest.h>
#include <map>
#include "Api/Records/Record.h"

namespace Quarnel::Api {
// Maps a record's name to its lines of Members.inc. The map is built at the first call, and inline
// lets all test files share it.
inline std::map<std::string, std::string, std::less<>>& Documents() {
  static std::map<std::string, std::string, std::less<>> documents = {
#define MEMBERS(R, members) {#R, members},
#include "Tests/Api/Records/Members.inc"
#undef MEMBERS
  };
  return documents;
}
// From "A=a B=b" the second word is "B=b" and its wire text "b". An enumeration with a single
// member would fail at the call of at(1).
inline std::map<std::string, std::string, std::less<>>& SecondWords() {  // of each enumeration
  static std::map<std::string, std::string, std::less<>> words = {
#define ENUMERATION(E, members) {#E, std::string(eng::split(eng::split(members, ' ').at(1), '=').at(1))},
#include "Tests/Api/Records/Enumerations.inc"
#undef ENUMERATION
  };
  return words;
}

struct Member {  // a line of Members.inc
  std::string name, wire, type;
  bool isRequired, isSecret;

  // The mark of an optional type is cut off first: "BoosterType?" is looked up as "BoosterType".
  bool IsEnumeration() const { return SecondWords().contains(type.substr(0, type.find('?'))); }
};
// A line such as "Name: wire, type, required" is cut at the colon and then at the commas. The
// marks are compared with their leading blank, so the spacing of the listing matters.
inline std::vector<Member> MembersOf(std::string_view record) {
  std::vector<Member> members;
  for (const std::string_view line : eng::split(eng::trimmed(Documents().at(std::string(record))), '\n')) {
    const auto name = line.substr(0, line.find(':'));
    const auto parts = eng::split(line.substr(name.size() + 2), ',');
    const auto has = [&](std::string_view mark) { return std::ranges::find(parts, mark) != parts.end(); };
    members.push_back({std::string(name), std::string(parts[0]), std::string(eng::trimmed(parts[1])), has(" required"),
                       has(" secret")});
  }
  return members;
}

constexpr const char* secretText = "open sesame";
// A value of the type, in the form in which it is written.
inline eng::JsonValue Sample(std::string_view type) {
  // Null means that the type doesn't start with these words; the caller then tries the next form.
  const auto after = [&](std::string_view start) {
    return type.starts_with(start) ? Sample(type.substr(start.size())) : eng::JsonValue();
  };
  // The values are chosen to show losses: the int64 doesn't fit 32 bits, the decimal ends in a
  // zero, and the text needs escaping.
  static const std::map<std::string_view, eng::JsonValue> plain = {
      {"bool", true},
      {"int32", -7},
      {"int64", 3'000'000'000},
      {"float32", eng::JsonNumber{"0.1"}},
      {"decimal", eng::JsonNumber{"1.50"}},
      {"date-time", "2024-05-01T12:00:00.5Z"},
      {"string", "a \"text\""},
      {"any", eng::JsonObject{{"any", eng::JsonArray{1, nullptr}}}}};
  if (type.ends_with('?'))
    type.remove_suffix(1);
  if (const auto found = plain.find(type); found != plain.end())
    return found->second;
  if (const auto found = SecondWords().find(type); found != SecondWords().end())
    return found->second;
  if (const auto item = after("list of "); !item.isNull())
    return eng::JsonArray{item, item};
  // The keys are out of order and one value is null; both must survive the way through a record.
  if (const auto item = after("map of string to "); !item.isNull())
    return eng::JsonObject{{"b", item}, {"a", nullptr}};
  if (type == "UserEventData")  // recognised by its members
    return eng::JsonObject{{"id", 7}, {"minted_current", 7}, {"minted_total", 7}};
  // Check compares texts, so the members have to come in the order in which a record writes them.
  eng::JsonObject members;
  for (const bool enumerations : {true, false})  // these come first
    for (const Member& member : MembersOf(type))
      if (member.IsEnumeration() == enumerations)
        members.push_back({member.wire, member.isSecret ? secretText : Sample(member.type)});
  // An unknown member has to be kept and written last.
  members.push_back({"from a newer backend", 1});
  return members;
}

inline std::string FailureOf(auto action) {
  try {
    action();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "no failure";
}

// Sends a sample through reading, writing, copying and hashing, then clears, nulls and removes one
// member after another to test the marks in the record's table.
template <class R>
void Check(const char* name) {
  SCOPED_TRACE(name);
  const eng::JsonValue json = Sample(name);
  const R record = FromJson<R>(json.text());
  // Parsing the output again removes the line breaks and indents of the default mode, leaving
  // content and order to compare.
  EXPECT_EQ(eng::JsonValue::parse(ToJson(record)).text(), json.text());
  const R same = FromJson<R>(ToJson(record, JsonMode::Transport), JsonMode::Transport);
  EXPECT_TRUE(same == record);
  EXPECT_EQ(GetHashCode(same), GetHashCode(record));
  EXPECT_TRUE(DeepCopy(record) == record);
  EXPECT_TRUE(FromJson<R>(ToJson(R())) == FromJson<R>(ToJson(R())));
  EXPECT_EQ(ToString(record).find(secretText), std::string::npos);
  EXPECT_EQ(ToJson(record, JsonMode::Log).find(secretText), std::string::npos);

  const std::vector<Member> members = MembersOf(name);
  // Stops here on a difference, since the loop uses one index for both lists.
  ASSERT_EQ(R::Table().Rows().size(), members.size());
  for (std::size_t i = 0; i < members.size(); ++i) {
    const Member& member = members[i];
    const RecordTable::Row& row = R::Table().Rows()[i];
    SCOPED_TRACE(member.name);
    EXPECT_EQ(row.name, member.name);
    EXPECT_EQ(row.wire, member.wire);
    EXPECT_EQ(row.marks.required, member.isRequired);
    EXPECT_EQ(row.marks.secret, member.isSecret);

    R without = record;
    // The table knows a member by its offset and type alone, so it is cleared through an untyped
    // pointer. The pointer leads into without, which must stay alive and unmoved below.
    void* place = reinterpret_cast<char*>(&without) + row.offset;
    row.type->Clear(place);
    // A member left out of the comparison would be noticed here, because no sample equals its
    // cleared value: -7 is not 0.
    EXPECT_FALSE(without == record);

    // A member that can be absent is marked by "?" or has no plain value.
    const auto with = [&](eng::JsonValue value) {
      eng::JsonValue changed = json;
      *changed.find(member.wire) = std::move(value);
      return FailureOf([&] { FromJson<R>(changed.text()); });
    };
    // "int32" is found here but "int32?" isn't, so null is refused for the first and accepted for
    // the second.
    static const std::vector<std::string> plain = {"bool", "int32", "int64", "float32", "decimal", "date-time"};
    const bool isPlain = std::ranges::find(plain, member.type) != plain.end();
    EXPECT_EQ(with(nullptr), isPlain ? member.wire + ": is null" : "no failure");
    // A cleared enumeration without "?" holds a value and so isn't absent.
    EXPECT_EQ(row.type->IsAbsent(place), !isPlain && (!member.IsEnumeration() || member.type.ends_with('?')));
    if (member.type.starts_with("int32"))
      EXPECT_NE(with(3'000'000'000), "no failure");
    if (member.type.starts_with("float32"))
      EXPECT_EQ(with(eng::JsonNumber{"1e30"}), "no failure");  // no decimal holds it

    // Required members must be there when read, and those that can be absent also when created.
    eng::JsonValue cut = json;
    std::erase_if(*cut.getIf<eng::JsonObject>(), [&](auto& m) { return m.name == row.wire; });
    const std::string missing = FailureOf([&] { FromJson<R>(cut.text()); });
    EXPECT_EQ(missing, row.marks.required ? "\"" + row.wire + "\" is missing" : "no failure");
    // A required int32 must be present in JSON, yet Create can't miss it: once cleared it is
    // simply 0.
    const bool isChecked = row.marks.required && row.type->IsAbsent(place);
    const std::string refused = FailureOf([&] { Create(without); });
    EXPECT_EQ(refused.find(" is a required property for " + R::Table().Name()) != std::string::npos, isChecked);
  }
}
}  // namespace Quarnel::Api
