#include "GameServer.Map.Tmx/MapInstanceService.h"
#include <fmt/format.h>
#include <stdexcept>
#include "GameServer.Map.Tmx/ResourceBasedTmxRepository.h"
#include "GameServer.Map.Tmx/TmxMapParserJson.h"

namespace Quarnel::GameServer {
// `read(text)`, whose errors are told with the name of the file.
template <class Read>
static auto readFile(const char* kind, const std::string& name, const std::optional<std::string>& text, Read read) {
  if (!text)
    throw std::runtime_error(fmt::format("There is no {} \"{}\"", kind, name));
  try {
    return read(*text);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("The {} \"{}\" can't be read: {}", kind, name, error.what()));
  }
}

MapInstanceService::MapInstanceService() : MapInstanceService(std::make_unique<ResourceBasedTmxRepository>("Maps")) {}

std::shared_ptr<const MapInstance> MapInstanceService::CreateMap(const std::string& name) {
  if (const auto known = _maps.find(name); known != _maps.end())
    return known->second;
  const auto map = readFile("map", name, _files->GetMap(name), [this](const std::string& text) {
    return TmxMapParserJson::ParseMap(text, [this](const std::string& source) -> auto& { return TileSet(source); });
  });
  return _maps[name] = map;
}
const MapTileSet& MapInstanceService::TileSet(const std::string& source) {
  if (const auto known = _tileSets.find(source); known != _tileSets.end())
    return known->second;
  return _tileSets[source] = readFile("tile set", source, _files->GetTileSet(source), TmxMapParserJson::ParseTileSet);
}
}  // namespace Quarnel::GameServer
