// Runs what may fail, and goes on. A failure costs nothing but its own effect, and is logged once, however often it
// comes again: rules are followed many times a second.
#pragma once
#include <functional>
#include <set>
#include <string>

namespace Quarnel::Api::StandIn {
class Survivor {
 public:
  void operator()(const char* what, const std::function<void()>& act);

 private:
  std::set<std::string> _told;
};
}  // namespace Quarnel::Api::StandIn
