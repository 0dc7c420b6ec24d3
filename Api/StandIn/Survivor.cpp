#include "Api/StandIn/Survivor.h"
#include <fmt/format.h>
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
void Survivor::operator()(const char* what, const std::function<void()>& act) {
  constexpr std::size_t most = 100;  // failures that differ, as by a number in their words
  try {
    act();
  } catch (...) {
    const std::string line = fmt::format("{} fails: {}", what, eng::textOf(std::current_exception()));
    if (_told.size() < most && _told.insert(line).second)
      eng::logError("{}", line);
  }
}
}  // namespace Quarnel::Api::StandIn
