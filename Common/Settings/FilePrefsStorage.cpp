/*
 * Fills the dictionary of settings from a text resource, line by line.
 */
#include "Common/Settings/FilePrefsStorage.h"
#include "Engine/Application/Resources.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Common {
void FilePrefsStorage::OnInit() const {
  const auto text = eng::the<eng::Resources>().text(ResourcePath);
  if (!text)
    return;
  // Lines without a colon are skipped. "Server: one:two" gives the key "server" and the value
  // "one:two".
  for (const std::string_view line : eng::split(*text, '\n'))
    if (const auto colon = line.find(':'); colon != line.npos)
      Dict[eng::lowered(eng::trimmed(line.substr(0, colon)))] = eng::trimmed(line.substr(colon + 1));
}
}  // namespace Quarnel::Common
