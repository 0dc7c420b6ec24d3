/*
 * Reads maps, tile sets and pictures from files below one folder and keeps nothing, so each
 * question goes to the disk again.
 */
#include "GameServer.Map.Tmx/DirectoryBasedTmxRepository.h"
#include <algorithm>
#include "Common/Resource/ITextureLoader.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Context.h"

namespace Quarnel::GameServer {
std::optional<std::string> DirectoryBasedTmxRepository::GetMap(const std::string& path) {
  return eng::readFile(Root / path);
}
std::optional<std::string> DirectoryBasedTmxRepository::GetTileSet(const std::string& path) {
  return eng::readFile(Root / path);
}
Common::Texture DirectoryBasedTmxRepository::GetImage(const std::string& path) {
  const auto bytes = eng::readFile(Root / path);
  return bytes ? eng::the<Common::ITextureLoader>().DecodeTexture(*bytes) : nullptr;
}
std::vector<std::string> DirectoryBasedTmxRepository::GetAllMapNames() {
  std::vector<std::string> names;
  // Looks at the folder itself, not at its subfolders. Without a filter no file counts as a map;
  // the check comes first because calling an empty `std::function` throws.
  for (const auto& entry : std::filesystem::directory_iterator(Root))
    if (const auto name = entry.path().filename().string(); MapFilter && entry.is_regular_file() && MapFilter(name))
      names.push_back(name);
  // `directory_iterator` promises no order, so the sort makes the list repeatable.
  std::ranges::sort(names);
  return names;
}
}  // namespace Quarnel::GameServer
