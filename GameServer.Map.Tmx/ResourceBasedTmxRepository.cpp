/*
 * Serves maps, tile sets and pictures from the engine's resources, after turning each file name
 * into a resource name without its extension. The list of maps is itself a text resource, one name
 * a line.
 */
#include "GameServer.Map.Tmx/ResourceBasedTmxRepository.h"
#include <algorithm>
#include <filesystem>
#include "Common/Resource/ITextureLoader.h"
#include "Engine/Application/Resources.h"
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"

namespace Quarnel::GameServer {
// With the root "Maps", `..\Tiles\ground.png` becomes `Tiles/ground`. Backslashes must go first,
// since only Windows takes them for separators.
std::string ResourceBasedTmxRepository::GetFullPath(std::string path) const {
  std::ranges::replace(path, '\\', '/');
  return (std::filesystem::path(Root) / path).lexically_normal().replace_extension().string();
}
std::optional<std::string> ResourceBasedTmxRepository::GetMap(const std::string& path) {
  const std::string full = GetFullPath(path);
  // Checked after the dots are resolved, so `../Other/a` is no map. Tile sets and pictures may lie
  // outside the root.
  return full.starts_with(Root + "/") ? eng::the<eng::Resources>().text(full) : std::nullopt;
}
std::optional<std::string> ResourceBasedTmxRepository::GetTileSet(const std::string& path) {
  return eng::the<eng::Resources>().text(GetFullPath(path));
}
Common::Texture ResourceBasedTmxRepository::GetImage(const std::string& path) {
  const auto bytes = eng::the<eng::Resources>().bytes(GetFullPath(path), eng::ResourceKind::Picture);
  return bytes ? eng::the<Common::ITextureLoader>().DecodeTexture(*bytes) : nullptr;
}
std::vector<std::string> ResourceBasedTmxRepository::GetAllMapNames() {
  std::string list = eng::the<eng::Resources>().text(Root + "/MapList").value_or("");
  // Windows line ends turn into extra empty lines, which the loop drops.
  std::ranges::replace(list, '\r', '\n');
  std::vector<std::string> names;
  for (const std::string_view line : eng::split(list, '\n'))
    if (!line.empty())
      names.emplace_back(line);
  return names;
}
}  // namespace Quarnel::GameServer
