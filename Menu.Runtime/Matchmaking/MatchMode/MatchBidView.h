// The stakes of a kind of battle, one of them chosen, with the prize of each and how many players look for such a
// battle now.
#pragma once
#include "Api/Records/Matchmaking.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
// The prize of each winner; none without a record.
std::optional<eng::Decimal> CalculatePrizePool(const eng::Shared<Api::MatchInfoDto>& matchInfo, const eng::Decimal& bid,
                                               float commission);
std::string TeamsText(const Api::MatchInfoDto& matchInfo);  // "3x3"

struct BidRow {
  eng::Decimal bid, prize;
  std::string teams;
  int searching = 0;
  bool operator==(const BidRow&) const = default;
};
class BidToggleView : public eng::Component {
  DESCRIBED(BidToggleView)
 public:
  void show(const BidRow& row);

 private:
  eng::Part<eng::SceneObject> _freeBetBlock{this, "free"}, _notFreeBetBlock{this, "stake"},
      _hasPrizePool{this, "prize"}, _notHasPrizePool{this, "no-prize"}, _hasActiveRooms{this, "somebody"},
      _notHasActiveRooms{this, "nobody"};
  eng::Part<eng::Label> _betText{this, "bid"}, _prizePoolText{this, "pool"}, _playersText{this, "teams"},
      _activePlayersText{this, "players"};
};

class MatchBidView : public eng::Component {
  DESCRIBED(MatchBidView)
 public:
  void Setup(const std::string& matchType);
  eng::Decimal Bid() const;  // of the lit row; reactive

 protected:
  void display() override;

 private:
  eng::Task<> RequestLobbyDetailsLoopAsync(std::string matchType);
  std::vector<BidRow> Rows() const;
  void Choose(int index);

  float _lobbyDetailsRateSeconds = 1;  // set by the template
  eng::Property<std::string> _matchType;
  std::vector<BidRow> _rows;  // as they are seen
  eng::Property<eng::Shared<Api::MatchmakingLobbyDetailsDto>> _details;
  eng::Latest _lobby;
  eng::Part<eng::ItemList> _list{this, "stakes"};
};
}  // namespace Quarnel::Menu
