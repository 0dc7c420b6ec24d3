#include "Client/OtherProfileSystem.h"

namespace Quarnel::Client {
static Reply<UserProfileDto> OrNone(Reply<UserProfileDto> profile) {
  try {
    co_return co_await std::move(profile);
  } catch (...) {
    co_return nullptr;
  }
}
Reply<UserProfileDto> OtherProfileSystem::GetProfileAsync(std::string userUniqueId) {
  return OrNone(Backend().Game().GetUserProfileAsync(userUniqueId));
}
Reply<UserProfileDto> OtherProfileSystem::FindProfileAsync(std::string query) {
  return OrNone(Backend().Game().GetUserProfileByQueryAsync(query));
}
}  // namespace Quarnel::Client
