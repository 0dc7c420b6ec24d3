// Maps among the built-in resources, in the folder `Root`. The text MapList there names them, one a line. Extensions in
// names don't count: "desert.tmx" is desert.json.
#pragma once
#include "GameServer.Map.Tmx/ITmxResourceRepository.h"

namespace Quarnel::GameServer {
class ResourceBasedTmxRepository final : public ITmxResourceRepository {
 public:
  explicit ResourceBasedTmxRepository(std::string root) : Root(std::move(root)) {}
  const std::string Root;

  // Never outside of `Root`: the name may come from a server.
  std::optional<std::string> GetMap(const std::string& path) override;
  std::optional<std::string> GetTileSet(const std::string& path) override;  // maps may share those of other folders
  Common::Texture GetImage(const std::string& path) override;
  std::vector<std::string> GetAllMapNames() override;

 private:
  std::string GetFullPath(std::string path) const;
};
}  // namespace Quarnel::GameServer
