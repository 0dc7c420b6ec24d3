#pragma once
#include "Api/Records/Social.h"

namespace Quarnel::Menu {
// A toast about what another player has done: "{} joined to group". Nothing about one without a nickname.
void ShowPlayerNotice(const char* notice, const Api::Optional<Api::UserProfileDto>& player);
}  // namespace Quarnel::Menu
