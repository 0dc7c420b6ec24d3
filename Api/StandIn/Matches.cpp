#include "Api/StandIn/Matches.h"
#include "Api/StandIn/Password.h"
#include "Api/StandIn/Rewards.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
static const MatchModeConfig& ModeNamed(const Text& name) {
  for (const auto& [key, mode] : Tables::matchTypes)
    if (key == name && !mode._Client->Group)
      return mode;
  throw Refusal{400, "match_type_not_supported:" + name.value_or("none")};
}
Matches::Matches(Player& player, Garage& garage, MatchHost* host) : player_(player), garage_(garage), host_(host) {
  ReturnStake();  // of a match that the program's end has cut off
}
MatchTypesDto Matches::MatchTypesList() {
  MatchTypesDto types{.Values = {{}}};
  for (const auto& [key, mode] : Tables::matchTypes)
    types.Values->push_back(MatchTypeInfoDto{.MatchType = key,
                                             .Info = MatchInfoDto{.Enabled = mode.Enabled,
                                                                  .GroupSize = mode.GroupSize,
                                                                  .TeamsCount = mode.TeamsCount,
                                                                  .RequireRealTank = mode.RequireRealTank,
                                                                  .RequireFuel = mode.RequireFuel,
                                                                  .FuelCost = mode.FuelCost,
                                                                  .RequireDurability = mode.RequireDurability,
                                                                  .Bids = mode.Bids,
                                                                  .RequireBid = mode.RequireBid,
                                                                  .ClientDescription = mode._Client,
                                                                  .FreeTankSupport = mode.FreeTankSupport}});
  return types;
}

