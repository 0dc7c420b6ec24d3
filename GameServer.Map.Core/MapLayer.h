#pragma once
#include <optional>
#include <string>
#include <vector>
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
// A grid of tile ids.
class MapLayer {
 public:
  MapLayer(std::int32_t width, std::int32_t height)
      : Width(width), Height(height), Data(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}
  const std::int32_t Width, Height;
  std::vector<std::int32_t> Data;  // row by row from the top; 0: nothing there
  std::string Name;

  std::optional<std::int32_t> TryGetTileIdByPoint(std::int32_t x, std::int32_t y) const {  // none outside
    if (x < 0 || y < 0 || x >= Width || y >= Height)
      return {};
    return Data[static_cast<std::size_t>(PointToIndex(x, y))];
  }
  std::int32_t PointToIndex(std::int32_t x, std::int32_t y) const { return x + y * Width; }
  Point IndexToPoint(std::int32_t index) const { return {index % Width, index / Width}; }
};
}  // namespace Quarnel::GameServer
