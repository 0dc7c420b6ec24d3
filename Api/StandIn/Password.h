#pragma once
#include <string>

namespace Quarnel::Api::StandIn {
std::string NewSecret();                          // 128 random bits
std::string Hashed(const std::string& password);  // salted, to be stored
bool IsPassword(const std::string& password, const std::string& hashed);
}  // namespace Quarnel::Api::StandIn
