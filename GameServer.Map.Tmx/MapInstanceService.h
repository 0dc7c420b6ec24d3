// Maps that were drawn with the Tiled editor. Each is read once: all who ask for a name share one map.
//
//   engine.provide<IMapInstanceService>(std::make_unique<MapInstanceService>());  // those in Resources/Maps
#pragma once
#include <map>
#include "GameServer.Map.Core/IMapInstanceService.h"
#include "GameServer.Map.Tmx/ITmxResourceRepository.h"

namespace Quarnel::GameServer {
class MapInstanceService final : public IMapInstanceService {
 public:
  MapInstanceService();
  explicit MapInstanceService(std::unique_ptr<ITmxResourceRepository> files) : _files(std::move(files)) {}

  std::vector<std::string> GetAllMapNames() override { return _files->GetAllMapNames(); }
  // An error names the map, the file and the place in it. Nothing is remembered then.
  std::shared_ptr<const MapInstance> CreateMap(const std::string& name) override;

 private:
  const MapTileSet& TileSet(const std::string& source);
  const std::unique_ptr<ITmxResourceRepository> _files;
  std::map<std::string, std::shared_ptr<const MapInstance>> _maps;
  std::map<std::string, MapTileSet> _tileSets;  // those in files of their own, by their paths
};
}  // namespace Quarnel::GameServer
