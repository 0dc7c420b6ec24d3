/*
 * Takes a player through one match at a time, from the search to the result. Search checks the
 * request, fills all seats at once and takes the stake; Advance then only reveals the seats as
 * time passes, and at last orders the match from the host. The host answers through MatchOpened,
 * MatchFailed and MatchEnded, which count only while their id is that of the present search.
 * Meanwhile the stake is noted in the account, from where it goes back to the player or into the
 * reward.
 */
#include "Api/StandIn/Matches.h"
#include "Api/StandIn/Password.h"
#include "Api/StandIn/Rewards.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
// The result refers to the table's own entry, not to a copy. A type marked as Group is refused
// like an unknown one.
const MatchModeConfig& Matches::ModeNamed(const Text& name) {
  for (const auto& [key, mode] : Tables::matchTypes)
    if (key == name && !mode._Client->Group)
      return mode;
  throw Refusal{400, "match_type_not_supported:" + name.value_or("none")};
}
Matches::Matches(Player& player, Garage& garage, MatchHost* host) : _player(player), _garage(garage), _host(host) {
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
void Matches::CheckSearch(const SearchMatchRequestDto& request, std::size_t together) {
  // A completed match doesn't stand in the way: a new search replaces a result that is still
  // there.
  if (State() == MatchSearchState::Search || State() == MatchSearchState::PrepareGame)
    throw Refusal{400, "match_another_search_in_progress:cancel it first"};
  if (State() == MatchSearchState::Game)
    throw Refusal{400, "match_in_game:leave it first"};
  const MatchModeConfig& mode = ModeNamed(request.Type);
  const TankDto tank = _garage.GetMeTankByUniqueId(request.TankId.value_or(""));
  // The whole group has to fit into one team: with a GroupSize of 10 and 2 teams, five may come
  // together and six are refused. Types with fewer than two teams take no groups, and are sorted
  // out before the division.
  if (together > 1 && (mode.TeamsCount < 2 || static_cast<std::size_t>(mode.GroupSize / mode.TeamsCount) < together))
    throw Refusal{400, "This match type disabled with current group size"};
  if (!mode.FreeTankSupport && tank.IsFree)
    throw Refusal{400, "The free tank can't play for gold"};
  if (mode.RequireRealTank && mode.RequireDurability && tank.Durability == 0)
    throw Refusal{400, "not_have_durability:the tank must be repaired"};
  if (mode.RequireRealTank && mode.RequireFuel && tank.Fuel < mode.FuelCost)
    throw Refusal{400, "not_have_energy:the tank has no fuel"};
  // Search takes the Bid from the gold as it stands, so only amounts that the type lists may pass.
  if (!std::ranges::count(*mode.Bids, request.Bid))
    throw Refusal{400, "Nobody plays for " + request.Bid.text()};
  if (mode.RequireBid && _player.account.User.Gold < request.Bid)
    throw Refusal{400, "no_enough_money:the stake is " + request.Bid.text()};
}
bool Matches::IsBusy() const { return State() != MatchSearchState::None && State() != MatchSearchState::Cancelled; }
bool Matches::IsForPlayer(const std::string& type) const {
  // A type that isn't there throws here, it doesn't give false.
  return ModeNamed(type).FreeTankSupport || std::ranges::any_of(_player.account.Tanks, [&](const OwnedTank& tank) {
           return !_garage.Describe(tank).IsFree;
         });
}
std::string Matches::NextMap(const std::string& type, const std::vector<Text>& maps) {
  auto& counts = _player.account.Searches;
  auto count = std::ranges::find(counts, type, &Counts::value_type::first);
  if (count == counts.end())
    count = counts.insert(counts.end(), {type, 0});
  // The count lives in the account, one for each type, and goes round the list: maps A, B, C come
  // as A, B, C, A. There must be at least one map, as the remainder is taken by their number.
  const auto next = [&] { return *maps[static_cast<std::size_t>(count->second++) % maps.size()]; };
  std::string map = next();
  // Moves on once more, which also counts. With LastMap B and a count of 1, B is passed over, C is
  // taken and the count becomes 3. A type with a single map gets the same one again.
  if (map == _player.account.LastMap)  // in a match of another type
    map = next();
  return _player.account.LastMap = map;
}
void Matches::Search(SearchMatchRequestDto request, const std::vector<UserProfileDto>& group) {
  // Throws before anything has changed. The player counts too, hence one more than the group.
  CheckSearch(request, group.size() + 1);
  const MatchModeConfig& mode = ModeNamed(request.Type);
  // The new id tells this search from earlier ones when news of the host comes late. NextMap
  // raises the counts from which TakeSeats works out where to begin, so it has to come first.
  _order = {.account = _player.Id(),
            .id = NewSecret(),
            .map = NextMap(*request.Type, *mode.Maps),
            .mode = mode,
            .waitSeconds = Tables::waitForPlayers};
  TakeSeats(_garage.GetMeTankByUniqueId(*request.TankId), group);
  // From here on the gold is gone and Stake remembers it. Both belong together: what isn't noted
  // there can't be returned.
  _player.ChangeGold(-request.Bid, "game");
  _player.account.Stake = request.Bid;
  _since = _player.now;
  _complete.reset();
  _search = {.RequestId = _order.id,
             .State = MatchSearchState::Search,
             .Search = SearchMatchTaskDto{.TankId = request.TankId,
                                          .Type = request.Type,
                                          .StartedAt = DateTime::utc(_since),
                                          .NetworkVersion = request.NetworkVersion,
                                          .RoomSize = mode.GroupSize,
                                          .GroupPreview = GroupPreviewDto{.Players = {{}}}}};
  // Shows the player and the group at once, as they need no finding.
  Advance();
}
// Nobody else has the player's own tank, and all follow its figures by half: as good as a new player's free tank, and
// better with the player's, but not as much. So a better tank wins more often, and a new one isn't lost.
static std::string OtherThan(const TankDto& tank, const std::string& design) {
  // Begins at the wanted design and goes on from there, past the end to the beginning, until one
  // is neither free nor the player's. The table must have such a design, or the loop doesn't end.
  auto found = std::ranges::find(Tables::designs, design, &Tables::TankDesign::name);
  while (found == Tables::designs.end() || found->name == tank.Name || found->isFree)
    found = found == Tables::designs.end() ? Tables::designs.begin() : found + 1;
  return found->name;
}
static TankStats HalfWayTo(const TankStats& stats) {
  const TankStats& from = Tables::designs.front().stats;
  TankStats half;
  // A figure missing from this list would keep its default value. With 10 in the first design and
  // 30 in the player's tank, the others get 20.
  for (const auto figure : {&TankStats::Speed, &TankStats::Armor, &TankStats::Ricochet, &TankStats::ShootSpeed,
                            &TankStats::Damage, &TankStats::Luck, &TankStats::TimeBonus, &TankStats::Resilience})
    half.*figure = (from.*figure + stats.*figure) / 2;
  return half;
}
// The player and the group come first, all others fill the smallest team.
void Matches::TakeSeats(const TankDto& tank, const std::vector<UserProfileDto>& group) {
  // Without teams there is still one entry, in which all are counted, and their seats get team 0.
  std::vector<int> sizes(static_cast<std::size_t>(std::max(_order.mode.TeamsCount, 1)));
  const auto sit = [&](std::size_t team, MatchOrder::Seat seat) {
    ++sizes[team];
    seat.team = sizes.size() > 1 ? static_cast<int>(team) + 1 : 0;
    _order.seats.push_back(std::move(seat));
  };
  const auto sitOther = [&](std::size_t team, const std::string& id, const std::string& nickname,
                            const std::string& design) {
    // Only the looks come from the design. The rating is that of the player's tank, and the next
    // line replaces the design's own figures.
    TankDto other = _garage.Describe({.Id = id, .Design = OtherThan(tank, design), .Rating = tank.Rating});
    other.Stats = HalfWayTo(*tank.Stats);
    sit(team, {.userId = id, .nickname = nickname, .tank = std::move(other)});
  };
  // This seat must stay the first: its playerId is what the client gets to enter the match, and
  // what the host is told when the player leaves.
  sit(0, {.playerId = NewSecret(),
          .userId = _player.Id(),
          .nickname = _player.account.User.Nickname.value_or(""),
          .tank = tank});
  const auto& people = Tables::people;
  for (const UserProfileDto& member : group) {
    const auto row = std::ranges::find(people, *member.UniqueId, &Tables::Person::id);
    sitOther(0, *member.UniqueId, *member.Nickname, row != people.end() ? row->tank : Tables::designs.front().name);
  }
  // Must be noted before the others sit down, since FindMore starts to count from here.
  _together = _order.seats.size();
  std::size_t next = 0;
  // Lets each search begin elsewhere among the people. Counts of 2 and 1 give 15, which is the
  // fourth person in a table of 12.
  for (const auto& [type, count] : _player.account.Searches)
    next += static_cast<std::size_t>(count) * 5;
  // Passes over those who are offline or already seated, such as members of the group. The table
  // must have enough others to fill the room, or this doesn't end. With a group of two in a room
  // for six, the team sizes go from 2 and 0 to 2 and 1, 2 and 2, 3 and 2, 3 and 3.
  while (_order.seats.size() < static_cast<std::size_t>(_order.mode.GroupSize)) {
    const Tables::Person& person = people[next++ % people.size()];
    if (person.presence != Tables::Presence::Offline &&
        !std::ranges::count(_order.seats, person.id, &MatchOrder::Seat::userId))
      sitOther(static_cast<std::size_t>(std::ranges::min_element(sizes) - sizes.begin()), person.id, person.nickname,
               person.tank);
  }
}
void Matches::Advance() {
  if (State() == MatchSearchState::Search)
    FindMore();
  // FindMore may just have changed the state, so it is read again. The full room is shown for a
  // while before the order, and Order clears _complete so that it happens once.
  if (State() == MatchSearchState::PrepareGame && _complete && _player.now >= *_complete + Tables::completeLasts)
    Order();
}
void Matches::FindMore() {
  const auto waited = _player.now - _since;
  // With this stake nobody joins, and the search ends by itself after a time. End gives the stake
  // back.
  if (_player.account.Stake == Tables::stakeOfNobody && waited >= Tables::nobodyIsFoundIn)
    return End({.RequestId = _order.id, .State = MatchSearchState::Cancelled, .CancelCause = "nobody_found"});
  std::size_t found = _together;
  // Counted from the start of the search, so it doesn't matter how often this is called. If one is
  // found every 3 seconds, two together have become four after 7 seconds.
  if (_player.account.Stake != Tables::stakeOfNobody)
    found = std::min(found + static_cast<std::size_t>(waited / eng::Ticks(Tables::oneIsFoundIn)), _order.seats.size());
  auto& shown = *_search.Search->GroupPreview->Players;
  // Seats are shown in their order, and the number already shown is the index of the next.
  while (shown.size() < found) {
    const MatchOrder::Seat& seat = _order.seats[shown.size()];
    shown.push_back(GroupPreviewPlayerDto{.Nickname = seat.nickname, .ImageUrl = seat.tank.Image->Small});
  }
  if (found < _order.seats.size())
    return;
  _search.State = MatchSearchState::PrepareGame;
  _complete = _player.now;
}
void Matches::Order() {
  // PrepareGame with an empty _complete means that the host has the order. MatchmakingCancel
  // relies on this.
  _complete.reset();
  if (_host)
    _host->Open(_order);
  else
    MatchFailed(_order.id, "no_match_server");
}
MatchmakingStateDto Matches::MatchmakingInfo() {
  // The duration goes into a copy, so the stored search stays as it is.
  MatchmakingStateDto state = _search;
  if (state.Search)
    state.Search->DurationSeconds =
        static_cast<int>(std::chrono::floor<std::chrono::seconds>(_player.now - _since).count());
  return state;
}
void Matches::End(MatchmakingStateDto with) {
  ReturnStake();
  _search = std::move(with);
}
// Stake is set to 0 as it is read, so a second call returns nothing.
void Matches::ReturnStake() { _player.ChangeGold(std::exchange(_player.account.Stake, 0), "game"); }
void Matches::MatchmakingCancel() {
  // The host needs to hear of it only if it has the order. Before that, ending the search is
  // enough.
  if (State() == MatchSearchState::PrepareGame && !_complete)
    _host->Leave(_order.account, _order.id, _order.seats[0].playerId);
  if (State() == MatchSearchState::Search || State() == MatchSearchState::PrepareGame)
    End({.RequestId = _order.id, .State = MatchSearchState::Cancelled});
}

// ---- the match
bool Matches::IsAbout(const std::string& id) const {
  // A cancelled search keeps its id, so the state must be checked as well. Otherwise a late
  // MatchOpened would bring it back.
  return _search.RequestId == id && (State() == MatchSearchState::PrepareGame || State() == MatchSearchState::Game);
}
void Matches::MatchOpened(const std::string& id, std::vector<std::string> connections) {
  if (!IsAbout(id))
    return;
  for (std::string& each : connections)
    if (const auto star = each.find('*'); star != each.npos)
      each.replace(star, 1, _player.address.substr(0, _player.address.rfind(':')));
  _search.State = MatchSearchState::Game;
  _search.Game = GameAddress{.Connections = {{connections.begin(), connections.end()}},
                             .PlayerId = _order.seats[0].playerId,
                             .NetworkVersion = _search.Search->NetworkVersion};
}
void Matches::MatchFailed(const std::string& id, const std::string& why) {
  if (IsAbout(id))
    End({.RequestId = id, .State = MatchSearchState::Cancelled, .CancelCause = why});
}
void Matches::GameForceExit() {
  // Only asks the host. The state stays Game until MatchEnded or MatchFailed comes.
  if (State() == MatchSearchState::Game)
    _host->Leave(_order.account, _order.id, _order.seats[0].playerId);
}
void Matches::MatchEnded(const std::string& id, MatchPlayerResult figures) {
  if (!IsAbout(id))
    return;
  OwnedTank& tank = _garage.Owned(*_search.Search->TankId);
  // Must be taken before Apply changes the tank, to have something to compare with.
  const TankDto before = _garage.Describe(tank);
  UserDto& user = _player.account.User;
  // The stake passes into the reckoning here and is no longer in the account, so it can't be
  // returned besides.
  MatchPlayerResult result =
      RewardFor(std::move(figures), _order.mode, std::exchange(_player.account.Stake, 0), before, user);
  Apply(result, _order.mode, tank, user);
  // Only what this match has added: a repair that cost 10 before and 25 now gives 15.
  result.RepairCost = _garage.Describe(tank).RepairCostGold - before.RepairCostGold;
  _player.ChangeGold(result.Gold, "game");
  _search.Result = std::move(result);
  // From now on IsAbout is false for this match, so a repeated MatchEnded doesn't pay twice.
  _search.State = MatchSearchState::Completed;
  _search.Game.reset();
}
void Matches::GameMarkResultConsumed(std::string requestId) {
  // The id is compared so that a late call for an earlier match doesn't wipe out a newer result.
  if (State() == MatchSearchState::Completed && _search.RequestId == requestId)
    _search = {.State = MatchSearchState::None};
}

// ---- who else plays
MatchmakingLobbyDetailsDto Matches::GetMatchmakingLobbyDetails(Text type, Optional<int> nVersion, Text,
                                                               Optional<Decimal> bid) {
  MatchmakingLobbyDetailsDto details{.Items = {{}}};
  // A number that grows by one every five seconds, so the figures below hold still in between.
  const auto moment = _player.now.time_since_epoch() / eng::Ticks(std::chrono::seconds(5));
  for (const auto& [key, mode] : Tables::matchTypes) {
    const std::vector<Decimal> stakes = mode.Bids.value_or(std::vector<Decimal>());
    for (std::size_t i = 0; i < stakes.size(); ++i)
      if ((!type || key == type) && (!bid || *bid == stakes[i])) {
        const int usual = Tables::searching[i % Tables::searching.size()];
        // Swings by up to two above the usual number, out of step from stake to stake. With 4 as
        // usual, moment 7 and the second stake, (7 + 1) % 3 adds 2 and gives 6. Where usually
        // nobody searches, it stays 0.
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
