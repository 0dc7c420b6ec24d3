// Alone in its file, because some build flags and system headers define DEBUG and ERROR as macros.
#pragma once
#include "Api/Records/Enumeration.h"

namespace Quarnel::Api {
ENUM_WORDS(LogLevel, "ALL,TRACE,DEBUG,INFO,WARN,ERROR,OFF,NOT_SPECIFIED", ALL, TRACE, DEBUG, INFO, WARN, ERROR, OFF,
           NOTSPECIFIED)
}  // namespace Quarnel::Api
