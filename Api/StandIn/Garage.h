#pragma once
#include "Api/Records/Store.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// The player's tanks, and what can be done to them.
class Garage {
 public:
  explicit Garage(Player& player);

  const TankDto& AddTank(int rarity);  // 0 common, 1 rare, 2 legendary
  TankDto& Tank(const std::string& id);
  void TellChange(const TankDto& tank) const;  // the client fetches it anew

  PageDtoTankDto GetMeTanks(Optional<int> page, Optional<int> size) {
    return PageOf<PageDtoTankDto>(tanks_, page, size);
  }
  TankDto GetMeTankByUniqueId(std::string id) { return Tank(id); }
  void RepairTankByUniqueId(std::string id);
  void UserTankRestoreFuel(std::string id);
  void PostUserTankLevelUp(std::string id, int level);
  void UserPostTankDistributePoints(std::string id, TankDistributePointsDto points);
  PageDtoTankStarProduct ClientGetStars();
  void UserBuyTankStar(std::string id, BuyTankStarRequestDto request);
  TankPerkType BuyPerkTankByUniqueId(std::string id);
  void AcceptPerkTank(std::string id);
  void DeclinePerkTank(std::string id);
  TankLeaderboardDto TankLeaderboardGet(Optional<int> page, Optional<int> size);

 private:
  Player& player_;
  std::vector<TankDto> tanks_;
  int lastTank_ = 0;
};
}  // namespace Quarnel::Api::StandIn
