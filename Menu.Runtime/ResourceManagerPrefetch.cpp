#include "Menu.Runtime/ResourceManagerPrefetch.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Common/Resource/ResourceManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(ResourceManagerPrefetch, eng::Component) {}

static eng::Task<> LoadSprite(std::string url) {
  co_await Common::ResourceManager::Instance().LoadSpriteAsync(std::move(url));
}

void ResourceManagerPrefetch::becameActive() {
  const auto& tanks = Client::Game::Get<Client::GarageSystem>()->Tanks;
  on(tanks, [this](const auto& change) {
    if (change.value)
      Load(*change.value);
  });
  for (const auto& [id, tank] : tanks)
    Load(*tank);
}
void ResourceManagerPrefetch::Load(const Api::TankDto& tank) {
  if (tank.Image && tank.Image->Half && !tank.Image->Half->empty())
    run(LoadSprite(*tank.Image->Half));
}
}  // namespace Quarnel::Menu
