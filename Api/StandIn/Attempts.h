#pragma once
#include <map>
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// Strangers have few tries a minute at each address to guess a code or a password, or to make an account.
class Attempts {
 public:
  void Begin(const std::string& from, Instant now) {
    if (now >= _since + std::chrono::minutes(1)) {
      _counts.clear();
      _since = now;
    }
    if (_counts[from] >= most)
      throw Refusal{429, "too_many_attempts:try again in a minute"};
    ++_counts[from];
  }
  void Forget(const std::string& from) {  // it was nobody's guess
    if (const auto count = _counts.find(from); count != _counts.end() && count->second > 0)
      --count->second;
  }

 private:
  static constexpr int most = 10;
  std::map<std::string, int> _counts;  // since then
  Instant _since{};
};
}  // namespace Quarnel::Api::StandIn
