// Loads what the player will see next before a screen wants it: the pictures of their tanks, the large screens, and
// during a search the battle. The menu's scene has one.
#pragma once
#include "Api/Records/Tank.h"
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class ResourceManagerPrefetch : public Common::Singleton<ResourceManagerPrefetch> {
  DESCRIBED(ResourceManagerPrefetch)
 private:
  void becameActive() override;
  void Load(const Api::TankDto& tank);
  eng::Task<> ReadScreens() const;
  eng::Task<> ReadBattle() const;
  std::vector<std::string> _screens;  // set by the template, as is the next one
  const eng::Template* _mapRenderer = nullptr;
};
}  // namespace Quarnel::Menu
