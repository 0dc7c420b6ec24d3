// What the backend tells all clients: prices and settings. It is loaded anew with each sign-in and stays afterwards.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class StaticDataSystem final : public AbstractSystem, Publishes<StaticDataSystem> {
 public:
  Property<bool> Ready;  // everything has been loaded once

  void Refresh() { _refresh = RefreshAsync(); }

  const std::vector<TankStarProduct>& GetAllStars() const { return _allStars; }
  const std::vector<BoosterItem>& GetAllBoosters() const { return _allBoosters; }
  Shared<ClientStaticData> GetStaticData() const { return _clientStaticData; }  // none until it is loaded
  Decimal GetBoosterCost(BoosterType boosterType) const;                        // 0 when it is not on sale
  static int GetMaxTankPartLevel() { return 25; }

 private:
  void OnInit() override;
  Task<> RefreshAsync();

  std::vector<TankStarProduct> _allStars;
  std::vector<BoosterItem> _allBoosters;
  Shared<ClientStaticData> _clientStaticData;
  eng::Latest _refresh;
};
}  // namespace Quarnel::Client
