#include "Client/MatchModeSystem.h"
#include <set>

namespace Quarnel::Client {
Task<> MatchModeSystem::RefreshAsync() {
  const auto reply = co_await Backend().Game().MatchTypesListAsync();
  std::set<std::string> offered;
  eng::together([&] {
    for (const MatchTypeInfoDto& type : Present(reply->Values))
      if (type.MatchType) {
        offered.insert(*type.MatchType);
        MatchTypes.put(*type.MatchType, Share(type.Info));
      }
    MatchTypes.removeUnless([&](const std::string& type) { return offered.contains(type); });
  });
}
}  // namespace Quarnel::Client
