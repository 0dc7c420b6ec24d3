// The notation of the backend's records, and what can be done with each of them.
//
//   struct UserGroupInviteDto {
//     RECORD;
//     Optional<UserProfileDto> User;
//     UserGroupInviteType InviteType{};
//     Instant CreatedAt = eng::now();
//   };
//
// A source file lists all members once more, as RecordRules.h shows. Records are plain values, made with
// UserGroupInviteDto{.User = user}.
#pragma once
#include <optional>
#include <utility>
#include "Api/Records/RecordTable.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/Decimal.h"

namespace Quarnel::Api {
using eng::DateTime;
using eng::Decimal;
using eng::Instant;

// The types of members, beside bool, the number types, enumerations, Decimal and DateTime. Whatever the backend may
// leave out or send as null is an optional, also within lists.
template <class T>
using Optional = std::optional<T>;
using Text = Optional<std::string>;
template <class T>
using List = Optional<std::vector<T>>;  // of Text, Optional<a record> or plain values
template <class T>
using Map = Optional<std::vector<std::pair<std::string, T>>>;  // in the backend's order
using Any = Optional<eng::JsonValue>;

template <class R>
concept IsRecord = requires { R::Table().Rows(); };

// An eng::JsonError names the member, as in "content[3].stats.speed: expected a number, found a text". A required
// member must be there, but may be null.
template <IsRecord R>
R FromJson(std::string_view text, JsonMode mode = JsonMode::Default) {
  R record;
  ReadText(text, [&](eng::JsonValue& json) { R::Table().Read(&record, json, mode); });
  return record;
}
template <IsRecord R>
std::string ToJson(const R& record, JsonMode mode) {
  std::string text;
  eng::JsonWriter writer(text);
  R::Table().Write(&record, writer, mode);
  return text;
}
template <IsRecord R>
std::string ToJson(const R& record) {  // for people: Default, on many lines
  std::string text;
  eng::JsonWriter writer(text, eng::JsonWriter::Form::Indented);
  R::Table().Write(&record, writer, JsonMode::Default);
  return text;
}
// A record to be sent: what has a default gets it, then an absent required member is a NullArgumentError.
template <IsRecord R>
R Create(R record) {
  R::Table().Complete(&record);
  return record;
}
// A copy in which the members that only this program knows start anew, as `CreatedAt` above.
template <IsRecord R>
R DeepCopy(const R& record) {
  R copy;
  R::Table().Copy(&record, &copy);
  return copy;
}
template <IsRecord R>
std::string ToString(const R& record) {  // a line for each member, without secrets
  std::string text;
  R::Table().Print(&record, text);
  return text;
}
template <IsRecord R>
std::int32_t GetHashCode(const R& record) {
  return R::Table().Hash(&record);
}
template <IsRecord R>
bool operator==(const R& a, const R& b) {  // what travels is the same
  return R::Table().Same(&a, &b);
}

}  // namespace Quarnel::Api

#define RECORD                                                                           \
  eng::JsonObject AdditionalProperties; /* what the backend sent beside these members */ \
  static const RecordTable& Table()

// One page of a longer list: PAGE(PageDtoTankDto, TankDto);
#define PAGE(Name, Item)                           \
  struct Name {                                    \
    RECORD;                                        \
    List<Optional<Item>> Content;                  \
    std::int32_t TotalSize = 0; /* of all pages */ \
    std::int32_t Size = 0;                         \
  }

// A record is made by naming the members that matter; all others have their first value.
#pragma clang diagnostic ignored "-Wmissing-designated-field-initializers"
