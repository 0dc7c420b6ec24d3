// For the source files of records, which list the members in their order, with what the backend asks of them:
//
//   FIELDS(UserGroupInviteDto) {
//     FIELD(User, Required);  // "user" in JSON
//     FIELD(InviteType, Required);
//     LOCAL_FIELD(CreatedAt);  // known only to this program
//   }
//
// Below stand the rules for each type that a member can have. A new type needs its Rules here.
#pragma once
#include <algorithm>
#include <cmath>
#include <concepts>
#include <variant>
#include "Api/Records/Enumeration.h"
#include "Api/Records/Record.h"

namespace Quarnel::Api {
// Being noreturn, it can end a branch that has no value to give. The exception carries the address
// of the JSON value in question, so that value must still exist where it is caught.
[[noreturn]] void WrongKind(const eng::JsonValue& json, const char* expected);
std::int32_t HashOf(std::string_view bytes);

// Chosen when no specialization fits. The condition depends on T, so it fails only when such a
// member is really used.
template <class T>
struct Rules {
  static_assert(
      sizeof(T) == 0,
      "a member can't have this type. Those that can: bool, numbers, enumerations, Decimal, DateTime, Instant, Text, "
      "Any, records, Optional<...>, List<...>, Map<...>, std::vector<...>");
};
// What simple values have in common: they are not absent, and are compared and copied by their own
// operators. A specialization inherits this and hides what it does differently by declaring the
// same name.
template <class T>
struct PlainRules {
  static constexpr auto kind = FieldType::Kind::Value;
  static bool IsAbsent(const T&) { return false; }
  static bool Same(const T& a, const T& b) { return a == b; }
  static T Copy(const T& value) { return value; }
};
// Gives access to the JSON value's content, not to a copy, so callers can move out of it.
template <class T>
T& As(eng::JsonValue& json, const char* expected) {
  T* value = json.getIf<T>();
  // WrongKind throws, so the dereference after the comma isn't reached; it only gives the
  // expression its type.
  return value ? *value : (WrongKind(json, expected), *value);
}

template <>
struct Rules<bool> : PlainRules<bool> {
  static void Read(bool& value, eng::JsonValue& json, JsonMode) { value = As<bool>(json, "true or false"); }
  static void Write(bool value, eng::JsonWriter& writer, JsonMode) { writer.raw(value ? "true" : "false"); }
  static void Print(bool value, std::string& text) { text += value ? "True" : "False"; }
  static std::int32_t Hash(bool value) { return value; }
};
// bool is an integral type too, but its full specialization above takes precedence.
template <std::integral N>
struct Rules<N> : PlainRules<N> {
  static void Read(N& value, eng::JsonValue& json, JsonMode) {
    const auto number = json.number<N>();
    // N() isn't reached either and is there for the type. Fractions and numbers too large for N
    // count as errors; nothing is cut off.
    value = number ? *number : (WrongKind(json, "a whole number that fits"), N());
  }
  static void Write(N value, eng::JsonWriter& writer, JsonMode) { writer.raw(std::to_string(value)); }
  static void Print(N value, std::string& text) { text += std::to_string(value); }
  // Folds the upper 32 bits into the lower: 2^32 + 3 gives 3 ^ 1 = 2. A small positive number
  // stays itself, while -5 gives 4. The shift is made in two steps that add up to 32.
  static std::int32_t Hash(N value) { return static_cast<std::int32_t>(value ^ (std::int64_t{value} >> 31 >> 1)); }
};
template <>
struct Rules<float> : PlainRules<float> {
  static void Read(float& value, eng::JsonValue& json, JsonMode) {
    const auto number = json.number<float>();
    value = number ? *number : (WrongKind(json, "a number that fits"), 0.f);
  }
  static void Write(float value, eng::JsonWriter& writer, JsonMode) {
    writer.raw(std::isfinite(value) ? eng::textOf(value) : "null");  // JSON has no other way
  }
  static void Print(float value, std::string& text) { text += eng::textOf(value); }
  // NaN counts as equal to NaN here, otherwise a record that holds one would differ from its own
  // copy.
  static bool Same(float a, float b) { return a == b || (std::isnan(a) && std::isnan(b)); }
  // Has to agree with Same: 0 and -0 are equal but have different texts, and NaN comes in many
  // forms, so each group gets one fixed hash.
  static std::int32_t Hash(float value) { return value == 0 ? 0 : std::isnan(value) ? 1 : HashOf(eng::textOf(value)); }
};
template <>
struct Rules<std::string> : PlainRules<std::string> {
  static void Read(std::string& value, eng::JsonValue& json, JsonMode) {
    // Moves the text out, so the JSON value can't be read a second time.
    value = std::move(As<std::string>(json, "a text"));
  }
  static void Write(const std::string& value, eng::JsonWriter& writer, JsonMode) { writer.text(value); }
  static void Print(const std::string& value, std::string& text) { text += value; }
  static std::int32_t Hash(const std::string& value) { return HashOf(value); }
};
template <>
struct Rules<Decimal> : PlainRules<Decimal> {
  // Marks amounts for the record table, which sees a member only through its FieldType.
  static constexpr auto kind = FieldType::Kind::Money;
  static void Read(Decimal& value, eng::JsonValue& json, JsonMode);
  static void Write(const Decimal& value, eng::JsonWriter& writer, JsonMode);
  static void Print(const Decimal& value, std::string& text) { text += value.text(); }
  static std::int32_t Hash(const Decimal& value) { return static_cast<std::int32_t>(value.hash()); }
};
template <>
struct Rules<DateTime> : PlainRules<DateTime> {
  static void Read(DateTime& value, eng::JsonValue& json, JsonMode);
  static void Write(const DateTime& value, eng::JsonWriter& writer, JsonMode) { writer.text(value.text()); }
  static void Print(const DateTime& value, std::string& text) { text += value.text(); }
  // Only the ticks count; dates that are equal must have equal ticks for the hash to fit.
  static std::int32_t Hash(const DateTime& value) { return Rules<std::int64_t>::Hash(value.ticks); }
};
template <>
struct Rules<Instant> : PlainRules<Instant> {  // written as a date
  static void Read(Instant& value, eng::JsonValue& json, JsonMode mode);
  // An Instant has no zone of its own and goes out as UTC.
  static void Write(Instant value, eng::JsonWriter& writer, JsonMode) { writer.text(DateTime::utc(value).text()); }
  static void Print(Instant value, std::string& text) { text += DateTime::utc(value).text(); }
  static std::int32_t Hash(Instant value) { return Rules<std::int64_t>::Hash(value.time_since_epoch().count()); }
};
template <>
struct Rules<eng::JsonValue> : PlainRules<eng::JsonValue> {
  // Takes over the whole subtree without looking at it, so any kind of JSON is accepted.
  static void Read(eng::JsonValue& value, eng::JsonValue& json, JsonMode) { value = std::move(json); }
  static void Write(const eng::JsonValue& value, eng::JsonWriter& writer, JsonMode) { writer.value(value); }
  static void Print(const eng::JsonValue&, std::string& text) { text += "(JSON)"; }
  static std::int32_t Hash(const eng::JsonValue& value) { return HashOf(value.text()); }
};
template <Enumeration E>
struct Rules<E> : PlainRules<E> {
  static constexpr auto kind = FieldType::Kind::Enumeration;
  // Doesn't fail: an unknown word becomes the first member, an unknown number is kept. NamesOf
  // goes by the type alone, so the old value doesn't matter.
  static void Read(E& value, eng::JsonValue& json, JsonMode) { value = static_cast<E>(NamesOf(value).Read(json)); }
  static void Write(E value, eng::JsonWriter& writer, JsonMode) {
    // Hash is simply the number of the member. One without a word goes out as that number, and
    // Read takes it back unchanged.
    if (const std::string* word = NamesOf(value).Word(Hash(value)))
      writer.text(*word);
    else
      writer.raw(std::to_string(Hash(value)));
  }
  static void Print(E value, std::string& text) { text += ToString(value); }
  static std::int32_t Hash(E value) { return static_cast<std::int32_t>(value); }
};
// A nested record is handed to its own table, together with the mode, so records can be nested to
// any depth.
template <IsRecord R>
struct Rules<R> : PlainRules<R> {
  static void Read(R& value, eng::JsonValue& json, JsonMode mode) { R::Table().Read(&value, json, mode); }
  static void Write(const R& value, eng::JsonWriter& writer, JsonMode mode) { R::Table().Write(&value, writer, mode); }
  static void Print(const R& value, std::string& text) { R::Table().Print(&value, text); }
  static std::int32_t Hash(const R& value) { return R::Table().Hash(&value); }
  // The plain copy would also take over local members such as CreatedAt; DeepCopy lets them start
  // anew.
  static R Copy(const R& value) { return DeepCopy(value); }
};

template <class T>
struct Rules<std::optional<T>> {
  using Value = std::optional<T>;
  // Enumerations are told apart from other optionals, so the table can treat them differently.
  static constexpr auto kind = Enumeration<T> ? FieldType::Kind::OptionalEnumeration : FieldType::Kind::Reference;
  static bool IsAbsent(const Value& value) { return !value; }
  static void Read(Value& value, eng::JsonValue& json, JsonMode mode) {
    // Clearing first means that null leaves it empty and that anything else is read into a fresh
    // T, with nothing left of the old value.
    value.reset();
    if (!json.isNull())
      Rules<T>::Read(value.emplace(), json, mode);
  }
  static void Write(const Value& value, eng::JsonWriter& writer, JsonMode mode) {
    if (value)
      Rules<T>::Write(*value, writer, mode);
    else
      writer.raw("null");
  }
  static void Print(const Value& value, std::string& text) {
    if (value)
      Rules<T>::Print(*value, text);
  }
  // Two empty ones are the same; an empty one differs from any value, even from 0 or an empty
  // text.
  static bool Same(const Value& a, const Value& b) { return a && b ? Rules<T>::Same(*a, *b) : !a && !b; }
  // Empty shares its hash with 0. That is allowed, as equal hashes don't have to mean equal
  // values.
  static std::int32_t Hash(const Value& value) { return value ? Rules<T>::Hash(*value) : 0; }
  // Goes through the rules of T, so that a record inside is copied by DeepCopy.
  static Value Copy(const Value& value) { return value ? Value(Rules<T>::Copy(*value)) : std::nullopt; }
};
template <class T>
struct Rules<std::vector<T>> {
  using Value = std::vector<T>;
  static constexpr auto kind = FieldType::Kind::Value;
  static bool IsAbsent(const Value&) { return false; }
  static void Read(Value& value, eng::JsonValue& json, JsonMode mode) {
    auto& items = As<eng::JsonArray>(json, "an array");
    // Sized before reading, so each item is read in place; an empty array gives an empty list, not
    // an absent one.
    value.resize(items.size());
    for (std::size_t i = 0; i < items.size(); ++i)
      Rules<T>::Read(value[i], items[i], mode);
  }
  static void Write(const Value& value, eng::JsonWriter& writer, JsonMode mode) {
    writer.beginArray();
    for (const T& item : value)
      Rules<T>::Write(item, writer, mode);
    writer.endArray();
  }
  static void Print(const Value&, std::string& text) { text += "(list)"; }
  static bool Same(const Value& a, const Value& b) { return std::ranges::equal(a, b, Rules<T>::Same); }
  // Equal lists have equal sizes, so this fits Same and stays cheap, at the price of one hash for
  // all lists of a size.
  static std::int32_t Hash(const Value& value) { return static_cast<std::int32_t>(value.size()); }
  static Value Copy(const Value& value) {
    Value copy;
    for (const T& item : value)
      copy.push_back(Rules<T>::Copy(item));
    return copy;
  }
};
// More specialized than the list above, so a vector of name and value pairs is taken as a JSON
// object and not as an array.
template <class T>
struct Rules<std::vector<std::pair<std::string, T>>> {
  using Value = std::vector<std::pair<std::string, T>>;
  static constexpr auto kind = FieldType::Kind::Value;
  static bool IsAbsent(const Value&) { return false; }
  static void Read(Value& value, eng::JsonValue& json, JsonMode mode) {
    auto& members = As<eng::JsonObject>(json, "an object");
    value.resize(members.size());
    for (std::size_t i = 0; i < members.size(); ++i) {
      // Copies the name but reads the value in place. Order is kept, and names are not checked for
      // duplicates.
      value[i].first = members[i].name;
      Rules<T>::Read(value[i].second, members[i].value, mode);
    }
  }
  static void Write(const Value& value, eng::JsonWriter& writer, JsonMode mode) {
    writer.beginObject();
    // The name is written first, and what that call returns takes the value.
    for (const auto& [name, item] : value)
      Rules<T>::Write(item, writer.name(name), mode);
    writer.endObject();
  }
  static void Print(const Value&, std::string& text) { text += "(map)"; }
  // Order counts: the same names and values in another order make a different map.
  static bool Same(const Value& a, const Value& b) {
    return std::ranges::equal(
        a, b, [](auto& x, auto& y) { return x.first == y.first && Rules<T>::Same(x.second, y.second); });
  }
  static std::int32_t Hash(const Value& value) { return static_cast<std::int32_t>(value.size()); }
  static Value Copy(const Value& value) {
    Value copy;
    for (const auto& [name, item] : value)
      copy.emplace_back(name, Rules<T>::Copy(item));
    return copy;
  }
};

// All of this behind one interface, so that the rules of records are compiled once.
template <class T>
class FieldTypeOf final : public FieldType {
 public:
  // One object for each T, shared by all members of that type; the tables keep its address.
  static const FieldTypeOf type;
  constexpr FieldTypeOf() : FieldType(Rules<T>::kind) {}
  bool IsAbsent(const void* value) const override { return Rules<T>::IsAbsent(Cast(value)); }
  // Sets the first value of the type, not the default that the record declares for the member.
  void Clear(void* value) const override { Cast(value) = T(); }
  void Copy(const void* from, void* to) const override { Cast(to) = Rules<T>::Copy(Cast(from)); }
  void Read(void* value, eng::JsonValue& json, JsonMode mode) const override {
    Rules<T>::Read(Cast(value), json, mode);
  }
  void Write(const void* value, eng::JsonWriter& writer, JsonMode mode) const override {
    Rules<T>::Write(Cast(value), writer, mode);
  }
  void Print(const void* value, std::string& text) const override { Rules<T>::Print(Cast(value), text); }
  bool Same(const void* a, const void* b) const override { return Rules<T>::Same(Cast(a), Cast(b)); }
  std::int32_t Hash(const void* value) const override { return Rules<T>::Hash(Cast(value)); }

