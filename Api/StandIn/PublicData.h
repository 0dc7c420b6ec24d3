#pragma once
#include "Api/Records/StaticData.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// What is the same for all players.
class PublicData {
 public:
  explicit PublicData(Player& player) : player_(player) {}

  std::string pingAddress;  // answers whoever measures the way to a region
  void VersionAppears(std::string version);

  ClientVersionDto ClientGetLatestVersion() { return version_; }
  ClientStaticData ClientGetStaticData();
  PageDtoClientGameServerInfoDto ClientGetGameServers(int networkVersion);
  Map<eng::JsonValue> RootGet() { return {{{"name", "stand-in"}}}; }

 private:
  Player& player_;
  ClientVersionDto version_{.LatestVersion = "1.0.0"};
};
}  // namespace Quarnel::Api::StandIn
