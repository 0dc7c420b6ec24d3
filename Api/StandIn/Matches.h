#pragma once
#include "Api/Records/Matchmaking.h"
#include "Api/StandIn/Garage.h"

namespace Quarnel::Api::StandIn {
// Where matches are played: this world opens no rooms.
struct MatchPlace {
  std::vector<std::string> connections{"wss://127.0.0.1:7778", "kcp://127.0.0.1:7777"};
  std::string playerId = "test_id";
};

// The search for a match. It goes on when somebody says so.
class Matches {
 public:
  Matches(Player& player, Garage& garage, MatchPlace place);

  void GoOn();  // from the search to the preparation, the game and its result
  MatchSearchState State() const { return *search_.State; }

  MatchTypesDto MatchTypesList() { return types_; }
  MatchmakingStateDto MatchmakingSearch(SearchMatchRequestDto request);
  MatchmakingStateDto MatchmakingInfo();
  void MatchmakingCancel();
  void GameForceExit();
  void GameMarkResultConsumed(std::string requestId);
  MatchmakingLobbyDetailsDto GetMatchmakingLobbyDetails(Text type, Optional<int> nVersion, Text region,
                                                        Optional<Decimal> bid);
  UserLeaderboardDto UserLeaderboardGet(Optional<int> page, Optional<int> size);
  UserStatsSliceDto UserKillStatsGet(Optional<int> page, Optional<int> size);

 private:
  const MatchInfoDto& TypeOf(const Text& name) const;
  void Change(MatchSearchState to);
  void Finish(bool left);
  Player& player_;
  Garage& garage_;
  const MatchPlace place_;
  MatchTypesDto types_;
  MatchmakingStateDto search_{.State = MatchSearchState::None};
  Decimal bid_;
  eng::Instant since_{};
  int lastRequest_ = 0;
};
}  // namespace Quarnel::Api::StandIn