 private:
  // Nothing checks the pointer: it must lead to a T. Add sees to that by taking type and offset
  // from the same member.
  static const T& Cast(const void* value) { return *static_cast<const T*>(value); }
  static T& Cast(void* value) { return *static_cast<T*>(value); }
};
// Made at compile time, so its address and kind are good even for tables built during the start of
// the program.
template <class T>
constexpr FieldTypeOf<T> FieldTypeOf<T>::type;

// The list that FIELDS fills.
template <class R>
class FieldList {
 public:
  // Builds the table of R from a default-made record: the list function passes references to that
  // record's members, from which Add and Local work out offsets and defaults.
  static RecordTable Table(const char* name, void (*list)(FieldList&)) {
    // Static because the table is given its address and lives on after this call.
    static const R created;
    FieldList fields{created, RecordTable(name, &created)};
    list(fields);
    // Reports the end of the record like one more member of size 0, so that the end of the list
    // can be held against sizeof(R).
    fields._table.Expect("the end", sizeof(R), 0, alignof(R));
    // The table is a member of a local object, so without the move it would be copied.
    return std::move(fields._table);
  }
  const R& created;

  template <class T>
  void Add(const char* name, const T& member, Marks marks) {
    // The comparison records whether R gives the member a default other than T(): a number
    // declared as 0 has none, one declared as 5 would. Local runs first, while the braces are
    // evaluated, so the layout is checked before the row is added.
    _table.Add({name, marks, &FieldTypeOf<T>::type, Local(name, member), !Rules<T>::Same(member, T()), ""});
  }
  // The member must lie inside created, since its offset is the distance between the two
  // addresses. Size and alignment go along because of padding: in MatchPlayerResult the bool
  // LimitedExp is followed by three unused bytes before the next number, which is no forgotten
  // member.
  template <class T>
  std::size_t Local(const char* name, const T& member) {
    const auto offset = reinterpret_cast<const char*>(&member) - reinterpret_cast<const char*>(&created);
    _table.Expect(name, static_cast<std::size_t>(offset), sizeof(T), alignof(T));
    return static_cast<std::size_t>(offset);
  }

