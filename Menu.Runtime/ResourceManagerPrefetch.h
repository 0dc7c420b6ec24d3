// Loads the pictures of the player's tanks before a screen wants them. The menu's scene has one.
#pragma once
#include "Api/Records/Tank.h"
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class ResourceManagerPrefetch : public Common::Singleton<ResourceManagerPrefetch> {
  DESCRIBED(ResourceManagerPrefetch)
 private:
  void becameActive() override;
  void Load(const Api::TankDto& tank);
};
}  // namespace Quarnel::Menu
