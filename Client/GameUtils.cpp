#include "Client/GameUtils.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"

namespace Quarnel::Client {
Shared<UserGroupMemberDto> GameUtils::TryGetMeMember(const MatchGroupSystem& matchGroupSystem) {
  const auto user = Game::Get<GarageSystem>()->User();
  return user && user->UniqueId ? matchGroupSystem.GroupMembers[*user->UniqueId] : nullptr;
}
}  // namespace Quarnel::Client
