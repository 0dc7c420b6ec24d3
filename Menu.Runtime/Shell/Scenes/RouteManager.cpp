/*
 * Takes links, at the start and later, to the screens they name. HandleRoute() admits only listed
 * first names and starts one task per destination; OpenAsync() then waits for its turn, asks the
 * open screens, loads the menu and opens the route above it.
 */
#include "Menu.Runtime/Shell/Scenes/RouteManager.h"
#include <algorithm>
#include "Client/Game.h"
#include "Client/MatchModeSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"

namespace Quarnel::Menu {
CLASS(RouteManager, eng::Component) {}
CLASS(DeepLinkSettingsManager, eng::Component) {}

static constexpr const char* kLinked[] = {"hangar", "wallet", "store", "friends", "profile", "options", "matchmaking"};

void RouteManager::OnCreated() {
  auto& application = eng::the<eng::ApplicationServices>();
  whileAlive().on(application.linkOpened, [this](const std::string& url) { HandleRoute(Route::Parse(url)); });
  // Without a start address the path is one empty name, which is not in the list, so nothing
  // happens.
  HandleRoute(Route::Parse(application.startAddress));
}
// Needs at least one name in the path, as Parse() provides. A repeated link whose task still runs
// is dropped, yet counts as handled.
bool RouteManager::HandleRoute(const Route& route) {
  if (std::ranges::find(kLinked, route.Path[0]) == std::end(kLinked))
    return false;
  if (eng::Latest& same = _opening[route.Rest(0)]; !same.running())  // else it was a double click
    same = untilDestroyed(OpenAsync(route));
  return true;
}
static eng::Task<bool> IsOfferedAsync(std::string matchType) {
  const auto& modes = *Client::Game::Get<Client::MatchModeSystem>();
  // Has no time limit: a failed load keeps the link waiting until the modes are here.
  co_await eng::until([&modes] { return modes.Loaded().kind == Client::LoadState::Here; });
  const auto info = modes.GetMatchInfo(matchType);
  const bool isOffered = info && info->ClientDescription && !info->ClientDescription->Locked;
  if (!isOffered)
    eng::logWarning("a link leads to a kind of battle that is not offered: {}", matchType);
  co_return isOffered;
}
eng::Task<> RouteManager::OpenAsync(Route route) {
  const bool isProfile = route.Path[0] == "profile", isBattle = route.Path[0] == "matchmaking";
  // Also lengthens: "profile" alone becomes "profile" and "", so that the second name can be read
  // below. A bare "matchmaking" thus means the main menu.
  if (isProfile || isBattle)
    route.Path.resize(2);  // whose, and of which kind
  const bool isMainMenu = isBattle && route.Path[1].empty();
  if (isProfile && route.Path[1].empty()) {
    eng::logWarning("a link to a profile does not say whose");
    co_return;
  }
  if (isBattle && !isMainMenu && !co_await IsOfferedAsync(route.Path[1]))  // no reason to leave a match
    co_return;
  // A running change must end first, or the frames asked next could belong to a scene that is
  // already going. If they refuse, the link is dropped.
  co_await eng::until([] { return !GameManager::Instance().Changing(); });
  if (auto* frames = eng::Engine::current().first<FrameOpener>(); frames && !co_await frames->MayLeaveAsync())
    co_return;
  co_await GameManager::Instance().LoadMenuSceneAsync();
  co_await eng::until([] { return MenuViewChanger::MainMenuReady(); });
  if (!isMainMenu)
    FrameOpener::Current().Open(route.Rest(0));
}

void DeepLinkSettingsManager::becameActive() {
  // Every link does this, also one without settings.
  on(eng::the<eng::ApplicationServices>().linkOpened, [this](const std::string&) { run(RestoreAsync()); });
}
eng::Task<> DeepLinkSettingsManager::RestoreAsync() {
  co_await eng::nextFrame();  // the settings have taken the link's by then
  GlobalSettings::Instance().Restore();
}
}  // namespace Quarnel::Menu
