#pragma once
#include "Api/Records/Store.h"
#include "Api/StandIn/DescribeTank.h"
#include "Api/StandIn/Notifications.h"

namespace Quarnel::Api::StandIn {
// The player's tanks, and what can be done to them.
class Garage {
 public:
  Garage(Player& player, Notifications& notifications) : _player(player), _notifications(notifications) {}
  void Advance();  // refuels, and begins the day

  OwnedTank& Owned(const std::string& id);
  TankDto Describe(const OwnedTank& tank) const { return StandIn::Describe(tank, _player.now); }
  TankDto AddTank(const std::string& design);

  PageDtoTankDto GetMeTanks(Optional<int> page, Optional<int> size);
  TankDto GetMeTankByUniqueId(std::string id) { return Describe(Owned(id)); }
  void RepairTankByUniqueId(std::string id);
  void UserTankRestoreFuel(std::string id);
  void PostUserTankLevelUp(std::string id, int level);
  void UserPostTankDistributePoints(std::string id, TankDistributePointsDto points);
  void UserBuyTankStar(std::string id, BuyTankStarRequestDto request);
  TankPerkType BuyPerkTankByUniqueId(std::string id);
  void AcceptPerkTank(std::string id);
  void DeclinePerkTank(std::string id) { Owned(id).PerkBought = false; }

 private:
  OwnedTank& Paid(const std::string& id);  // refuses a free one
  void PayFor(int days);                   // what the tanks have earned by themselves
  Player& _player;
  Notifications& _notifications;
};
}  // namespace Quarnel::Api::StandIn
