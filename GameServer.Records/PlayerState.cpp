#include "GameServer.Records/PlayerState.h"
#include <fmt/format.h>

namespace Quarnel::GameServer {
std::string PlayerState::ToString() const {
  const auto yesNo = [](bool b) { return b ? "True" : "False"; };
  return fmt::format(
      "playerId: {}, completed: {}, destroyed: {},forceQuit: {},<color=red>position: {}</color>, damageProduced: {}, "
      "kills: {}, deaths: {}, killingSupport: {}, collectedBonuses: {}, damageReceived: {}, doubleExp: {}, shotCount: "
      "{}",
      playerId, yesNo(completed), yesNo(destroyed), yesNo(forceQuit), position, damageProduced, kills, deaths,
      killingSupport, collectedBonuses, damageReceived, yesNo(doubleExp), shotCount);
}
}  // namespace Quarnel::GameServer
