/*
 * Asks the backend for the latest version, publishes it and works out whether the running program
 * is behind. A live event about a new version starts the same check as a direct call. Versions are
 * compared as lists of numbers, not as texts.
 */
#include "Client/VersionSystem.h"
#include "Client/Game.h"
#include "Client/UserEventSystem.h"
#include "Common/Build/VersionUtils.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Client {
void VersionSystem::OnInit() {
  on(Game::Get<UserEventSystem>()->Events, [this](const UserEvent& event) {
    if (event.Event == UserEventType::VersionUpdated)
      CheckVersion();
  });
}
Task<> VersionSystem::CheckVersionAsync() {
  const auto reply = co_await Backend().Common().ClientGetLatestVersionAsync();
  LatestVersion = reply->LatestVersion;
  Outdated = IsOutdated(Common::VersionUtils::GetVersionString(), reply->LatestVersion.value_or(""));
}

static std::vector<std::int32_t> Parse(const std::string& version) {  // nothing when it is none
  std::vector<std::int32_t> numbers;
  for (const std::string_view part : eng::split(version, '.')) {
    const auto number = eng::numberIn<std::int32_t>(part);
    if (!number || *number < 0)
      return {};
    numbers.push_back(*number);
  }
  // "1.4.0" gives {1, 4, 0}; "7" has too few parts and gives an empty list.
  return numbers.size() < 2 || numbers.size() > 4 ? std::vector<std::int32_t>() : numbers;
}
bool VersionSystem::IsOutdated(const std::string& currentVersion, const std::string& actualVersion) {
  const auto current = Parse(currentVersion), actual = Parse(actualVersion);
  // An empty vector is less than a filled one, so without the checks an unreadable current version
  // would count as outdated.
  return !current.empty() && !actual.empty() && current < actual;
}
}  // namespace Quarnel::Client
