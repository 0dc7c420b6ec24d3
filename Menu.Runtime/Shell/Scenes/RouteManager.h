// Leads to the screens that links name, be it the one that started the program or one that reached it while it runs.
// Only the screens listed here can be opened from outside.
#pragma once
#include <map>
#include "Common/Singleton.h"
#include "Menu.Runtime/Shell/Scenes/Route.h"

namespace Quarnel::Menu {
class RouteManager : public Common::ResourceSingleton<RouteManager> {
  DESCRIBED(RouteManager)
 public:
  // Goes there once the player is signed in, out of a match if need be. False: no screen that a link may open.
  bool HandleRoute(const Route& route);

 protected:
  void OnCreated() override;

 private:
  eng::Task<> OpenAsync(Route route);
  std::map<std::string, eng::Latest> _opening;  // by where they lead
};

// A link may carry settings, "?sound.volume=0": they count until the next one, and are not stored.
class DeepLinkSettingsManager : public Common::Singleton<DeepLinkSettingsManager> {
  DESCRIBED(DeepLinkSettingsManager)
 protected:
  void becameActive() override;

 private:
  eng::Task<> RestoreAsync();
};
}  // namespace Quarnel::Menu