// ---- the search
void Matches::CheckSearch(const SearchMatchRequestDto& request) {
  if (State() == MatchSearchState::Search || State() == MatchSearchState::PrepareGame)
    throw Refusal{400, "match_another_search_in_progress:cancel it first"};
  if (State() == MatchSearchState::Game)
    throw Refusal{400, "match_in_game:leave it first"};
  const MatchModeConfig& mode = ModeNamed(request.Type);
  const TankDto tank = garage_.GetMeTankByUniqueId(request.TankId.value_or(""));
  if (mode.RequireRealTank && tank.IsFree)
    throw Refusal{400, "The free tank can't play for gold"};
  if (mode.RequireDurability && tank.Durability == 0)
    throw Refusal{400, "not_have_durability:the tank must be repaired"};
  if (tank.Fuel < mode.FuelCost)
    throw Refusal{400, "not_have_energy:the tank has no fuel"};
  if (!std::ranges::count(*mode.Bids, request.Bid))
    throw Refusal{400, "Nobody plays for " + request.Bid.text()};
  if (player_.account.User.Gold < request.Bid)
    throw Refusal{400, "no_enough_money:the stake is " + request.Bid.text()};
}
bool Matches::IsBusy() const { return State() != MatchSearchState::None && State() != MatchSearchState::Cancelled; }
bool Matches::IsForPlayer(const std::string& type) const {
  return ModeNamed(type).FreeTankSupport || std::ranges::any_of(player_.account.Tanks, [&](const OwnedTank& tank) {
           return !garage_.Describe(tank).IsFree;
         });
}
MatchmakingStateDto Matches::MatchmakingSearch(SearchMatchRequestDto request) {
  Search(std::move(request), {});
  return MatchmakingInfo();
}
std::string Matches::NextMap(const std::string& type, const std::vector<Text>& maps) {
  auto& counts = player_.account.Searches;
  auto count = std::ranges::find(counts, type, &Counts::value_type::first);
  if (count == counts.end())
    count = counts.insert(counts.end(), {type, 0});
  const auto next = [&] { return *maps[static_cast<std::size_t>(count->second++) % maps.size()]; };
  std::string map = next();
  if (map == player_.account.LastMap)  // in a match of another type
    map = next();
  return player_.account.LastMap = map;
}
void Matches::Search(SearchMatchRequestDto request, const std::vector<UserProfileDto>& group) {
  CheckSearch(request);
  const MatchModeConfig& mode = ModeNamed(request.Type);
  order_ = {.account = player_.Id(),
            .id = NewSecret(),
            .map = NextMap(*request.Type, *mode.Maps),
            .mode = mode,
            .waitSeconds = Tables::waitForPlayers};
  TakeSeats(garage_.GetMeTankByUniqueId(*request.TankId), group);
  player_.ChangeGold(-request.Bid, "game");
  player_.account.Stake = request.Bid;
  since_ = player_.now;
  search_ = {.RequestId = order_.id,
             .State = MatchSearchState::Search,
             .Search = SearchMatchTaskDto{.TankId = request.TankId,
                                          .Type = request.Type,
                                          .StartedAt = DateTime::utc(since_),
                                          .NetworkVersion = request.NetworkVersion,
                                          .RoomSize = mode.GroupSize,
                                          .GroupPreview = GroupPreviewDto{.Players = {{}}}}};
  Advance();
}
// The player and the group come first, all others fill the smallest team. Their tanks are as strong as the player's.
void Matches::TakeSeats(const TankDto& tank, const std::vector<UserProfileDto>& group) {
  std::vector<int> sizes(static_cast<std::size_t>(std::max(order_.mode.TeamsCount, 1)));
  const auto sit = [&](std::size_t team, MatchOrder::Seat seat) {
    ++sizes[team];
    seat.team = sizes.size() > 1 ? static_cast<int>(team) + 1 : 0;
    order_.seats.push_back(std::move(seat));
  };
  const auto sitOther = [&](std::size_t team, const std::string& id, const std::string& nickname,
                            const std::string& design) {
    TankDto other = garage_.Describe({.Id = id, .Design = design, .Rating = tank.Rating});
    other.Stats = tank.Stats;
    sit(team, {.userId = id, .nickname = nickname, .tank = std::move(other)});
  };
  sit(0, {.playerId = NewSecret(),
          .userId = player_.Id(),
          .nickname = player_.account.User.Nickname.value_or(""),
          .tank = tank});
  const auto& people = Tables::people;
  for (const UserProfileDto& member : group) {
    const auto row = std::ranges::find(people, *member.UniqueId, &Tables::Person::id);
    sitOther(0, *member.UniqueId, *member.Nickname, row != people.end() ? row->tank : Tables::designs.front().name);
  }
  together_ = order_.seats.size();
  std::size_t next = 0;
  for (const auto& [type, count] : player_.account.Searches)
    next += static_cast<std::size_t>(count) * 5;
  while (order_.seats.size() < static_cast<std::size_t>(order_.mode.GroupSize)) {
    const Tables::Person& person = people[next++ % people.size()];
    if (person.presence != Tables::Presence::Offline &&
        !std::ranges::count(order_.seats, person.id, &MatchOrder::Seat::userId))
      sitOther(static_cast<std::size_t>(std::ranges::min_element(sizes) - sizes.begin()), person.id, person.nickname,
               person.tank);
  }
}
void Matches::Advance() {
  if (State() != MatchSearchState::Search)
    return;
  const auto waited = player_.now - since_;
  if (player_.account.Stake == Tables::stakeOfNobody && waited >= Tables::nobodyIsFoundIn)
    return End({.RequestId = order_.id, .State = MatchSearchState::Cancelled, .CancelCause = "nobody_found"});
  std::size_t found = together_;
  if (player_.account.Stake != Tables::stakeOfNobody)
    found = std::min(found + static_cast<std::size_t>(waited / eng::Ticks(Tables::oneIsFoundIn)), order_.seats.size());
  auto& shown = *search_.Search->GroupPreview->Players;
  while (shown.size() < found) {
    const MatchOrder::Seat& seat = order_.seats[shown.size()];
    shown.push_back(GroupPreviewPlayerDto{.Nickname = seat.nickname, .ImageUrl = seat.tank.Image->Small});
  }
  if (found < order_.seats.size())
    return;
  search_.State = MatchSearchState::PrepareGame;
  if (host_)
    host_->Open(order_);
  else
    MatchFailed(order_.id, "no_match_server");
}
MatchmakingStateDto Matches::MatchmakingInfo() {
  MatchmakingStateDto state = search_;
  if (state.Search)
    state.Search->DurationSeconds =
        static_cast<int>(std::chrono::floor<std::chrono::seconds>(player_.now - since_).count());
  return state;
}
void Matches::End(MatchmakingStateDto with) {
  ReturnStake();
  search_ = std::move(with);
}
void Matches::ReturnStake() { player_.ChangeGold(std::exchange(player_.account.Stake, 0), "game"); }
void Matches::MatchmakingCancel() {
  if (State() == MatchSearchState::PrepareGame)
    host_->Leave(order_.account, order_.id, order_.seats[0].playerId);
  if (State() == MatchSearchState::Search || State() == MatchSearchState::PrepareGame)
    End({.RequestId = order_.id, .State = MatchSearchState::Cancelled});
}

