#pragma once
#include <functional>
#include <string>

namespace Quarnel::Api::StandIn {
std::string NewSecret();                          // 128 random bits
std::string Hashed(const std::string& password);  // salted, to be stored
bool IsPassword(const std::string& password, const std::string& hashed);

// Does work that takes a while, as comparing a password does on purpose. Others may go on meanwhile, and have changed
// what the caller has seen before.
using Beside = std::function<void(const std::function<void()>& work)>;
inline void DoNow(const std::function<void()>& work) { work(); }
}  // namespace Quarnel::Api::StandIn
