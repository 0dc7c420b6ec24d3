/*
 * Spreads loading over time, in three independent strands that start when the component becomes
 * active. Tank pictures are loaded for the tanks already there and for each later change. Where
 * there are worker threads, the listed screens follow once the main menu is ready, and the
 * battle's resources whenever a search begins.
 */
#include "Menu.Runtime/ResourceManagerPrefetch.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Common/Resource/ResourceManager.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Tasks/Workers.h"
#include "GameServer.Map.Core/IMapInstanceService.h"
#include "Menu.Runtime/Match/Map/ClientMapRenderer.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"

namespace Quarnel::Menu {
CLASS(ResourceManagerPrefetch, eng::Component) {
  c.field("screens", &Self::_screens).field("mapRenderer", &Self::_mapRenderer);
}

static eng::Task<> LoadSprite(std::string url) {
  co_await Common::ResourceManager::Instance().LoadSpriteAsync(std::move(url));
}
static bool IsSearching() {
  const auto state = Client::Game::Get<Client::MatchmakingSystem>()->State();
  return state && Client::MatchmakingSystem::IsSearching(*state);
}

void ResourceManagerPrefetch::becameActive() {
  const auto& tanks = Client::Game::Get<Client::GarageSystem>()->Tanks;
  on(tanks, [this](const auto& change) {
    // A change may come without a value, and then there is no picture to load.
    if (change.value)
      Load(*change.value);
  });
  for (const auto& [id, tank] : tanks)
    Load(*tank);
  // Without worker threads only the tank pictures are loaded; neither screens nor battle are read
  // ahead.
  if (!eng::the<eng::Workers>().threads)  // no window, whose frames must be short
    return;
  run(ReadScreens());
  on(IsSearching, [this](bool yes) {
    if (yes)
      run(ReadBattle());
  });
}
void ResourceManagerPrefetch::Load(const Api::TankDto& tank) {
  if (tank.Image && tank.Image->Half && !tank.Image->Half->empty())
    run(LoadSprite(*tank.Image->Half));
}
eng::Task<> ResourceManagerPrefetch::ReadScreens() const {
  co_await eng::until(MenuViewChanger::MainMenuReady);
  for (const std::string& screen : _screens) {
    // Waits before each screen, the first included, so three of them take at least 0.9 seconds.
    co_await eng::delay(0.3);
    eng::Engine::current().library().load(screen);
  }
}
eng::Task<> ResourceManagerPrefetch::ReadBattle() const {
  constexpr double pause = 0.2;  // so that no frame has two of these to do, or the search to open as well
  ClientMapRenderer::ReadPictures(*_mapRenderer);
  co_await eng::delay(pause);
  eng::the<GameServer::IMapInstanceService>().Prepare();
  co_await eng::delay(pause);
  eng::Engine::current().library().load("scenes/GameScene.xml");
}
}  // namespace Quarnel::Menu
