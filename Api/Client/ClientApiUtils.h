#pragma once
#include "Api/Records/Enumerations.h"

namespace Quarnel::Api::ClientApiUtils {
ClientType GetClientType();  // the platform on which this program runs
std::string GetClientTypeString();
std::string ClientTypeToString(ClientType clientType);  // as the event stream wants it: "desktop_windows"
}  // namespace Quarnel::Api::ClientApiUtils
