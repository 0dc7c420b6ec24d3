#include "Menu.Runtime/Matchmaking/Reward/RewardView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchModeSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Matchmaking/Reward/ShowPaidTankNotificationManager.h"
#include "Menu.Runtime/Matchmaking/Reward/TankNotificationManager.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(RewardView, TabbedFrameViewBase) {}

void RewardView::Setup(const MatchPlayerResultData& data, const Api::Text& matchType) {
  _data = data;
  _matchType = matchType;
}
void RewardView::ShowTitle() {
  const auto& result = _data.result;
  const bool won = result.Position == 1, drawn = result.Position == 0 && !result.ForceQuit;
  _winTitle->setActive(won);
  _drawTitle->setActive(drawn);
  _loseTitle->setActive(!won && !drawn);
}
void RewardView::display() {
  const auto& result = _data.result;
  ShowTitle();
  _expBlock->setActive(result.Exp != 0);
  _expChangeText->text = (result.Exp > 0 ? "+" : "") + ToStringFormat(result.Exp);

  // ---- the tank's rating, or the player's where free tanks may play
  const auto& garage = *Game::Get<Client::GarageSystem>();
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(_matchType);
  const bool ofPlayer = info && info->FreeTankSupport;
  const auto user = garage.User();
  const auto tank = garage.GetTank(_data.tankUniqueId);
  _ratingBlock->setActive(result.Rating != 0);
  _rating->SetBonus(result.Rating);
  _rating->SetValue(ofPlayer ? ToStringFormat(user ? user->Rating : 0) : "");
  _rankImage->object().setActive(!ofPlayer);
  _rankImage->picture = _rankViewRepository->GetRankSprite(tank ? tank->Rank : 0);
  _unranked->setActive(ofPlayer);

  _gold->object().setActive(result.Gold != 0);
  _gold->SetBonus(result.Gold, false, [](const eng::Decimal& gold) { return FormatCurrencyValue(gold); });
  _damage->Show({.Value = result.DamageProduced, .Label = "Damage"});
  _kills->Show({.Value = result.Kills, .Label = "Kills"});
  _firstPositionBlock->setActive(result.Position == 1 && info && info->TeamsCount == 1);
}
void RewardView::destroyed() {
  const auto& matchmaking = *Game::Get<Client::MatchmakingSystem>();
  const auto state = matchmaking.State();
  if (state && state->State == Api::MatchSearchState::Completed && !matchmaking.IsDone())
    return;  // the game is closed, and shows the same reward again the next time
  if (auto* tanks = eng::Engine::current().first<TankNotificationManager>())
    tanks->ProcessChanges();
  if (auto* reminder = eng::Engine::current().first<ShowPaidTankNotificationManager>())
    reminder->Process();
}
}  // namespace Quarnel::Menu
