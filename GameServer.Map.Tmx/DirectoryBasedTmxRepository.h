// Maps as files of any folder, for tools. Its map names are the names of those files that `MapFilter` takes.
#pragma once
#include <filesystem>
#include <functional>
#include "GameServer.Map.Tmx/ITmxResourceRepository.h"

namespace Quarnel::GameServer {
class DirectoryBasedTmxRepository final : public ITmxResourceRepository {
 public:
  using Filter = std::function<bool(const std::string& fileName)>;
  explicit DirectoryBasedTmxRepository(std::filesystem::path root, Filter mapFilter = {})
      : Root(std::move(root)), MapFilter(std::move(mapFilter)) {}
  const std::filesystem::path Root;
  const Filter MapFilter;

  std::optional<std::string> GetMap(const std::string& path) override;
  std::optional<std::string> GetTileSet(const std::string& path) override;
  Common::Texture GetImage(const std::string& path) override;
  std::vector<std::string> GetAllMapNames() override;  // in the order of the alphabet
};
}  // namespace Quarnel::GameServer
