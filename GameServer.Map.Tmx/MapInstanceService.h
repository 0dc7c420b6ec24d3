#pragma once
#include "GameServer.Map.Core/IMapInstanceService.h"
#include "GameServer.Map.Tmx/TmxMapRepository.h"

namespace Quarnel::GameServer {
// Makes maps of what the Tiled editor wrote: of a map's first tile layer, and of its tile sets. What a map has besides
// is left out; where a player would miss it, the log says so.
class MapInstanceService final : public IMapInstanceService {
 public:
  explicit MapInstanceService(std::shared_ptr<ITmxMapRepository> tmxMapRepository)
      : _repository(std::move(tmxMapRepository)) {}
  std::shared_ptr<const MapInstance> CreateMap(const std::string& mapName) override;
  std::vector<std::string> GetAllMapNames() override { return _repository->GetAllMapNames(); }
  void Prepare() override;

 private:
  const std::shared_ptr<ITmxMapRepository> _repository;
};

// Asks another service once for each map.
class MapInstanceServiceCache : public IMapInstanceService {
 public:
  explicit MapInstanceServiceCache(std::shared_ptr<IMapInstanceService> source) : _source(std::move(source)) {}
  std::shared_ptr<const MapInstance> CreateMap(const std::string& mapName) override;
  std::vector<std::string> GetAllMapNames() override { return _source->GetAllMapNames(); }
  void Prepare() override { _source->Prepare(); }

 private:
  const std::shared_ptr<IMapInstanceService> _source;
  std::map<std::string, std::shared_ptr<const MapInstance>> _maps;
};

// The catalogue of a running program: all of the above, from the files to the cache.
//
//   engine.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());  // those in Resources/Maps
class MapInstanceServiceObject final : public MapInstanceServiceCache {
 public:
  MapInstanceServiceObject();
  explicit MapInstanceServiceObject(std::shared_ptr<ITmxResourceRepository> resourceRepository);
};
}  // namespace Quarnel::GameServer
