#include "GameServer/Hosting/GeneratedRoom.h"
#include <algorithm>
#include <set>
#include <stdexcept>
#include "Engine/Application/CommandLine.h"
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/FieldText.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Core/IMapInstanceService.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "GameServer/Rooms/TileMapManager.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Match.Shared/Siege.h"

namespace Quarnel::GameServer {
static constexpr int kMostPlayers = 6;

std::string GeneratedRoom::Help() const {
  return "  --map=Map_01         one of those in Resources/Maps\n"
         "  --mode=Deathmatch    or CaptureFlag, BaseCapture, on a map with bases and flags: Team_01 and others\n"
         "  --players=6          how many tanks, from 2 to 6; a bot more if teams would differ in size\n"
         "  --bots=yes           whether bots drive those that belong to nobody\n"
         "  --humans=player_0    passwords of the players who are no bots, such as ann_7kx2,ben_q4mz:\n"
         "                       whoever guesses one can take that player's place\n"
         "  --names=Ann,Ben      what others read of them; player_0 and on when left out\n"
         "  --teams=no           whether death matches are played in teams\n"
         "  --seconds=" +
         fmt::format("{:<11}the main period\n", roomTimings.value_or(RoomTimings()).mainGameTimer);
}
static int number(std::string_view option, const std::string& value, int least, int most) {
  const auto n = eng::numberIn<int>(value);
  if (!n || *n < least || *n > most)
    throw std::invalid_argument(fmt::format("--{} is a number from {} to {}", option, least, most));
  return *n;
}
static std::vector<std::string> somePlayers(std::string_view option, std::string_view value) {
  std::vector<std::string> all;
  while (!value.empty())
    if (std::string one(eng::nextItem(value)); one.empty() || std::ranges::find(all, one) != all.end())
      throw std::invalid_argument(fmt::format("--{} is a list such as ann,ben, in which nobody stands twice", option));
    else
      all.push_back(std::move(one));
  if (all.size() > kMostPlayers)
    throw std::invalid_argument(fmt::format("--{} has at most {} names", option, kMostPlayers));
  return all;
}
void GeneratedRoom::Set(std::string_view option, const std::string& value) {
  const auto isYes = [&] { return eng::CommandLineOption{std::string(option), value}.isYes(); };
  if (option == "map") {
    mapName = value;
  } else if (option == "mode") {
    const int mode = eng::indexIn(names(MatchModeType()), value);
    if (mode < 0)
      throw std::invalid_argument(std::string("--mode is one of ") + names(MatchModeType()));
    matchModeType = static_cast<MatchModeType>(mode);
  } else if (option == "players")
    playersCount = number(option, value, 2, kMostPlayers);
  else if (option == "bots")
    enableBots = isYes();
  else if (option == "humans")
    humans = somePlayers(option, value);
  else if (option == "names")
    nicknames = somePlayers(option, value);
  else if (option == "teams")
    teams = isYes();
  else if (option == "seconds") {
    roomTimings = roomTimings.value_or(RoomTimings());
    roomTimings->mainGameTimer = static_cast<float>(number(option, value, 1, 100'000));
  } else
    eng::CommandLineOption{std::string(option), value}.refuse();
}

GeneratedRoom GeneratedRoom::AgainstBots() {
  GeneratedRoom room;
  room.enableBots = true;
  room.tankCharacteristics.Armor = 200000;
  room.tankCharacteristics.Damage = 12000;
  room.baseCaptureSettings.baseHealth = Match::Siege::BaseHealth;
  room.baseCaptureSettings.teamRespawnCount = Match::Siege::TeamRespawnCount;
  return room;
}
std::vector<std::string> GeneratedRoom::UsualImages() {
  std::vector<std::string> all;
  for (const char* design : {"2220", "21111", "25301", "11532", "1251", "21047"})
    all.push_back(std::string("resources://images/tanks/generated/common/") + design + "/half.png");
  return all;
}
std::string GeneratedRoom::MapName() const {
  return !mapName.empty() ? mapName : matchModeType == MatchModeType::Deathmatch ? "Map_01" : "Team_01";
}
int GeneratedRoom::GetTeamId(int index) const {
  if (!teams)
    return 0;
  if (matchModeType == MatchModeType::BaseCapture)
    return index * std::clamp(baseCaptureSettings.teamsCount, 1, playersCount) / playersCount + 1;
  const int inEach = playersCount / 2;
  return inEach > 0 ? index / inEach + 1 : 1;
}
PlayerData GeneratedRoom::CreatePlayer(int index) const {
  PlayerData player;
  const bool isHuman = index < std::ssize(humans);
  const std::string made = fmt::format("player_{}", firstNumber + index);
  player.nickname = index < std::ssize(nicknames) ? nicknames[static_cast<std::size_t>(index)] : made;
  player.playerId = isHuman ? humans[static_cast<std::size_t>(index)] : made;
  while (!isHuman && std::ranges::find(humans, *player.playerId) != humans.end())
    *player.playerId += "_";  // somebody has this id already
  player.bot = enableBots && !isHuman;
  player.botConfig = botConfig;
  player.tank.emplace();
  if (!images.empty())
    player.tank->urlToImageTank = images[static_cast<std::size_t>(index) % images.size()];
  player.tank->tankCharacteristics = tankCharacteristics;
  player.tank->tankBuster = bullet;
  player.team = GetTeamId(index);
  return player;
}
static int teamsWithABase(const std::string& mapName) {
  const auto map = eng::the<IMapInstanceService>().CreateMap(mapName);
  std::set<int> teams;
  for (const std::int32_t id : map->Layer().Data)
    if (const MapTile* tile = map->TryGetTileById(id); tile && tile->TeamBase && tile->Pivot && tile->Team > 0)
      teams.insert(tile->Team);
  return static_cast<int>(teams.size());
}
void GeneratedRoom::CheckMap() const {
  auto maps = eng::the<IMapInstanceService>().GetAllMapNames();
  const std::string map = MapName();
  if (std::ranges::find(maps, map) == maps.end())
    throw std::invalid_argument(fmt::format("There is no map {}. These are: {}", map, fmt::join(maps, ", ")));
  const auto lacksBases = [](const std::string& name) { return teamsWithABase(name) < 2; };
  if (matchModeType == MatchModeType::Deathmatch || !lacksBases(map))
    return;
  std::erase_if(maps, lacksBases);
  throw std::invalid_argument(
      fmt::format("This --mode needs bases and flags, and {} has none. These have: {}", map, fmt::join(maps, ", ")));
}
RoomCreateData GeneratedRoom::Request() const {
  GeneratedRoom room = *this;
  room.mapName = TileMapManager::GetMapName(MapName());
  room.teams = teams || matchModeType != MatchModeType::Deathmatch;
  room.playersCount = std::max(playersCount, static_cast<int>(humans.size()));
  if (matchModeType == MatchModeType::BaseCapture) {
    int& count = room.baseCaptureSettings.teamsCount = std::max(2, teamsWithABase(room.mapName));
    if (room.playersCount % count != 0 && room.playersCount % 2 == 0)
      count = 2;  // of the same size
  }
  const int sides = room.matchModeType == MatchModeType::BaseCapture ? room.baseCaptureSettings.teamsCount : 2;
  if (room.teams && enableBots && room.playersCount % sides != 0)
    room.playersCount += sides - room.playersCount % sides;  // two would win against one every time
  RoomCreateData request;
  for (int i = 0; i < room.playersCount; ++i)
    request.players.push_back(room.CreatePlayer(i));
  request.MapName = room.mapName;
  request.MatchGuid = eng::Guid::fresh(eng::Context::current().random);
  request.RoomId = roomId;
  request.MaxPlayers = room.playersCount;
  if (!enableSurvivalMode)
    request.survivalTimings.emplace();
  request.RoomTimings = roomTimings;
  if (!defaultBonusTasksEnabled) {
    ManagedTask& instead = request.tasks.emplace_back();  // takes the place of the default one, and never starts
    instead.Name = "spawn_default_bonuses";
    instead.Enabled = false;
  }
  request.bonusBlacklist = bonusBlacklist;
  request.modeType = matchModeType;
  request.captureFlagSettings = captureFlagSettings;
  request.captureBaseSettings = room.baseCaptureSettings;
  request.noWaitFirstPlayer = true;
  return request;
}
eng::Task<> BeginWithAll(eng::Ref<NetworkRoom> room, std::vector<std::string> humans, float countdown) {
  const auto isMissing = [&](const std::string& id) {
    const RoomPlayer* player = room->Logic().GetRoomPlayer(id);
    return player && player->tank && !player->tank->TankStatus().playerConnected();
  };
  while (room && std::ranges::any_of(humans, isMissing))
    co_await eng::nextFrame();
  if (room)
    room->Logic().ShortenWait(countdown);
}
}  // namespace Quarnel::GameServer
