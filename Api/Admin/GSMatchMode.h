#pragma once
#include "Api/Records/Enumeration.h"

namespace Quarnel::Api {
ENUM(GSMatchMode, Deathmatch, CaptureFlag, CaptureBase)
}  // namespace Quarnel::Api
