#include "Menu.Runtime/Matchmaking/MatchMode/MatchBidView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchModeSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Client/ServerRegionSystem.h"
#include "Client/StaticDataSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
using Client::Game, eng::Decimal;

CLASS(BidToggleView, eng::Component) {}
CLASS(MatchBidView, eng::Component) {
  c.field("_lobbyDetailsRateSeconds", &Self::_lobbyDetailsRateSeconds).operation<&Self::Choose>("Choose");
}

// ---- figures
static int Sane(int count) { return std::clamp(count, 0, 100); }  // the backend's word

std::optional<Decimal> CalculatePrizePool(const eng::Shared<Api::MatchInfoDto>& matchInfo, const Decimal& bid,
                                          float commission) {
  if (!matchInfo)
    return {};
  const int players = Sane(matchInfo->GroupSize), teams = std::max(1, Sane(matchInfo->TeamsCount));
  if (players == 0)
    return {};
  const Decimal pool = Decimal(players) * bid * Decimal::ofFloat(1.0f - commission);
  return teams == 1 ? pool : pool / Decimal::ofFloat(static_cast<float>(players) / static_cast<float>(teams));
}
std::string TeamsText(const Api::MatchInfoDto& matchInfo) {
  const int size = std::max(1, Sane(matchInfo.GroupSize)), teams = std::max(1, Sane(matchInfo.TeamsCount));
  std::string text = std::to_string(size / teams);
  for (int team = 1; team < teams; ++team)
    text += "x" + std::to_string(size / teams);
  return text;
}

// ---- rows
void BidToggleView::show(const BidRow& row) {
  const bool isFree = row.bid == 0, pays = row.prize > 0;
  _freeBetBlock->setActive(isFree);
  _notFreeBetBlock->setActive(!isFree);
  _betText->text = FormatCurrencyValue(row.bid);
  _hasPrizePool->setActive(pays);
  _notHasPrizePool->setActive(!pays);
  _prizePoolText->text = FormatCurrencyValue(row.prize);
  _playersText->text = row.teams;
  _activePlayersText->text = std::to_string(row.searching);
  _activePlayersText->colour = eng::themed(row.searching > 0 ? "mint" : "quiet");
  _hasActiveRooms->setActive(row.searching > 0);
  _notHasActiveRooms->setActive(row.searching <= 0);
}
std::vector<BidRow> MatchBidView::Rows() const {
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(_matchType());
  const auto details = _details();
  const auto data = Game::Get<Client::StaticDataSystem>()->GetStaticData();
  std::vector<BidRow> rows;
  if (!info || !info->Bids)
    return rows;
  for (const Decimal& bid : *info->Bids) {
    BidRow& row = rows.emplace_back(BidRow{bid, 0, TeamsText(*info)});
    if (data)  // else it would be shown without the commission
      row.prize = CalculatePrizePool(info, bid, data->MatchCommission).value_or(0);
    if (details)
      for (const auto& item : Api::Present(details->Items))
        if (item.Bid == bid) {
          row.searching = item.PlayersInSearch;
          break;
        }
  }
  return rows;
}

// ---- the list
using BidKey = std::pair<Api::Text, std::string>;  // a player, and a kind of battle
struct ChosenBids {                                // a service, since the screen is made anew after each battle
  eng::Dictionary<BidKey, Decimal> of;
};
static BidKey KeyOf(const std::string& matchType) {  // nobody stakes what another player has chosen here before
  const auto user = Game::Get<Client::GarageSystem>()->User();
  return {user ? user->UniqueId : Api::Text(), matchType};
}
void MatchBidView::Choose(int index) {
  eng::the<ChosenBids>().of.put(KeyOf(_matchType()), _rows[static_cast<std::size_t>(index)].bid);
}
void MatchBidView::Setup(const std::string& matchType) {
  if (_matchType() == matchType)
    return;
  _matchType = matchType;
  _details = nullptr;
  _lobby = untilDestroyed(RequestLobbyDetailsLoopAsync(matchType));
}
Decimal MatchBidView::Bid() const {  // the first one, until one is chosen, and when that has gone
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(_matchType());
  if (!info || !info->Bids || info->Bids->empty())
    return 0;
  const Decimal* chosen = eng::the<ChosenBids>().of.find(KeyOf(_matchType()));
  return chosen && std::ranges::count(*info->Bids, *chosen) > 0 ? *chosen : info->Bids->front();
}
void MatchBidView::display() {
  _rows = Rows();
  _list->show<BidToggleView>(_rows);
  const auto chosen = std::ranges::find(_rows, Bid(), &BidRow::bid);
  _list->selected = chosen == _rows.end() ? -1 : static_cast<int>(chosen - _rows.begin());
}
eng::Task<> MatchBidView::RequestLobbyDetailsLoopAsync(std::string matchType) {
  for (;;) {
    try {
      const auto region = Game::Get<Client::ServerRegionSystem>()->Region();
      _details = co_await Game::Get<Client::MatchmakingSystem>()->GetLobbyDetailsAsync(matchType, {}, region);
    } catch (const std::exception& problem) {  // the next one may come
      eng::logError("The lobby of {} is not known: {}", matchType, problem.what());
    }
    co_await eng::delay(_lobbyDetailsRateSeconds);
  }
}
}  // namespace Quarnel::Menu
