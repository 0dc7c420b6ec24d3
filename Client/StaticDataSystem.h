// Prices and settings that are the same for all clients. They are loaded anew with each sign-in, again and again until
// that works, and stay afterwards. After a refusal they are asked for again with the next connection.
#pragma once
#include "Client/LoadingSystem.h"

namespace Quarnel::Client {
class StaticDataSystem final : public LoadingSystem, Publishes<StaticDataSystem> {
 public:
  Property<bool> Ready;  // everything has been loaded once

  // All can be read in display().
  std::vector<TankStarProduct> GetAllStars() const { return _allStars(); }
  std::vector<BoosterItem> GetAllBoosters() const { return _allBoosters(); }
  Shared<ClientStaticData> GetStaticData() const { return _clientStaticData(); }  // none until it is loaded
  Decimal GetBoosterCost(BoosterType boosterType) const;                          // 0 when it is not on sale
  static int GetMaxTankPartLevel() { return 25; }

 private:
  void OnInit() override;
  Task<> RefreshAsync() override;

  eng::Property<std::vector<TankStarProduct>> _allStars;
  eng::Property<std::vector<BoosterItem>> _allBoosters;
  eng::Property<Shared<ClientStaticData>> _clientStaticData;
};
}  // namespace Quarnel::Client
