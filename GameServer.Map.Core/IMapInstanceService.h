#pragma once
#include <memory>
#include "GameServer.Map.Core/MapInstance.h"

namespace Quarnel::GameServer {
// The catalogue of maps: `eng::the<IMapInstanceService>()`. The program that starts the engine provides one.
class IMapInstanceService {
 public:
  virtual ~IMapInstanceService() = default;
  virtual std::shared_ptr<const MapInstance> CreateMap(const std::string& mapName) = 0;  // an error tells what is wrong
  virtual std::vector<std::string> GetAllMapNames() = 0;
  virtual void Prepare() {}  // reads what all maps share, beside the frame loop: the next `CreateMap` is quick
};
}  // namespace Quarnel::GameServer
