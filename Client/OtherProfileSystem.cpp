#include "Client/OtherProfileSystem.h"
#include "Client/Game.h"
#include "Client/UntilAnswered.h"
#include "Client/UserEventSystem.h"
#include "Common/GrowingPause.h"

namespace Quarnel::Client {
Reply<UserProfileDto> OtherProfileSystem::OrNone(std::function<Reply<UserProfileDto>()> ask) {
  for (Common::GrowingPause pause;; co_await pause())
    try {
      co_return co_await ask();
    } catch (const std::exception&) {
      if (IsAnswer(std::current_exception()) || !Game::Get<UserEventSystem>()->Connected())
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
