/*
 * Overwrites online state, game status and avatar address where the event carries them, and keeps
 * the rest of the profile.
 */
#include "Client/UserProfileDtoUtils.h"
#include "Common/ClientUtils.h"

namespace Quarnel::Client {
UserProfileDto UserProfileDtoUtils::Merge(UserProfileDto profile, const UserEventDataOtherProfile& event) {
  Common::TryUpdate(profile.Online, event.Online);
  Common::TryUpdate(profile.GameStatus, event.GameStatus);
  Common::TryUpdate(profile.AvatarUrl, event.AvatarUrl);
  return profile;
}
}  // namespace Quarnel::Client
