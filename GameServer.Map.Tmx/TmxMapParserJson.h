#pragma once
#include "GameServer.Map.Tmx/TmxMap.h"

namespace Quarnel::GameServer {
// Errors tell which part of the text can't be read, and why.
class ITmxMapParser {
 public:
  virtual ~ITmxMapParser() = default;
  virtual TmxMap ParseMap(const std::string& text) const = 0;
  virtual TmxTileSet ParseTileSet(const std::string& text) const = 0;
};

// Names of members count without regard to case.
class TmxMapParserJson final : public ITmxMapParser {
 public:
  TmxMap ParseMap(const std::string& text) const override;
  TmxTileSet ParseTileSet(const std::string& text) const override;
};
}  // namespace Quarnel::GameServer
