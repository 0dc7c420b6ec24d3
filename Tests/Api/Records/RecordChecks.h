// What must hold for every record, whatever its members.
#pragma once
#include <cxxabi.h>
#include <gtest/gtest.h>
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
template <class T>
constexpr bool isOptional = requires(T t) { t.has_value(); };
template <class T>
constexpr bool isPlain =
    std::is_arithmetic_v<T> || Enumeration<T> || std::same_as<T, Decimal> || std::same_as<T, DateTime>;
constexpr const char* secretText = "open sesame";

// The documentation's word for a type.
template <class T>
std::string WordFor() {
  if constexpr (std::same_as<T, bool>)
    return "bool";
  else if constexpr (std::integral<T>)
    return sizeof(T) == 4 ? "int32" : "int64";
  else if constexpr (std::same_as<T, float>)
    return "float32";
  else if constexpr (std::same_as<T, Decimal>)
    return "decimal";
  else if constexpr (std::same_as<T, DateTime>)
    return "date-time";
  else if constexpr (std::same_as<T, std::string>)
    return "string";
  else if constexpr (std::same_as<T, eng::JsonValue>)
    return "any";
  else if constexpr (isOptional<T>)
    return WordFor<typename T::value_type>() + (isPlain<typename T::value_type> ? "?" : "");
  else if constexpr (requires { typename T::value_type::first_type; })
    return "map of string to " + WordFor<typename T::value_type::second_type>();
  else if constexpr (requires { typename T::value_type; })
    return "list of " + WordFor<typename T::value_type>();
  else if constexpr (IsRecord<T>)
    return T::Table().Name();
  else if constexpr (std::is_enum_v<T>) {
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(T).name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return std::string(name.get()).substr(std::string("Quarnel::Api::").size());
  } else
    return "UserEventData";
}
template <class R>
std::string MembersOf() {
  std::string text = "\n";
  ForEachField<R>([&]<class T>(T R::*, const std::string& name, Marks marks) {
    const auto& rows = R::Table().Rows();
    const auto row = std::ranges::find(rows, name, &RecordTable::Row::name);
    text += name + ": " + row->wire + ", " + WordFor<T>() + (marks.required ? ", required" : "") +
            (marks.secret ? ", secret" : "") + "\n";
  });
  return text;
}

// A value that differs from the empty one in every member.
template <class T>
T Sample() {
  if constexpr (std::same_as<T, bool>)
    return true;
  else if constexpr (std::integral<T>)
    return static_cast<T>(-7);
  else if constexpr (std::same_as<T, float>)
    return 0.1f;
  else if constexpr (std::is_enum_v<T>)
    return static_cast<T>(2);
  else if constexpr (std::same_as<T, Decimal>)
    return *Decimal::parse("1.50");
  else if constexpr (std::same_as<T, DateTime>)
    return *DateTime::parse("2024-05-01T12:00:00.5Z");
  else if constexpr (std::same_as<T, std::string>)
    return "a \"text\"";
  else if constexpr (std::same_as<T, eng::JsonValue>)
    return eng::JsonObject{{"any", eng::JsonArray{1, nullptr}}};
  else if constexpr (isOptional<T>)
    return Sample<typename T::value_type>();
  else if constexpr (requires { typename T::value_type::first_type; })
    return {{"b", Sample<typename T::value_type::second_type>()}, {"a", {}}};
  else if constexpr (requires { typename T::value_type; })
    return {Sample<typename T::value_type>(), {}};
  else if constexpr (IsRecord<T>) {
    T record;
    ForEachField<T>([&]<class M>(M T::* member, const char*, Marks marks) {
      record.*member = Sample<M>();
      if constexpr (std::same_as<M, Text>)
        if (marks.secret)
          record.*member = secretText;
    });
    record.AdditionalProperties = {{"from a newer backend", 1}};
    return record;
  } else {  // the payload of an event, which is recognised by its members
    auto payload = Sample<std::variant_alternative_t<11, T>>();
    payload.AdditionalProperties.clear();
    return payload;
  }
}

inline std::string FailureOf(auto action) {
  try {
    action();
  } catch (const std::exception& error) {
    return error.what();
  }
  return "no failure";
}

template <class R>
void Check() {
  const R record = Sample<R>();
  for (const JsonMode mode : {JsonMode::Transport, JsonMode::Default}) {
    const R same = FromJson<R>(ToJson(record, mode), mode);
    EXPECT_EQ(ToJson(same), ToJson(record));
    EXPECT_TRUE(same == record);
    EXPECT_EQ(GetHashCode(same), GetHashCode(record));
  }
  EXPECT_TRUE(DeepCopy(record) == record);
  EXPECT_TRUE(FromJson<R>(ToJson(R())) == FromJson<R>(ToJson(R())));
  EXPECT_EQ(ToString(record).find(secretText), std::string::npos);
  EXPECT_EQ(ToJson(record, JsonMode::Log).find(secretText), std::string::npos);

  const eng::JsonValue json = eng::JsonValue::parse(ToJson(record));
  for (const RecordTable::Row& row : R::Table().Rows()) {
    SCOPED_TRACE(row.name);
    R without = record;
    void* member = reinterpret_cast<char*>(&without) + row.offset;
    row.type->Clear(member);
    EXPECT_FALSE(without == record);

    // Required members must be there when read, and those that can be absent also when created.
    eng::JsonValue cut = json;
    std::erase_if(*cut.getIf<eng::JsonObject>(), [&](auto& m) { return m.name == row.wire; });
    const std::string missing = FailureOf([&] { FromJson<R>(cut.text()); });
    EXPECT_EQ(missing, row.marks.required ? "\"" + row.wire + "\" is missing" : "no failure");
    const bool isChecked = row.marks.required && row.type->IsAbsent(member);
    const std::string refused = FailureOf([&] { Create(without); });
    EXPECT_EQ(refused.find(" is a required property for " + R::Table().Name()) != std::string::npos, isChecked);
  }
}
}  // namespace Quarnel::Api
