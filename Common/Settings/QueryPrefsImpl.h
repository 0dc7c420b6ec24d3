// The settings in the query of an address: what follows its first "?", as it stands, without decoding.
#pragma once
#include "Common/Settings/StringDictPrefsStorageBase.h"

namespace Quarnel::Common {
class QueryPrefsImpl final : public StringDictPrefsStorageBase {
 public:
  explicit QueryPrefsImpl(std::string_view url) { ParseUrl(url); }
  void ParseUrl(std::string_view url);  // adds to what is there
};
}  // namespace Quarnel::Common
