// All players, by their teams, in the order in which they came.
#include "Engine/Scene/Describe.h"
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
  const eng::Template *_playerInMatchGroupView = nullptr, *_row = nullptr;  // set by the template
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
  eng::Part<eng::SceneObject> _groupViewParent{this, "."};
  std::vector<std::pair<int, eng::Ref<PlayerInMatchGroupView>>> _groupViews;  // by the ids of teams
  eng::Subscriptions _players;
};

CLASS(PlayerInMatchGroupView, eng::Component) {}
CLASS(PlayersListInMatchViewManager, eng::Component) {
  c.field("_playerInMatchGroupView", &Self::_playerInMatchGroupView).field("_row", &Self::_row);
}

void PlayerInMatchGroupView::SetTeam(const std::shared_ptr<const eng::Sprite>& flag, eng::Colour colour) {
  _haveTeamBlock->setActive(flag != nullptr);
  _teamFlagImage->sprite = flag;
  _line->colour = eng::Tint(colour);
}

void PlayersListInMatchViewManager::becameActive() {
  Transformer().ConnectDictionary(_players, eng::the<BattleDataModel>().Players);
}
PlayersListInMatchViewManager::View PlayersListInMatchViewManager::CreateView(const std::string&, const Tank& tank) {
  PlayerInMatchGroupView& group = GetOrCreateTeamGroupView(tank->TeamId());
  group.CountRows(1);
  auto* row = eng::Engine::current().make(*_row, &group.Parent()).get<PlayerInMatchRowView>();
  const auto room = eng::the<BattleDataModel>().Room();
  row->SetRankVisible(!room || room->matchModeType() == GameServer::MatchModeType::Deathmatch);
  return row;
}
void PlayersListInMatchViewManager::DeleteView(const std::string&, const View& row) {
  row->Unbind();
  row->object().getAbove<PlayerInMatchGroupView>()->CountRows(-1);
  row->object().destroy();
}
PlayerInMatchGroupView& PlayersListInMatchViewManager::GetOrCreateTeamGroupView(int teamId) {
  for (const auto& [id, view] : _groupViews)
    if (id == teamId)
      return *view;
  auto& view =
      *eng::Engine::current().make(*_playerInMatchGroupView, _groupViewParent.get()).get<PlayerInMatchGroupView>();
  _groupViews.emplace_back(teamId, &view);
  view.SetTeam(teamId ? _teamViewSettings->GetTeamFlag(teamId) : nullptr, _teamViewSettings->GetTeamColor(teamId));
  return view;
}
}  // namespace Quarnel::Menu