// ---- the match
bool Matches::IsAbout(const std::string& id) const {
  return search_.RequestId == id && (State() == MatchSearchState::PrepareGame || State() == MatchSearchState::Game);
}
void Matches::MatchOpened(const std::string& id, std::vector<std::string> connections) {
  if (!IsAbout(id))
    return;
  for (std::string& each : connections)
    if (const auto star = each.find('*'); star != each.npos)
      each.replace(star, 1, player_.address.substr(0, player_.address.rfind(':')));
  search_.State = MatchSearchState::Game;
  search_.Game = GameAddress{.Connections = {{connections.begin(), connections.end()}},
                             .PlayerId = order_.seats[0].playerId,
                             .NetworkVersion = search_.Search->NetworkVersion};
}
void Matches::MatchFailed(const std::string& id, const std::string& why) {
  if (IsAbout(id))
    End({.RequestId = id, .State = MatchSearchState::Cancelled, .CancelCause = why});
}
void Matches::GameForceExit() {
  if (State() == MatchSearchState::Game)
    host_->Leave(order_.account, order_.id, order_.seats[0].playerId);
}
void Matches::MatchEnded(const std::string& id, MatchPlayerResult figures) {
  if (!IsAbout(id))
    return;
  OwnedTank& tank = garage_.Owned(*search_.Search->TankId);
  const TankDto before = garage_.Describe(tank);
  MatchPlayerResult result =
      RewardFor(std::move(figures), order_.mode, std::exchange(player_.account.Stake, 0), before);
  Apply(result, order_.mode, tank, player_.account.User);
  result.RepairCost = garage_.Describe(tank).RepairCostGold - before.RepairCostGold;
  player_.ChangeGold(result.Gold, "game");
  search_.Result = std::move(result);
  search_.State = MatchSearchState::Completed;
  search_.Game.reset();
}
void Matches::GameMarkResultConsumed(std::string requestId) {
  if (State() == MatchSearchState::Completed && search_.RequestId == requestId)
    search_ = {.State = MatchSearchState::None};
}

// ---- who else plays
MatchmakingLobbyDetailsDto Matches::GetMatchmakingLobbyDetails(Text type, Optional<int> nVersion, Text,
                                                               Optional<Decimal> bid) {
  MatchmakingLobbyDetailsDto details{.Items = {{}}};
  const auto moment = player_.now.time_since_epoch() / eng::Ticks(std::chrono::seconds(5));
  for (const auto& [key, mode] : Tables::matchTypes) {
    const std::vector<Decimal> stakes = mode.Bids.value_or(std::vector<Decimal>());
    for (std::size_t i = 0; i < stakes.size(); ++i)
      if ((!type || key == type) && (!bid || *bid == stakes[i])) {
        const int usual = Tables::searching[i % Tables::searching.size()];
        const int here = usual ? usual + static_cast<int>(moment + static_cast<int>(i)) % 3 : 0;
        details.Items->push_back(MatchmakingDetailItemDto{.MatchType = key,
                                                          .Bid = stakes[i],
                                                          .NetworkVersion = nVersion.value_or(0),
                                                          .ActiveRooms = usual,
                                                          .PlayersInGame = usual * mode.GroupSize,
                                                          .PlayersInSearch = here});
      }
  }
  return details;
}
}  // namespace Quarnel::Api::StandIn
