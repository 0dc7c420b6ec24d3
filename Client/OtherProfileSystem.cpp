#include "Client/OtherProfileSystem.h"

namespace Quarnel::Client {
template <class Ask>
static Reply<UserProfileDto> OrNone(Ask ask) {
  try {
    co_return co_await ask();
  } catch (const std::exception&) {
    co_return nullptr;
  }
}
Reply<UserProfileDto> OtherProfileSystem::GetProfileAsync(std::string userUniqueId) {
  return OrNone([=] { return Backend().Game().GetUserProfileAsync(userUniqueId); });
}
Reply<UserProfileDto> OtherProfileSystem::FindProfileAsync(std::string query) {
  return OrNone([=] { return Backend().Game().GetUserProfileByQueryAsync(query); });
}
}  // namespace Quarnel::Client
