// The first page of a board, with the player's own row marked. If that isn't on the page, it stands below the others.
#pragma once
#include "Client/Leaderboards.h"
#include "Menu.Runtime/Economy/Leaderboards/LeaderRowView.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
class LeaderboardView : public eng::Component {
  DESCRIBED(LeaderboardView)
 protected:
  void started() override { System().Refresh(); }
  void display() override;

  struct Board {
    std::vector<LeaderRow> rows;
    std::optional<LeaderRow> own{};  // may be one of them
  };
  virtual Client::LoadingSystem& System() const = 0;
  virtual Board Shown() const = 0;  // reactive

 private:
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<LeaderRowView> _best[3]{{this, "first"}, {this, "second"}, {this, "third"}};
  eng::Part<eng::ItemList> _left{this, "left"}, _right{this, "right"};
};

class TankLeaderboardView : public LeaderboardView {  // marks the selected tank
  DESCRIBED(TankLeaderboardView)
 protected:
  Client::LoadingSystem& System() const override;
  Board Shown() const override;

 private:
  const RankViewRepository* _rankViewRepository = nullptr;  // set by the template
};
class UserLeaderboardView : public LeaderboardView {
  DESCRIBED(UserLeaderboardView)
 protected:
  Client::LoadingSystem& System() const override;
  Board Shown() const override;
};
class KillStatsView : public LeaderboardView {
  DESCRIBED(KillStatsView)
 protected:
  Client::LoadingSystem& System() const override;
  Board Shown() const override;
};
}  // namespace Quarnel::Menu
