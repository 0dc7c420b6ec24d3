#pragma once
#include <string>
#include <string_view>

namespace Quarnel::Api {
// The backend's form of a name: `PingAvr` is "ping_avr". Underscores at both ends, which only C++ needs, fall away.
std::string WireName(std::string_view name);
}  // namespace Quarnel::Api
