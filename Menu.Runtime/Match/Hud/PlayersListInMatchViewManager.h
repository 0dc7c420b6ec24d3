// All players, by their teams, in the order in which they came.
#pragma once
#include "Menu.Runtime/Match/Hud/PlayerInMatchGroupView.h"
#include "Menu.Runtime/Match/Hud/PlayerInMatchRowView.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Menu.Runtime/Shared/AbstractItemFillerView.h"

namespace Quarnel::Menu {
class PlayersListInMatchViewManager
    : public AbstractItemFillerView<std::string, BattleDataModel::Tank, PlayerInMatchRowView> {
  DESCRIBED(PlayersListInMatchViewManager)
 protected:
  using Tank = BattleDataModel::Tank;
  void becameActive() override;
  void becameInactive() override { _players.clear(); }
  void SetupView(const View& row, const Tank& tank) override { row->Bind(tank); }
  View CreateView(const std::string& playerId, const Tank& tank) override;
  void DeleteView(const std::string& playerId, const View& row) override;

 private:
  PlayerInMatchGroupView& GetOrCreateTeamGroupView(int teamId);
  const eng::Template *_playerInMatchGroupView = nullptr, *_row = nullptr;  // these three lines: set by the template
  const GameTeamViewSettings* _teamViewSettings = nullptr;
  eng::Ref<eng::SceneObject> _groupViewParent;
  std::vector<std::pair<int, eng::Ref<PlayerInMatchGroupView>>> _groupViews;  // by the ids of teams
  eng::Subscriptions _players;
};
}  // namespace Quarnel::Menu
