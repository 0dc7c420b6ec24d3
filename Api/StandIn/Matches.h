#pragma once
#include "Api/Records/Matchmaking.h"
#include "Api/StandIn/Garage.h"
#include "Api/StandIn/MatchHost.h"

namespace Quarnel::Api::StandIn {
// The search for a match, its order, and what its end brings.
class Matches {
 public:
  Matches(Player& player, Garage& garage, MatchHost* host);
  void Advance();  // finds one after the other, then orders the match

  // Refuses what can't be played. It asks for no more than clients can know from the match type, so that their buttons
  // tell it beforehand.
  void CheckSearch(const SearchMatchRequestDto& request, std::size_t together = 1);
  void Search(SearchMatchRequestDto request, const std::vector<UserProfileDto>& group);  // in the player's team

  // The host's news. Those of another match than the present one change nothing. A "*" in a connection
  // stands for the host at which the client has found the backend.
  void MatchOpened(const std::string& id, std::vector<std::string> connections);
  void MatchFailed(const std::string& id, const std::string& why);
  void MatchEnded(const std::string& id, MatchPlayerResult figures);  // what the room knows; damage in thousandths

  static const MatchModeConfig& ModeNamed(const Text& type);  // refuses one that isn't there
  MatchSearchState State() const { return *_search.State; }
  bool IsBusy() const;                              // from the search until the player has seen the result
  bool IsForPlayer(const std::string& type) const;  // some need a tank of one's own
  const MatchmakingStateDto& Present() const { return _search; }

  MatchTypesDto MatchTypesList();
  MatchmakingStateDto MatchmakingInfo();
  void MatchmakingCancel();
  void GameForceExit();
  void GameMarkResultConsumed(std::string requestId);
  MatchmakingLobbyDetailsDto GetMatchmakingLobbyDetails(Text type, Optional<int> nVersion, Text region,
                                                        Optional<Decimal> bid);

 private:
  std::string NextMap(const std::string& type, const std::vector<Text>& maps);
  void TakeSeats(const TankDto& tank, const std::vector<UserProfileDto>& group);
  void FindMore();
  void Order();
  void End(MatchmakingStateDto with);
  void ReturnStake();
  bool IsAbout(const std::string& id) const;
  Player& _player;
  Garage& _garage;
  MatchHost* const _host;
  MatchmakingStateDto _search{.State = MatchSearchState::None};
  MatchOrder _order;
  std::size_t _together = 0;  // the player and the group: they need not be found
  Instant _since{};
  Optional<Instant> _complete;  // since when all are found, until the match is ordered
};
}  // namespace Quarnel::Api::StandIn
