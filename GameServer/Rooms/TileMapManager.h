// Makes the tile maps of rooms, and tells the views that draw them. `eng::the<TileMapManager>()`
#pragma once
#include "GameServer/Rooms/NetworkTileMap.h"

namespace Quarnel::GameServer {
class TileMapManager {
 public:
  using TileMapRef = eng::Ref<NetworkTileMap>;
  void RegisterTemplate(const eng::Template& tileMapTemplate);  // before a client connects or a room is made
  NetworkTileMap& Get();
  void Release(NetworkTileMap& tileMap);                     // destroys it
  static std::string GetMapName(const std::string& wanted);  // a random one when no list has it
  static void CreateMap(NetworkTileMap& tileMap, const std::string& mapName);
  const std::vector<TileMapRef>& LiveInstances() const { return _liveInstances; }  // that have started on a client
  eng::Event<TileMapRef> onStartClient, onStopClient;
  eng::Event<std::string> onMapMissing;  // with its name: this client never hears that the match is ready

 private:
  void OnTileMapStartClient(NetworkTileMap& tileMap);
  const eng::Template* _template = nullptr;
  std::vector<TileMapRef> _liveInstances;
};
}  // namespace Quarnel::GameServer