 private:
  FieldList(const R& created, RecordTable table) : created(created), _table(std::move(table)) {}
  RecordTable _table;
};

// FromJson and ToJson for what is no record itself, such as a List of records, a Map or an enumeration.
template <class T>
  requires(!IsRecord<T>)
T FromJson(std::string_view text, JsonMode mode = JsonMode::Default) {
  // The constraint leaves records to the functions in Record.h. T can't be deduced, so the caller
  // has to name it.
  T value{};
  ReadText(text, [&](eng::JsonValue& json) { Rules<T>::Read(value, json, mode); });
  return value;
}
template <class T>
  requires(!IsRecord<T>)
std::string ToJson(const T& value, JsonMode mode) {
  std::string text;
  eng::JsonWriter writer(text);
  Rules<T>::Write(value, writer, mode);
  return text;
}
}  // namespace Quarnel::Api

// The table is built at its first use, and the language makes that happen once even with several
// threads. ListFields is declared first because Table needs it, and the braces after the macro
// become its body. Several FIELDS can share a source file, since each ListFields is an overload
// for its own FieldList<R>.
#define FIELDS(R)                                                         \
  static void ListFields(FieldList<R>& fields);                           \
  const RecordTable& R::Table() {                                         \
    static const RecordTable table = FieldList<R>::Table(#R, ListFields); \
    return table;                                                         \
  }                                                                       \
  static void ListFields(FieldList<R>& fields)
// The name serves twice, as text and as the member of created. What follows it, such as Required,
// Unlogged or Wire, initializes the Marks.
#define FIELD(Name, ...) fields.Add(#Name, fields.created.Name, Marks{__VA_ARGS__})
// Only reports the layout. Leaving a local member out altogether would look like a gap in the
// list.
#define LOCAL_FIELD(Name) fields.Local(#Name, fields.created.Name)
// Goes with PAGE in Record.h and must keep the order of members used there.
#define PAGE_FIELDS(R)        \
  FIELDS(R) {                 \
    FIELD(Content, Required); \
    FIELD(TotalSize);         \
    FIELD(Size);              \
  }
