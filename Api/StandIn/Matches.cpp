#include "Api/StandIn/Matches.h"
#include "Api/Records/UserEventData.h"

namespace Quarnel::Api::StandIn {
static MatchTypeInfoDto TypeNamed(const char* type, const char* name, int teams, std::vector<Decimal> bids) {
  return {.MatchType = type,
          .Info = MatchInfoDto{.Enabled = true,
                               .GroupSize = 6,
                               .TeamsCount = teams,
                               .RequireRealTank = true,
                               .RequireFuel = !bids.empty(),
                               .FuelCost = bids.empty() ? 0 : 1,
                               .RequireDurability = true,
                               .Bids = bids,
                               .RequireBid = !bids.empty(),
                               .ClientDescription = MatchModeClientDescription{.DisplayName = name, .Visible = true},
                               .FreeTankSupport = bids.empty()}};
}
Matches::Matches(Player& player, Garage& garage, MatchPlace place)
    : player_(player),
      garage_(garage),
      place_(std::move(place)),
      types_{.Values = {{TypeNamed("fast_match", "Fast match", 1, {}),
                         TypeNamed("death_match", "Death match", 1, {5, 10, 50}),
                         TypeNamed("capture_the_flag", "Capture the flag", 2, {5, 10, 50}),
                         TypeNamed("base_capture", "Base capture", 2, {5, 10, 50})}}} {}
const MatchInfoDto& Matches::TypeOf(const Text& name) const {
  for (const auto& type : *types_.Values)
    if (type->MatchType == name)
      return *type->Info;
  throw Refusal{400, "match_type_not_supported:" + name.value_or("none")};
}

void Matches::Change(MatchSearchState to) {
  search_.State = to;
  UserEventDataMatchmaking event{.RequestId = search_.RequestId, .State = to, .Result = search_.Result};
  if (search_.Game) {
    event.Game = GameConnectionInfo{.Urls = search_.Game->Connections, .NetworkVersion = search_.Game->NetworkVersion};
    event.PlayerId = search_.Game->PlayerId;
  }
  player_.Tell(event);
}
MatchmakingStateDto Matches::MatchmakingSearch(SearchMatchRequestDto request) {
  if (State() == MatchSearchState::Search || State() == MatchSearchState::PrepareGame)
    throw Refusal{400, "match_another_search_in_progress:cancel it first"};
  if (State() == MatchSearchState::Game)
    throw Refusal{400, "match_in_game:leave it first"};
  const MatchInfoDto& type = TypeOf(request.Type);
  TankDto& tank = garage_.Tank(request.TankId.value_or(""));
  if (type.RequireDurability && tank.Durability == 0)
    throw Refusal{400, "not_have_durability:the tank must be repaired"};
  if (tank.Fuel < type.FuelCost)
    throw Refusal{400, "not_have_energy:the tank has no fuel"};
  if (type.RequireBid ? !std::ranges::count(*type.Bids, request.Bid) : request.Bid != 0)
    throw Refusal{400, "nobody plays for " + request.Bid.text()};
  player_.ChangeGold(-request.Bid);
  bid_ = request.Bid;
  since_ = eng::now();
  search_ = {.RequestId = "request-" + std::to_string(++lastRequest_),
             .Search = SearchMatchTaskDto{.TankId = request.TankId,
                                          .Type = request.Type,
                                          .StartedAt = DateTime::utc(since_),
                                          .NetworkVersion = request.NetworkVersion,
                                          .DurationSeconds = 0,
                                          .RoomSize = type.GroupSize}};
  Change(MatchSearchState::Search);
  return search_;
}
MatchmakingStateDto Matches::MatchmakingInfo() {
  if (search_.Search)
    search_.Search->DurationSeconds =
        static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(eng::now() - since_).count());
  return search_;
}
void Matches::MatchmakingCancel() {
  if (State() != MatchSearchState::Search)
    return;
  player_.ChangeGold(bid_);
  search_ = {};
  Change(MatchSearchState::Cancelled);
}

