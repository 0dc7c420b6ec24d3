#include "GameServer/Ai/TankAISystem.h"
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Ai/TankAIManager.h"

namespace Quarnel::GameServer {
CLASS(TankAISystem, eng::Component) {}

void TankAISystem::Register(TankAIManager& manager) {
  _entityToIndex[&manager] = _mainList.size();
  _mainList.push_back(&manager);
}
void TankAISystem::UnRegister(TankAIManager& manager) {
  if (const auto it = _entityToIndex.find(&manager); it != _entityToIndex.end()) {
    _mainList[it->second] = nullptr;
    _entityToIndex.erase(it);
  }
}
// Ends when the time of this frame is over. The next pass begins with the same bot, unless that alone takes all time.
void TankAISystem::update() {
  auto& time = Common::TimeLimitedMainThreadScheduler::Instance();
  const std::size_t first = _currentIndex, stoppedBefore = std::exchange(_stoppedAt, ~std::size_t());
  Processed = 0;
  for (; _currentIndex < _mainList.size(); ++_currentIndex) {
    TankAIManager* manager = _mainList[_currentIndex];
    ++Processed;
    if (!manager)
      continue;
    try {
      manager->UpdateAI();
    } catch (const std::exception& error) {  // the others have their turns all the same
      eng::logError("The bot of {} failed: {}", manager->object().name, error.what());
    }
    if (!time.IsExpired())
      continue;
    _stoppedAt = _currentIndex;
    if (_currentIndex == first && stoppedBefore == first)
      ++_currentIndex;
    break;
  }
  Total = static_cast<int>(_mainList.size());
  if (_currentIndex >= _mainList.size()) {
    _currentIndex = 0;
    RebuildIndex();
  }
}
void TankAISystem::RebuildIndex() {
  if (!std::erase(_mainList, nullptr))
    return;
  for (std::size_t i = 0; i < _mainList.size(); ++i)
    _entityToIndex[_mainList[i]] = i;
}
}  // namespace Quarnel::GameServer
