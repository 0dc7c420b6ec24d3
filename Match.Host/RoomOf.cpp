/*
 * Translates a match order of the backend into the data that a room is created from, and a
 * player's state back into the backend's result. RoomOf() fills in the map, the ids and the
 * timings, converts the seats with PlayerOf(), and leaves the mode, bonuses, tasks and team
 * settings to AddRules(). Absent optional values fall back to defaults, but an unknown bonus name
 * throws, and the whole order fails with it.
 */
#include "Match.Host/RoomOf.h"
#include "Api/Records/Present.h"
#include "Engine/Base/Context.h"
#include "Engine/Data/SnakeCase.h"
#include "GameServer.Tasks/ManagedTaskJsonConverter.h"

namespace Quarnel::MatchHosting {
using namespace GameServer;
using Api::StandIn::MatchOrder;

// Modes without a case of their own are played as a deathmatch.
static MatchModeType ModeOf(Api::GSMatchMode mode) {
  switch (mode) {
    case Api::GSMatchMode::CaptureFlag: return MatchModeType::CaptureFlag;
    case Api::GSMatchMode::CaptureBase: return MatchModeType::BaseCapture;
    default: return MatchModeType::Deathmatch;
  }
}
static GameBulletType BulletOf(const Api::Optional<Api::BoosterType>& booster) {
  switch (booster.value_or(Api::BoosterType::None)) {
    case Api::BoosterType::ImproveDamage: return GameBulletType::ImproveDamage;
    case Api::BoosterType::Microstun: return GameBulletType::Microstun;
    case Api::BoosterType::Slowdown: return GameBulletType::Slowdown;
    case Api::BoosterType::TransparentBullets: return GameBulletType::TransparentBullets;
    default: return GameBulletType::None;
  }
}
// The tank takes a single perk, so the first of these four in the list wins: DoubleShot before
// Dodger gives DoubleShot.
static SuperBonusPerk PerkOf(const Api::List<Api::TankPerkType>& perks) {  // the others work in the stats
  for (const Api::TankPerkType perk : perks.value_or(std::vector<Api::TankPerkType>()))
    switch (perk) {
      case Api::TankPerkType::SuperCrit: return SuperBonusPerk::SuperCrit;
      case Api::TankPerkType::DoubleShot: return SuperBonusPerk::DoubleShot;
      case Api::TankPerkType::Immortality: return SuperBonusPerk::Immortality;
      case Api::TankPerkType::Dodger: return SuperBonusPerk::Dodger;
      default: break;
    }
  return SuperBonusPerk::None;
}
static PlayerData PlayerOf(const MatchOrder::Seat& seat) {
  const Api::TankStats stats = seat.tank.Stats.value_or(Api::TankStats());
  // An empty player id marks a bot. It gets one made from its user id, so "7" becomes "bot 7".
  const bool isBot = seat.playerId.empty();
  return {.nickname = seat.nickname,
          .userId = seat.userId,
          .playerId = isBot ? "bot " + seat.userId : seat.playerId,
          .tank = TankInfo{.tankBuster = BulletOf(seat.tank.Booster),
                           .superBonusPerk = PerkOf(seat.tank.Perks),
                           .urlToImageTank = seat.tank.Image ? seat.tank.Image->Small : Api::Text(),
                           .tankCharacteristics = TankCharacteristics{.Speed = stats.Speed,
                                                                      .Armor = stats.Armor,
                                                                      .Ricochet = stats.Ricochet,
                                                                      .ShootSpeed = stats.ShootSpeed,
                                                                      .Damage = stats.Damage,
                                                                      .Luck = stats.Luck,
                                                                      .TimeBonus = stats.TimeBonus},
                           .rank = seat.tank.Rank},
          .bot = isBot,
          .botConfig = {},
          .team = seat.team};
}

static MapBonusType BonusNamed(const std::string& word) {
  // The position among the names is used as the enum's value: the third name gives 2. That holds
  // only while the values count up from 0 without gaps, in the order of the names. Names are
  // compared in snake case, so `FooBar` would be found by "foo_bar".
  const auto kinds = eng::split(names(MapBonusType()), ' ');
  const auto found = std::ranges::find(kinds, word, [](std::string_view name) { return eng::snakeCase(name); });
  return found != kinds.end() ? MapBonusType(found - kinds.begin())
                              : throw std::invalid_argument("There is no bonus " + word);
}
static ManagedTask TaskOf(const Api::ManagedTaskDto& row) {
  // The converter reads tasks from a JSON list, so the row is written out as JSON, wrapped in a
  // list of one and read back.
  const eng::JsonValue list(eng::JsonArray{eng::JsonValue::parse(ToJson(row, Api::JsonMode::Transport))});
  ManagedTask task = ManagedTaskJsonConverter().ReadTasks(eng::JsonView(list)).at(0);
  task.Enabled = row.Enabled;
  return task;
}
// The match type leaves open what the room has figures of its own for.
static void AddRules(RoomCreateData& room, const Api::MatchModeConfig& mode) {
  // An absent figure leaves the room's own value in place; a present one is converted to the type
  // of the room's field.
  const auto set = [](auto& figure, const auto& wanted) {
    if (wanted)
      figure = static_cast<std::remove_reference_t<decltype(figure)>>(*wanted);
  };
  room.modeType = ModeOf(mode.MatchMode);
  for (const auto& bonus : mode.BonusBlacklist.value_or(std::vector<Api::Text>()))
    room.bonusBlacklist.push_back(BonusNamed(bonus.value_or("")));
  for (const Api::ManagedTaskDto& task : Api::Present(mode.Tasks))
    room.tasks.push_back(TaskOf(task));
  // The flag and base settings are created whatever the mode, so they are there even in a
  // deathmatch.
  const auto flags = mode.CaptureFlagSettings.value_or(Api::GSCaptureFlagSettings());
  set(room.captureFlagSettings.emplace().additionTime, flags.AdditionTime);
  set(room.captureFlagSettings->flagsForWin, flags.FlagsForWin);
  const auto bases = mode.CaptureBaseSettings.value_or(Api::GSCaptureBaseSettings());
  set(room.captureBaseSettings.emplace().additionTime, bases.AdditionTime);
  set(room.captureBaseSettings->baseHealth, bases.BaseHealth);
  set(room.captureBaseSettings->teamRespawnCount, bases.TeamRespawnCount);
  room.captureBaseSettings->teamsCount = mode.TeamsCount;
}

RoomCreateData RoomOf(const MatchOrder& order) {
  RoomCreateData room;
  room.MaxPlayers = order.mode.GroupSize;
  room.MapName = order.map;
  // Draws on the current context's random numbers, so an engine's scope must be open, as it is in
  // OrderedMatches::Step().
  room.MatchGuid = eng::Guid::fresh(eng::Context::current().random);
  // The same id is the key in OrderedMatches, by which the room's events find their match.
  room.RoomId = order.id;
  for (const MatchOrder::Seat& seat : order.seats)
    room.players.push_back(PlayerOf(seat));
  room.RoomTimings = RoomTimings{.delayWaitOtherUsers = static_cast<float>(order.waitSeconds)};
  AddRules(room, order.mode);
  return room;
}
Api::MatchPlayerResult ResultOf(const PlayerState& player) {
  // Designated initializers must keep the order in which the record declares its fields.
  return {.Destroyed = player.destroyed,
          .ForceQuit = player.forceQuit,
          .Position = player.position,
          .DamageProduced = player.damageProduced,
          .Kills = player.kills,
          .Deaths = player.deaths,
          .KillingSupport = player.killingSupport,
          .CollectedBonuses = player.collectedBonuses,
          .DamageReceived = player.damageReceived,
          .DoubleExp = player.doubleExp};
}
}  // namespace Quarnel::MatchHosting
