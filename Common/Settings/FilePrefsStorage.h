// A built-in text resource with one setting a line: a key, a colon, a value. The value may hold colons; keys become
// lower-case; of two equal keys the later counts. Without the resource it is empty.
#pragma once
#include "Common/Settings/StringDictPrefsStorageBase.h"

namespace Quarnel::Common {
class FilePrefsStorage final : public StringDictPrefsStorageBase {
 public:
  explicit FilePrefsStorage(std::string resourcePath) : ResourcePath(std::move(resourcePath)) {}
  const std::string ResourcePath;

 protected:
  void OnInit() const override;
};
}  // namespace Quarnel::Common
