// How the player gets into the next match: the menu writes it, the match scene reads it. There is one,
// `eng::the<ClientConnectInfo>()`.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace Quarnel::Match {
class ClientConnectInfo {
 public:
  std::vector<std::string> Connections;  // tried in this order
  std::optional<std::string> PlayerId;
  bool WithoutSearch = false;  // the backend knows nothing of this match
};
}  // namespace Quarnel::Match
