#pragma once
#include "Client/MatchGroupSystem.h"

namespace Quarnel::Client::GameUtils {
// The signed-in player among the members of the group; none when there is no group.
Shared<UserGroupMemberDto> TryGetMeMember(const MatchGroupSystem& matchGroupSystem);
}  // namespace Quarnel::Client::GameUtils
