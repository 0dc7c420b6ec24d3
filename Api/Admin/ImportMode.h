#pragma once
#include "Api/Records/Enumeration.h"

namespace Quarnel::Api {
ENUM(ImportMode, Put, Replace)
}  // namespace Quarnel::Api
