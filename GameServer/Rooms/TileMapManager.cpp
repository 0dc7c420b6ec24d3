#include "GameServer/Rooms/TileMapManager.h"
#include <algorithm>
#include "Engine/Base/Text.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Engine.h"
#include "GameServer.Map.Core/IMapInstanceService.h"

namespace Quarnel::GameServer {
void TileMapManager::RegisterTemplate(const eng::Template& tileMapTemplate) {
  _template = &tileMapTemplate;
  eng::the<eng::NetClient>().setInstances(
      tileMapTemplate, {[this](const eng::Template&) -> eng::SceneObject& { return Get().object(); },
                        [this](eng::SceneObject& object) { Release(*object.get<NetworkTileMap>()); }});
}
NetworkTileMap& TileMapManager::Get() {
  auto& map = *eng::Engine::current().make(*_template).get<NetworkTileMap>();
  map.whileAlive().on(map.onStartClient, [this](const TileMapRef& m) { OnTileMapStartClient(*m); });
  map.whileAlive().on(map.onRelease, [this](const TileMapRef& m) { Release(*m); });
  return map;
}
void TileMapManager::Release(NetworkTileMap& tileMap) {
  if (std::erase(_liveInstances, TileMapRef(&tileMap)))
    onStopClient(&tileMap);
  tileMap.object().destroy();
}
std::string TileMapManager::GetMapName(const std::string& wanted) {
  const auto names = eng::the<IMapInstanceService>().GetAllMapNames();
  if (names.empty() || std::ranges::find(names, wanted) != names.end())
    return wanted;
  const std::string& instead = eng::Context::current().random.oneOf(names);
  eng::logWarning("There is no map '{}': a random one takes its place, {}", wanted, instead);
  return instead;
}
void TileMapManager::CreateMap(NetworkTileMap& tileMap, const std::string& mapName) {
  eng::logInfo("CreateMap map_name={}", mapName);
  tileMap.CreateMap(eng::the<IMapInstanceService>().CreateMap(mapName));
}
void TileMapManager::OnTileMapStartClient(NetworkTileMap& tileMap) {
  if (tileMap.isClientOnly())
    try {
      CreateMap(tileMap, tileMap.mapName());
    } catch (const std::exception& e) {
      eng::logError("This client can't play on the map '{}': {}", tileMap.mapName(), e.what());
      return onMapMissing(eng::oneLine(tileMap.mapName(), 100));
    }
  _liveInstances.push_back(&tileMap);
  onStartClient(&tileMap);
}
}  // namespace Quarnel::GameServer
