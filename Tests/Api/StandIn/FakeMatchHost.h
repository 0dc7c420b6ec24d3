#pragma once
#include "Api/StandIn/MatchHost.h"

namespace Quarnel::Api::StandIn {
// Plays no match: the test tells the world how it went.
class FakeMatchHost final : public MatchHost {
 public:
  std::vector<MatchOrder> orders;
  std::vector<std::string> left;
  void Open(MatchOrder order) override { orders.push_back(std::move(order)); }
  void Leave(std::string, std::string id, std::string) override { left.push_back(id); }
};
}  // namespace Quarnel::Api::StandIn
