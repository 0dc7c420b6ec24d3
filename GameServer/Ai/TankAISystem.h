// Updates all bots of this process, once a frame if there is time for it.
#pragma once
#include <unordered_map>
#include "Common/Singleton.h"

namespace Quarnel::GameServer {
class TankAIManager;

class TankAISystem : public Common::Singleton<TankAISystem> {
  DESCRIBED(TankAISystem)
 public:
  void Register(TankAIManager& manager);
  void UnRegister(TankAIManager& manager);
  int Total = 0, Processed = 0;  // of the last pass: places in the list, and how many of them it has visited

 protected:
  void update() override;

 private:
  void RebuildIndex();
  std::vector<TankAIManager*> _mainList;  // empty places are left until the end of the list is reached
  std::unordered_map<const TankAIManager*, std::size_t> _entityToIndex;
  std::size_t _currentIndex = 0;            // where the next pass begins
  std::size_t _stoppedAt = ~std::size_t();  // where the last one ran out of time; past the end: nowhere
};
}  // namespace Quarnel::GameServer
