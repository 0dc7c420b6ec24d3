// Maps and tile sets by their names, read from their texts.
#pragma once
#include <map>
#include <memory>
#include "Engine/Tasks/Task.h"
#include "GameServer.Map.Tmx/ITmxResourceRepository.h"
#include "GameServer.Map.Tmx/TmxMapParserJson.h"

namespace Quarnel::GameServer {
class ITmxMapRepository {
 public:
  virtual ~ITmxMapRepository() = default;
  virtual std::shared_ptr<const TmxMap> GetMap(const std::string& name) = 0;  // what is missing is an error
  virtual std::shared_ptr<const TmxTileSet> GetTileSet(const std::string& name) = 0;
  virtual eng::Task<std::shared_ptr<const TmxTileSet>> ReadTileSet(std::string name) = 0;  // beside the frame loop
  virtual Common::Texture GetImage(const std::string& name) = 0;  // none: there is no such picture
  virtual std::vector<std::string> GetAllMapNames() = 0;
};

class TmxMapRepository final : public ITmxMapRepository {
 public:
  TmxMapRepository(std::shared_ptr<ITmxResourceRepository> resourceRepository, std::shared_ptr<ITmxMapParser> mapParser)
      : _resources(std::move(resourceRepository)), _parser(std::move(mapParser)) {}
  std::shared_ptr<const TmxMap> GetMap(const std::string& name) override;
  std::shared_ptr<const TmxTileSet> GetTileSet(const std::string& name) override;
  eng::Task<std::shared_ptr<const TmxTileSet>> ReadTileSet(std::string name) override;
  Common::Texture GetImage(const std::string& name) override { return _resources->GetImage(name); }
  std::vector<std::string> GetAllMapNames() override { return _resources->GetAllMapNames(); }

 private:
  const std::shared_ptr<ITmxResourceRepository> _resources;
  const std::shared_ptr<ITmxMapParser> _parser;
};

// Asks another repository once for each name. Pictures are remembered for as long as somebody holds them.
class TmxMapRepositoryCache final : public ITmxMapRepository {
 public:
  explicit TmxMapRepositoryCache(std::shared_ptr<ITmxMapRepository> source) : _source(std::move(source)) {}
  std::shared_ptr<const TmxMap> GetMap(const std::string& name) override;
  std::shared_ptr<const TmxTileSet> GetTileSet(const std::string& name) override;  // waits for one that is being read
  eng::Task<std::shared_ptr<const TmxTileSet>> ReadTileSet(std::string name) override;
  Common::Texture GetImage(const std::string& name) override;
  std::vector<std::string> GetAllMapNames() override { return _source->GetAllMapNames(); }

 private:
  const std::shared_ptr<ITmxMapRepository> _source;
  std::map<std::string, std::shared_ptr<const TmxMap>> _maps;
  std::map<std::string, std::shared_ptr<const TmxTileSet>> _tileSets;
  std::map<std::string, eng::Task<std::shared_ptr<const TmxTileSet>>> _reading;
  std::map<std::string, std::weak_ptr<const eng::Texture>> _images;
};
}  // namespace Quarnel::GameServer
