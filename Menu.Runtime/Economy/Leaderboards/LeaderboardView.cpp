// The first page of a board, with the player's own row marked. If that isn't on the page, it stands below the others.
#include <span>
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/Leaderboards.h"
#include "Engine/Scene/Describe.h"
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
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/board-ranks.xml"};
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

using Client::Game;

CLASS(LeaderboardView, eng::Component) {}
CLASS(TankLeaderboardView, LeaderboardView) {}
CLASS(UserLeaderboardView, LeaderboardView) {}
CLASS(KillStatsView, LeaderboardView) {}

void LeaderboardView::display() {
  constexpr std::size_t kLines = 9;  // in each column
  Board board = Shown();
  if (!_states->Show(System(), board.rows.empty()))
    return;
  if (board.own) {
    auto own = std::ranges::find(board.rows, board.own->key, &LeaderRow::key);
    if (own == board.rows.end())
      own = board.rows.insert(own, *board.own);
    own->isOwn = true;
  }
  std::span<const LeaderRow> others = board.rows;
  for (const auto& card : _best) {
    const bool taken = !others.empty() && others.front().position <= 3;
    card->object().setActive(taken);
    if (taken) {
      card->show(others.front());
      others = others.subspan(1);
    }
  }
  const std::size_t left = std::min(kLines, others.size());
  _left->show<LeaderRowView>(others.first(left));
  _right->show<LeaderRowView>(others.subspan(left));
}

template <class Dto, class F>
static std::vector<LeaderRow> RowsOf(const Api::List<Api::Optional<Dto>>& leaders, F row) {
  std::vector<LeaderRow> rows;
  for (const Dto& leader : Api::Present(leaders))
    rows.push_back(row(leader));
  return rows;
}

// ---- tanks
Client::LoadingSystem& TankLeaderboardView::System() const { return *Game::Get<Client::TankLeaderboardSystem>(); }
LeaderboardView::Board TankLeaderboardView::Shown() const {
  const auto board = Game::Get<Client::TankLeaderboardSystem>()->LeaderboardCache();
  if (!board)
    return {};
  const auto row = [this](const Api::TankLeaderboardRowDto& tank) {
    return LeaderRow{.key = tank.TankUniqueId.value_or(""),
                     .position = tank.Position,
                     .name = tank.TankShortName.value_or(""),
                     .owner = tank.UserNickname.value_or(""),
                     .score = tank.Rating,
                     .rank = _rankViewRepository->GetSmallRankSprite(tank.Rank)};
  };
  Board shown{RowsOf(board->Rows, row)};
  const Api::Text selected = Game::Get<Client::GarageSystem>()->SelectedTank();
  for (const auto* leaders : {&board->Rows, &board->Pinned})
    for (const Api::TankLeaderboardRowDto& tank : Api::Present(*leaders))
      if (!shown.own && selected && tank.TankUniqueId == selected)
        shown.own = row(tank);
  return shown;
}

// ---- players
Client::LoadingSystem& UserLeaderboardView::System() const { return *Game::Get<Client::UserLeaderboardSystem>(); }
LeaderboardView::Board UserLeaderboardView::Shown() const {
  const auto board = Game::Get<Client::UserLeaderboardSystem>()->LeaderboardCache();
  const auto row = [](const Api::UserLeaderboardRowDto& user) {
    return LeaderRow{.key = user.UserUniqueId.value_or(""),
                     .position = user.Position,
                     .name = user.UserNickname.value_or(""),
                     .score = user.Rating};
  };
  if (!board)
    return {};
  return {RowsOf(board->Rows, row), board->Pinned ? std::optional(row(*board->Pinned)) : std::nullopt};
}

// ---- kills
Client::LoadingSystem& KillStatsView::System() const { return *Game::Get<Client::KillStatsSystem>(); }
LeaderboardView::Board KillStatsView::Shown() const {
  const auto slice = Game::Get<Client::KillStatsSystem>()->Cache();
  const auto row = [](const Api::UserStatRowDto& user) {
    return LeaderRow{.key = std::to_string(user.Position),  // nothing else tells players apart
                     .position = user.Position,
                     .name = user.Nickname.value_or(""),
                     .score = user.Value};
  };
  if (!slice)
    return {};
  return {RowsOf(slice->Rows, row), slice->Me ? std::optional(row(*slice->Me)) : std::nullopt};
}
}  // namespace Quarnel::Menu
