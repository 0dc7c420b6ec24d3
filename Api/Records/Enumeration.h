// The backend's enumerations: numbered from 1, each member with a word for the wire that follows from its name.
//
//   ENUM(ClientType, Unknown, DesktopWindows)                            // "unknown", "desktop_windows"
//   ENUM_WORDS(UserGroupInviteType, "pending_incoming,pending_outgoing", Incoming, Outgoing)
//
// 0 stands for a member that nobody has set. A number without a name, from a newer backend, is kept as it is.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>
#include "Engine/Data/Json.h"

namespace Quarnel::Api {
class EnumerationNames {
 public:
  EnumerationNames(std::string_view names, std::string_view words);  // separated by commas; words may be empty

  std::string Name(std::int32_t value) const;           // the number when it has no name
  const std::string* Word(std::int32_t value) const;    // none when it has no name
  std::int32_t Read(const eng::JsonValue& word) const;  // the first member for everything that isn't known

 private:
  std::vector<std::string> _names, _words;
};

template <class E>
concept Enumeration = std::is_enum_v<E> && requires { NamesOf(E()); };

template <Enumeration E>
std::string ToString(E value) {  // "DesktopWindows", as in addresses
  return NamesOf(value).Name(static_cast<std::int32_t>(value));
}
template <Enumeration E>
std::string WireText(E value) {  // "desktop_windows"
  const std::string* word = NamesOf(value).Word(static_cast<std::int32_t>(value));
  return word ? *word : ToString(value);
}
template <Enumeration E>
E FromWireText(std::string_view word) {
  return static_cast<E>(NamesOf(E()).Read(word));
}

#define ENUM(E, ...) ENUM_WORDS(E, "", __VA_ARGS__)
#define ENUM_WORDS(E, words, First, ...)                                 \
  enum class E : std::int32_t { First = 1 __VA_OPT__(, ) __VA_ARGS__ };  \
  inline const EnumerationNames& NamesOf(E) {                            \
    static const EnumerationNames names(#First "," #__VA_ARGS__, words); \
    return names;                                                        \
  }
}  // namespace Quarnel::Api
