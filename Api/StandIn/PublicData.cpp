#include "Api/StandIn/PublicData.h"

namespace Quarnel::Api::StandIn {
void PublicData::VersionAppears(std::string version) {
  version_.LatestVersion = std::move(version);
  player_.Tell("version_updated");
}
ClientStaticData PublicData::ClientGetStaticData() {
  return {.BuyTankUrl = "https://example.org/tanks",
          .WalletEnabled = true,
          .RankRatings = {{RatingScalePair{.Rating = 0, .Scale = 1}, RatingScalePair{.Rating = 100, .Scale = 1.1f},
                           RatingScalePair{.Rating = 300, .Scale = 1.25f}}},
          .MatchCommission = 0.1f,
          .ShowTankPurchaseNotificationAfterBattles = 3,
          .TxUrls = {{{"bsc", "https://example.org/bsc/{txId}"}, {"ethereum", "https://example.org/ethereum/{txId}"}}}};
}
PageDtoClientGameServerInfoDto PublicData::ClientGetGameServers(int) {
  const std::vector<ClientGameServerInfoDto> servers{
      {.Region = "eu", .PingUrl = pingAddress, .Priority = 1, .Load = 20},
      {.Region = "us", .PingUrl = pingAddress, .Priority = 2, .Load = 60}};
  return PageOf<PageDtoClientGameServerInfoDto>(servers, {}, {});
}
}  // namespace Quarnel::Api::StandIn
