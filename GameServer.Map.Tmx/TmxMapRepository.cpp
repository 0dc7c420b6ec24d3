#include "GameServer.Map.Tmx/TmxMapRepository.h"
#include <fmt/format.h>
#include <stdexcept>

namespace Quarnel::GameServer {
// `read(text)`, whose errors are told with the name of the file.
template <class Read>
static auto readFile(const char* kind, const std::string& name, const std::optional<std::string>& text, Read read) {
  if (!text)
    throw std::runtime_error(fmt::format("There is no {} \"{}\"{}", kind, name,
                                         name.ends_with(".tsx") ? " as JSON; export it in the editor" : ""));
  try {
    return std::make_shared<const decltype(read(*text))>(read(*text));
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("The {} \"{}\" can't be read: {}", kind, name, error.what()));
  }
}
std::shared_ptr<const TmxMap> TmxMapRepository::GetMap(const std::string& name) {
  return readFile("map", name, _resources->GetMap(name), [this](auto& text) { return _parser->ParseMap(text); });
}
std::shared_ptr<const TmxTileSet> TmxMapRepository::GetTileSet(const std::string& name) {
  return readFile("tile set", name, _resources->GetTileSet(name),
                  [this](auto& text) { return _parser->ParseTileSet(text); });
}

std::shared_ptr<const TmxMap> TmxMapRepositoryCache::GetMap(const std::string& name) {
  const auto known = _maps.find(name);
  return known != _maps.end() ? known->second : _maps[name] = _source->GetMap(name);
}
std::shared_ptr<const TmxTileSet> TmxMapRepositoryCache::GetTileSet(const std::string& name) {
  const auto known = _tileSets.find(name);
  return known != _tileSets.end() ? known->second : _tileSets[name] = _source->GetTileSet(name);
}
Common::Texture TmxMapRepositoryCache::GetImage(const std::string& name) {
  Common::Texture image = _images[name].lock();
  if (!image)
    _images[name] = image = _source->GetImage(name);
  return image;
}
}  // namespace Quarnel::GameServer
