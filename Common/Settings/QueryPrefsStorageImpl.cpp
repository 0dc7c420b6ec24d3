/*
 * Takes settings from the address that started the program and from links opened while it runs.
 */
#include "Common/Settings/QueryPrefsStorageImpl.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Common {
QueryPrefsStorageImpl::QueryPrefsStorageImpl() {
  auto& application = eng::the<eng::ApplicationServices>();
  Parse(application.startAddress);
  // The handler keeps `this`, so the object must not move or go while it is connected.
  _links.on(application.linkOpened, [this](const std::string& url) { Parse(url); });
}
bool QueryPrefsStorageImpl::IsAllowed(std::string_view key) {
  // These are beginnings, not whole keys: "auth." also rules out "auth.token".
  for (const std::string_view start : {"auth.", "server_api_url", "debug.quick_connect", "get_it_url"})
    if (key.starts_with(start))
      return false;
  return true;
}
}  // namespace Quarnel::Common
