/*
 * Answers requests that need no player: static data, lists of goods and servers, sample tanks, and
 * QR codes made and read. Lists come from Tables, and links are put into copies of them with the
 * address of the present call, so address has to be set first. Sample tanks are numbered by a
 * counter that is kept from call to call.
 */
#include "Api/StandIn/PublicData.h"
#include "Api/Client/ClientUtils.h"
#include "Api/StandIn/DescribeTank.h"
#include "Api/StandIn/Player.h"
#include "Api/StandIn/Tables/Tables.h"
#include "Engine/QrCode/QrCode.h"

namespace Quarnel::Api::StandIn {
ClientStaticData PublicData::ClientGetStaticData() {
  ClientStaticData data = Tables::staticData;
  data.MatchCommission = static_cast<float>(Tables::commission.toDouble());
  data.RankRatings = {{Tables::ranks.begin(), Tables::ranks.end()}};
  // The part in braces stays in the link as it is, for no formatting takes place here. The table
  // must hold a TxUrls map, even an empty one, as it is dereferenced.
  for (const UserCryptoWalletDto& wallet : Tables::wallets)
    data.TxUrls->emplace_back(*wallet.Network, "http://" + address + "/transactions/{txId}");
  return data;
}
PageDtoClientGameServerInfoDto PublicData::ClientGetGameServers(int) {
  std::vector<ClientGameServerInfoDto> servers = Tables::regions;
  // In the table PingUrl holds only the end of the path; the copy gets the full link.
  for (auto& server : servers)
    server.PingUrl = "http://" + address + "/ping/" + *server.PingUrl;
  // Without page and size PageOf gives the first 20 entries at most, while TotalSize counts them
  // all.
  return PageOf<PageDtoClientGameServerInfoDto>(servers, {}, {});
}
PageDtoBoosterItem PublicData::ClientGetBoosters() { return PageOf<PageDtoBoosterItem>(Tables::boosters, {}, {}); }
PageDtoTankStarProduct PublicData::ClientGetStars() { return PageOf<PageDtoTankStarProduct>(Tables::stars, {}, {}); }

// ---- for developers
TankDto PublicData::CommonGenerateTank(Optional<int> rarity, Text tags, Text country, Optional<int> addExp,
                                       List<TankPerkType> perks, Optional<bool>) {
  std::vector<std::string> designs;
  // A filter that isn't set lets every design pass, but free designs are left out in any case.
  for (const Tables::TankDesign& design : Tables::designs)
    if (!design.isFree && (!rarity || design.rarity == *rarity) && (!country || design.country == country) &&
        (!tags || design.tags == tags))
      designs.push_back(design.name);
  if (designs.empty())
    throw Refusal{404, "There is no such tank"};
  // The running number walks through the matches: with 3 of them, the numbers 1, 2, 3 and 4 take
  // the indices 1, 2, 0 and 1. It goes on across calls with other filters, so the Ids don't
  // repeat.
  const int number = ++_generated;
  TankDto tank = Describe({.Id = "generated-" + std::to_string(number),
                           .Design = designs[static_cast<std::size_t>(number) % designs.size()],
                           .Exp = std::max(0, addExp.value_or(0))},
                          {});
  if (perks && !perks->empty())
    tank.Perks = perks;
  return tank;
}
List<Optional<TankDto>> PublicData::CommonGenerateTanks(Optional<int> rarity, Text tags, Text country,
                                                        List<TankPerkType> perks, Optional<int> addExp,
                                                        Optional<int> count, Optional<bool> isAlpha) {
  // Built in place, the list is there but empty, so a count of 0 or less gives an empty list and
  // not a missing one.
  List<Optional<TankDto>> tanks(std::in_place);
  for (int left = std::clamp(count.value_or(1), 0, 100); left > 0; --left)
    tanks->push_back(CommonGenerateTank(rarity, tags, country, addExp, perks, isAlpha));
  return tanks;
}
Text PublicData::GetJsonByToken(int tokenId) {
  if (tokenId < 0 || static_cast<std::size_t>(tokenId) >= Tables::designs.size())
    throw Refusal{404, "There is no such token"};
  // The token's number is a place in Tables::designs, so reordering that table changes what the
  // tokens stand for.
  const TankDto tank = Describe({.Design = Tables::designs[static_cast<std::size_t>(tokenId)].name}, {});
  std::string text;
  eng::JsonWriter writer(text);
  writer.beginObject();
  writer.name("name").text(*tank.Name);
  writer.name("rarity").raw(std::to_string(tank.Rarity));
  writer.name("image").text(*tank.Image->Full);
  writer.endObject();
  return text;
}
List<Text> PublicData::GenerateQrcode(std::string payload) {
  // Has to come before the drawing, whose result is dereferenced at once.
  if (payload.empty() || payload.size() > 2000)
    throw Refusal{400, "A QR code needs a text, and takes up to 2000 bytes"};
  return {{ClientUtils::Base64Encode(eng::encodePicture(*eng::drawQrCode(payload)))}};
}
QRCodeRecognizeResponse PublicData::RecognizeQrcode(FileParameter file) {
  Text content;
  // Decoding runs through beside, and touches only the file and a local result. If the bytes are
  // no picture, content stays unset and Success becomes false.
  beside([&] {
    const auto picture = eng::decodePicture(file.Content);
    content = picture ? eng::readQrCode(*picture) : Text();
  });
  return {.Success = content.has_value(), .Content = content};
}
}  // namespace Quarnel::Api::StandIn
