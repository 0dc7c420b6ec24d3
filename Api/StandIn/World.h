// The little world behind the stand-in: one player with tanks, money, friends and matches to play.
//
// A function that is named after an operation of the backend answers it. To build one that is missing, write such a
// function in any of these classes, with the operation's parameters as plain types; until then it answers 501.
#pragma once
#include "Api/StandIn/Accounts.h"
#include "Api/StandIn/Group.h"
#include "Api/StandIn/Notifications.h"
#include "Api/StandIn/PublicData.h"
#include "Api/StandIn/Shop.h"
#include "Api/StandIn/Wallet.h"

namespace Quarnel::Api::StandIn {
class World : public Player,
              public Accounts,
              public Garage,
              public Shop,
              public Wallet,
              public People,
              public Matches,
              public Group,
              public Notifications,
              public PublicData {
 public:
  World(Send send, MatchPlace place)
      : Player(std::move(send)),
        Accounts(self()),
        Garage(self()),
        Shop(self(), *this),
        Wallet(self()),
        People(self()),
        Matches(self(), *this, std::move(place)),
        Group(self(), *this, *this),
        Notifications(self()),
        PublicData(self()) {}
  World(const World&) = delete;

 private:
  Player& self() { return *this; }
};
}  // namespace Quarnel::Api::StandIn
