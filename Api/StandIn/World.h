// The little world of one account: a player with tanks, money, friends and matches to play.
//
// A function that is named after an operation of the backend answers it, with the operation's parameters as plain
// types. Those that need no player are in Accounts.h.
#pragma once
#include "Api/Records/UserEvent.h"
#include "Api/StandIn/Group.h"
#include "Api/StandIn/Leaderboards.h"
#include "Api/StandIn/Profile.h"
#include "Api/StandIn/Shop.h"
#include "Api/StandIn/Survivor.h"
#include "Api/StandIn/Visitors.h"
#include "Api/StandIn/Wallet.h"

namespace Quarnel::Api::StandIn {
class World : public Player,
              public Profile,
              public Notifications,
              public Garage,
              public Shop,
              public Wallet,
              public People,
              public Matches,
              public Group,
              public Visitors,
              public Leaderboards {
 public:
  struct Surroundings {
    Send send;
    MatchHost* host = nullptr;
    IsTaken isTaken = [](const std::string&) { return false; };
    Beside beside = DoNow;
  };
  World(Account account, Instant now, Surroundings around);
  World(const World&) = delete;

  // Time passes, however much: all that is due by then happens, and the client hears of all changes since the last
  // call. Called before and after each request, and all the time.
  void Advance(Instant to);

  UserEvent ProfileEvents(Optional<ClientType>) { return {.Event = UserEventType::Connected}; }  // begins the stream

 private:
  Player& self() { return *this; }
  template <class Part>
  void Follow();
  void TellChanges();
  void TellUser();
  void TellTanks();
  void TellStore();
  void TellMatch();
  struct Told {
    UserDto user;
    std::vector<OwnedTank> tanks;
    std::vector<std::int32_t> bought;
    MatchmakingStateDto match;
  } _told;
  Survivor _survive;
};
}  // namespace Quarnel::Api::StandIn
