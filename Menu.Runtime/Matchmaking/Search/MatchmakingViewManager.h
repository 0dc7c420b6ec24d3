// Turns the player's matchmaking state into what the menu shows: the search window, the match, the reward.
#pragma once
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class MatchmakingViewManager : public eng::Component {
  DESCRIBED(MatchmakingViewManager)
 public:
  enum class View { Nothing, Search, Game, Completed };
  static View Wanted();  // follows from all that is known now; reactive

 protected:
  void becameActive() override { _follows = untilDestroyed(FollowAsync()); }
  void becameInactive() override { _follows.cancel(); }

 private:
  eng::Task<> FollowAsync();
  eng::Task<> ShowSearchAsync();
  eng::Task<> ShowRewardAsync();
  eng::Latest _follows;
};
}  // namespace Quarnel::Menu
