#include "Menu.Runtime/Match/Map/ClientMapRendererManager.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Menu {
CLASS(ClientMapRendererManager, eng::Component) {
  c.field("template", &Self::rendererTemplate);
  c.field("_showHiddenTiles", &Self::_showHiddenTiles);
}

void ClientMapRendererManager::created() {
  ClientMapRenderer::ReadPictures(*rendererTemplate);
  auto& maps = eng::the<GameServer::TileMapManager>();
  on(maps.onStartClient, [this](const Map& map) { OnTileMapStartClient(map); });
  on(maps.onStopClient, [this](const Map& map) { OnTileMapStopClient(map); });
  for (const Map& map : std::vector(maps.LiveInstances()))
    OnTileMapStartClient(map);
}
void ClientMapRendererManager::OnTileMapStartClient(const Map& map) {
  if (eng::Ref renderer = std::exchange(_left, {})) {  // its field is seen until this one is there
    _mapRenderers.emplace_back(map, renderer);
    renderer->BindTileMap(*map);
    return renderer->SetShowHiddenTiles(_showHiddenTiles);
  }
  eng::Ref renderer = eng::Engine::current().make(*rendererTemplate).get<ClientMapRenderer>();
  renderer->Init(*pool, *_camera, _showHiddenTiles);
  _mapRenderers.emplace_back(map, renderer);
  run(BindInNextFrame(map, renderer));
}
// This frame has read the map.
eng::Task<> ClientMapRendererManager::BindInNextFrame(Map map, eng::Ref<ClientMapRenderer> renderer) {
  co_await eng::nextFrame();
  if (map && renderer)
    renderer->BindTileMap(*map);
}
void ClientMapRendererManager::OnTileMapStopClient(const Map& map) {
  const auto found = std::ranges::find(_mapRenderers, map, &decltype(_mapRenderers)::value_type::first);
  if (found == _mapRenderers.end())
    return;
  const eng::Ref renderer = found->second;
  _mapRenderers.erase(found);
  if (!renderer)
    return;
  renderer->UnBindTileMap();
  if (_mapRenderers.empty()) {
    _left = renderer;
    return;
  }
  renderer->ReleaseLayer();
  renderer->object().destroy();
}
bool ClientMapRendererManager::AllPainted() const {
  return std::ranges::all_of(_mapRenderers, [](const auto& each) { return !each.second || each.second->IsPainted(); });
}
void ClientMapRendererManager::SetShowHiddenTiles(bool show) {
  if (std::exchange(_showHiddenTiles, show) != show)
    for (const auto& [map, renderer] : std::vector(_mapRenderers))
      renderer->SetShowHiddenTiles(show);
}
}  // namespace Quarnel::Menu
