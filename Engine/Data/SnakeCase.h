#pragma once
#include <string>
#include <string_view>

namespace eng {
// The form that most names have in JSON: `PingAvr` is "ping_avr". Underscores at both ends, which only C++ needs, fall
// away.
std::string snakeCase(std::string_view name);
}  // namespace eng
