/*
 * Reads maps and tile sets by name and keeps them. One repository fetches a text, has it parsed
 * and hands out a shared constant result, or throws an error with the file's name. The cache
 * before it asks only for what it doesn't hold yet. A tile set can be begun as a task in
 * `ReadTileSet` and fetched by `GetTileSet`, which then takes over the task.
 */
#include "GameServer.Map.Tmx/TmxMapRepository.h"
#include <fmt/format.h>
#include <stdexcept>
#include "Engine/Tasks/Workers.h"

namespace Quarnel::GameServer {
// `read(text)`, whose errors are told with the name of the file.
template <class Read>
static auto readFile(const char* kind, const std::string& name, const std::optional<std::string>& text, Read read) {
  if (!text)
    throw std::runtime_error(fmt::format("There is no {} \"{}\"{}", kind, name,
                                         name.ends_with(".tsx") ? " as JSON; export it in the editor" : ""));
  try {
    // The call inside `decltype` only names the type; the text is read once.
    return std::make_shared<const decltype(read(*text))>(read(*text));
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("The {} \"{}\" can't be read: {}", kind, name, error.what()));
  }
}
std::shared_ptr<const TmxMap> TmxMapRepository::GetMap(const std::string& name) {
  return readFile("map", name, _resources->GetMap(name), [this](auto& text) { return _parser->ParseMap(text); });
}
static std::shared_ptr<const TmxTileSet> readTileSet(const std::string& name, const std::optional<std::string>& text,
                                                     const ITmxMapParser& parser) {
  return readFile("tile set", name, text, [&](auto& json) { return parser.ParseTileSet(json); });
}
std::shared_ptr<const TmxTileSet> TmxMapRepository::GetTileSet(const std::string& name) {
  return readTileSet(name, _resources->GetTileSet(name), *_parser);
}
eng::Task<std::shared_ptr<const TmxTileSet>> TmxMapRepository::ReadTileSet(std::string name) {
  // The text is fetched here, before the work is handed over; only the parsing is left to it. The
  // lambda shares the parser, so it doesn't need this repository to stay alive.
  return eng::beside(
      [name, text = _resources->GetTileSet(name), parser = _parser] { return readTileSet(name, text, *parser); });
}

std::shared_ptr<const TmxMap> TmxMapRepositoryCache::GetMap(const std::string& name) {
  const auto known = _maps.find(name);
  // The right side of the assignment runs first, so an error leaves no empty entry behind.
  return known != _maps.end() ? known->second : _maps[name] = _source->GetMap(name);
}
std::shared_ptr<const TmxTileSet> TmxMapRepositoryCache::GetTileSet(const std::string& name) {
  if (const auto known = _tileSets.find(name); known != _tileSets.end())
    return known->second;
  // Takes the task out of `_reading`. If it fails, neither map holds the name, and the next call
  // asks the source again.
  const auto begun = _reading.extract(name);
  return _tileSets[name] = begun ? eng::the<eng::Workers>().outcome(begun.mapped()) : _source->GetTileSet(name);
}
eng::Task<std::shared_ptr<const TmxTileSet>> TmxMapRepositoryCache::ReadTileSet(std::string name) {
  if (const auto known = _tileSets.find(name); known != _tileSets.end())
    co_return known->second;
  auto& reading = _reading[name];
  // A new entry has no state yet. Later callers find the task begun and wait for the same one.
  if (!reading.state())
    reading = _source->ReadTileSet(name);
  co_return co_await reading;
}
Common::Texture TmxMapRepositoryCache::GetImage(const std::string& name) {
  // The local pointer keeps a new picture alive until the caller has it, as the map holds it only
  // weakly.
  Common::Texture image = _images[name].lock();
  if (!image)
    _images[name] = image = _source->GetImage(name);
  return image;
}
}  // namespace Quarnel::GameServer
