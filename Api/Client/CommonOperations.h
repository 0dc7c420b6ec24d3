// Questions of a client in which nobody has signed in yet.
#include "Api/Client/OperationList.h"
// Every entry is OPEN, so these go out with Sends::NoToken even when an access token has been set.
// Empty parentheses with nothing behind them mean an operation without arguments. A name in
// braces, as in {token_id}.json, marks a place inside the path, while names after the question
// mark belong to the query. CommonGenerateTank and CommonGenerateTanks take `perks` and `addExp`
// in opposite order; in each the query, the parameters and the arguments agree, and a change has
// to keep all three in step.
OPEN(PageDtoBoosterItem, ClientGetBoosters, "GET /common/client/boosters", ())
OPEN(PageDtoClientGameServerInfoDto, ClientGetGameServers, "GET /common/client/game_servers?network_version",
     (int networkVersion), networkVersion)
OPEN(ClientVersionDto, ClientGetLatestVersion, "GET /common/client/latest_version", ())
OPEN(PageDtoTankStarProduct, ClientGetStars, "GET /common/client/stars", ())
OPEN(ClientStaticData, ClientGetStaticData, "GET /common/client/static_data", ())
OPEN(TankDto, CommonGenerateTank, "GET /dev/generate_tank?rarity&tags&country&addExp&perks&isAlpha",
     (Optional<int> rarity = {}, Text tags = {}, Text country = {}, Optional<int> addExp = {},
      List<TankPerkType> perks = {}, Optional<bool> isAlpha = {}),
     rarity, tags, country, addExp, perks, isAlpha)
OPEN(List<Optional<TankDto>>, CommonGenerateTanks,
     "GET /dev/generate_tanks?rarity&tags&country&perks&addExp&count&isAlpha",
     (Optional<int> rarity = {}, Text tags = {}, Text country = {}, List<TankPerkType> perks = {},
      Optional<int> addExp = {}, Optional<int> count = {}, Optional<bool> isAlpha = {}),
     rarity, tags, country, perks, addExp, count, isAlpha)
OPEN(List<Text>, GenerateQrcode, "GET /qrcode/generate?payload", (NeededText payload), payload)
OPEN(Text, GetJsonByToken, "GET /nft/tanks/{token_id}.json", (int tokenId), tokenId)
OPEN(QRCodeRecognizeResponse, RecognizeQrcode, "POST /qrcode/recognize", (Needed<FileParameter> file), file)
OPEN(Map<eng::JsonValue>, RootGet, "GET /", ())
