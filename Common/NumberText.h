// Numbers as people and configuration files write them, the same in every locale. Nothing for other texts and for
// numbers that do not fit.
#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

namespace Quarnel::Common {
std::optional<std::int32_t> ParseInt(std::string_view text);  // blanks around it, a sign before it, digits
// Besides: a sign after it, parentheses for a negative number, commas between the digits before the point, an exponent,
// the sign "¤" for any currency.
std::optional<float> ParseFloat(std::string_view text);
}  // namespace Quarnel::Common
