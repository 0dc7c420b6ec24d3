#pragma once
#include "Api/Client/FileParameter.h"
#include "Api/Records/SignIn.h"
#include "Api/Records/StaticData.h"
#include "Api/Records/Store.h"
#include "Api/Records/Tank.h"
#include "Api/StandIn/Password.h"

namespace Quarnel::Api::StandIn {
inline constexpr std::string_view codePath = "/sign-in-code";  // of the page that gives codes to sign in

// Answers that are the same for all players.
class PublicData {
 public:
  std::string address;  // "10.0.0.5:18080", at which the present call has come
  Beside beside = DoNow;
  ClientVersionDto version{.LatestVersion = "1.0.0"};

  ClientVersionDto ClientGetLatestVersion() { return version; }
  ClientStaticData ClientGetStaticData();
  PageDtoClientGameServerInfoDto ClientGetGameServers(int networkVersion);
  PageDtoBoosterItem ClientGetBoosters();
  PageDtoTankStarProduct ClientGetStars();
  Map<eng::JsonValue> RootGet() {
    return {{{"name", "stand-in"}, {"get_it_url", "http://" + address + std::string(codePath)}}};
  }

  // For developers: tanks that belong to nobody, and what stands behind a tank's token.
  TankDto CommonGenerateTank(Optional<int> rarity, Text tags, Text country, Optional<int> addExp,
                             List<TankPerkType> perks, Optional<bool> isAlpha);
  List<Optional<TankDto>> CommonGenerateTanks(Optional<int> rarity, Text tags, Text country, List<TankPerkType> perks,
                                              Optional<int> addExp, Optional<int> count, Optional<bool> isAlpha);
  Text GetJsonByToken(int tokenId);

  List<Text> GenerateQrcode(std::string payload);  // a PNG, in base 64
  QRCodeRecognizeResponse RecognizeQrcode(FileParameter file);

 private:
  int _generated = 0;
};
}  // namespace Quarnel::Api::StandIn
