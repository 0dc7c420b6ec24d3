/*
 * Wakes waiting routines, earliest second first, whenever the clock moves.
 */
#include "GameServer.Tasks/GameSeconds.h"

namespace Quarnel::GameServer {
GameSeconds::GameSeconds(const eng::PropertyView<int>& clock) {
  _subscriptions.on(clock, [this](int second) { MoveTo(second); });
}
eng::Task<> GameSeconds::Reach(std::int64_t second) {
  return _waiting.emplace(second, eng::Completion<void>())->second.task();
}
void GameSeconds::MoveTo(int second) {
  _now = second;
  // An entry leaves the map before its completion is set, because the routine that goes on may
  // call Reach and add entries.
  while (!_waiting.empty() && _waiting.begin()->first <= second)
    _waiting.extract(_waiting.begin()).mapped().set();
}
}  // namespace Quarnel::GameServer
