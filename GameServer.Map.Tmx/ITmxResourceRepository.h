// The files of maps, by their names. A missing one is nothing, not an error.
#pragma once
#include <optional>
#include <string>
#include <vector>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::GameServer {
class ITmxResourceRepository {
 public:
  virtual ~ITmxResourceRepository() = default;
  virtual std::optional<std::string> GetMap(const std::string& path) = 0;
  virtual std::optional<std::string> GetTileSet(const std::string& path) = 0;
  virtual Common::Texture GetImage(const std::string& path) = 0;
  virtual std::vector<std::string> GetAllMapNames() = 0;
};
}  // namespace Quarnel::GameServer