void Matches::GoOn() {
  if (State() == MatchSearchState::Search) {
    Change(MatchSearchState::PrepareGame);
  } else if (State() == MatchSearchState::PrepareGame) {
    search_.Game = GameAddress{.Connections = {{place_.connections.begin(), place_.connections.end()}},
                               .PlayerId = place_.playerId,
                               .NetworkVersion = search_.Search->NetworkVersion};
    Change(MatchSearchState::Game);
  } else if (State() == MatchSearchState::Game) {
    Finish(false);
  }
}
void Matches::GameForceExit() {
  if (State() == MatchSearchState::Game)
    Finish(true);
}
void Matches::Finish(bool left) {
  TankDto& tank = garage_.Tank(*search_.Search->TankId);
  search_.Game.reset();
  search_.Result =
      left ? MatchPlayerResult{.DurabilityLoss = 10, .Rating = -5, .ForceQuit = true, .Position = 6, .Fuel = 1}
           : MatchPlayerResult{.Exp = 100,
                               .DurabilityLoss = 10,
                               .Rating = 8,
                               .Position = 1,
                               .DamageProduced = 640,
                               .Kills = 3,
                               .Deaths = 1,
                               .CollectedBonuses = 4,
                               .Gold = bid_ * 3 + 20,
                               .Fuel = 1};
  tank.Durability = std::max(0, tank.Durability - search_.Result->DurabilityLoss);
  tank.RepairCostGold += 5;
  tank.Fuel = std::max(0, tank.Fuel - TypeOf(search_.Search->Type).FuelCost);
  tank.Exp += search_.Result->Exp;
  player_.account.Rating = std::max(0, player_.account.Rating + search_.Result->Rating);
  player_.Tell(UserEventDataUser{.Rating = player_.account.Rating});
  player_.ChangeGold(search_.Result->Gold);
  garage_.TellChange(tank);
  Change(MatchSearchState::Completed);
}
void Matches::GameMarkResultConsumed(std::string requestId) {
  if (State() != MatchSearchState::Completed || search_.RequestId != requestId)
    return;
  search_ = {};
  Change(MatchSearchState::None);
}

MatchmakingLobbyDetailsDto Matches::GetMatchmakingLobbyDetails(Text type, Optional<int> nVersion, Text,
                                                               Optional<Decimal> bid) {
  MatchmakingLobbyDetailsDto details{.Items = {{}}};
  for (const auto& offered : *types_.Values)
    for (const Decimal& stake : *offered->Info->Bids)
      if ((!type || offered->MatchType == type) && (!bid || *bid == stake))
        details.Items->push_back(MatchmakingDetailItemDto{.MatchType = offered->MatchType,
                                                          .Bid = stake,
                                                          .NetworkVersion = nVersion.value_or(0),
                                                          .ActiveRooms = 1,
                                                          .PlayersInGame = 6,
                                                          .PlayersInSearch = stake > 10 ? 0 : 2});
  return details;
}
UserLeaderboardDto Matches::UserLeaderboardGet(Optional<int>, Optional<int>) {
  const UserLeaderboardRowDto me{.Position = 2,
                                 .UserNickname = player_.account.Nickname,
                                 .UserUniqueId = player_.account.UniqueId,
                                 .Rating = player_.account.Rating};
  return {.Pinned = me,
          .Rows = {{UserLeaderboardRowDto{.Position = 1, .UserNickname = "Anna", .UserUniqueId = "anna", .Rating = 900},
                    me, UserLeaderboardRowDto{.Position = 3, .UserNickname = "Boris", .UserUniqueId = "boris"}}},
          .Total = 3};
}
UserStatsSliceDto Matches::UserKillStatsGet(Optional<int>, Optional<int>) {
  const UserStatRowDto me{.Position = 2, .Nickname = player_.account.Nickname, .Value = 21};
  return {.Rows = {{UserStatRowDto{.Position = 1, .Nickname = "Anna", .Value = 48}, me,
                    UserStatRowDto{.Position = 3, .Nickname = "Boris", .Value = 7}}},
          .Me = me,
          .Total = 3};
}
}  // namespace Quarnel::Api::StandIn
