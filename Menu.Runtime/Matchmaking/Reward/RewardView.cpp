#include "Menu.Runtime/Matchmaking/Reward/RewardView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchModeSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Matchmaking/Reward/ShowPaidTankNotificationManager.h"
#include "Menu.Runtime/Matchmaking/Reward/TankNotificationManager.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(RewardView, TabbedFrameViewBase, "Quarnel.Menu.Scripts.Runtime.Match.RewardView") {
  c.field("_rankViewRepository", &Self::_rankViewRepository);
}

static std::string SignedValue(const eng::Decimal& value, const std::string& text) {
  return value > 0 ? "+" + text : text;
}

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
  _expChangeText->text = SignedValue(result.Exp, ToStringFormat(result.Exp));

  // ---- the tank's rating, or the player's where free tanks may play
  const auto& garage = *Game::Get<Client::GarageSystem>();
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(_matchType);
  const bool ofPlayer = info && info->FreeTankSupport;
  _ratingBlock->setActive(result.Rating != 0);
  _rankChangeText->text = SignedValue(result.Rating, ToStringFormat(result.Rating));
  _rankChangeText->colour = eng::themed(result.Rating > 0 ? "mint" : "coral");
  _rankImage->object().setActive(!ofPlayer);
  _unranked->setActive(ofPlayer);
  _currentBlock->setActive(ofPlayer);
  if (ofPlayer) {
    const auto user = garage.User();
    _rankCurrentText->text = ToStringFormat(user ? user->Rating : 0);
  } else {
    const auto tank = garage.GetTank(_data.tankUniqueId);
    _rankImage->picture = _rankViewRepository->GetSmallRankSprite(tank ? tank->Rank : 0);
  }

  _goldBlock->setActive(result.Gold != 0);
  _goldText->text = SignedValue(result.Gold, FormatCurrencyValue(result.Gold));
  _damageText->text = std::to_string(result.DamageProduced);
  _killsText->text = std::to_string(result.Kills);
  _firstPositionBlock->setActive(result.Position == 1 && info && info->TeamsCount == 1);
}
void RewardView::destroyed() {
  if (auto* tanks = eng::Engine::current().first<TankNotificationManager>())
    tanks->ProcessChanges();
  if (auto* reminder = eng::Engine::current().first<ShowPaidTankNotificationManager>())
    reminder->Process();
}
}  // namespace Quarnel::Menu
