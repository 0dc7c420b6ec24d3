// One map as it was drawn: a grid of tile ids, and what each id means. Nobody changes it once it is loaded.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
enum class DestructibleType : std::int32_t { Indestructible, Destructible, DestructibleWithBonus };

struct MapTile {
  std::int32_t Id = 0;  // within its tile set
  float DownSpeed = 0;  // factor of the speed on it; 0: none
  bool Hide = false;    // not drawn
  bool Respawn = false;
  bool Pivot = false;  // the one cell that stands for a feature of several
  bool TeamBase = false, FlagBase = false, FlagSpawn = false;
  std::int32_t Team = 0;  // 0: everybody's
  DestructibleType Destructible = DestructibleType::Indestructible;
  std::optional<bool> CanBulletMove;  // absent: as CanMove
  std::optional<bool> CanMove;        // tanks; absent: yes
  std::optional<std::string> Animation, Rect;
  std::int32_t Distraction = 0;  // 4: falls together with the tile behind it
  std::int32_t SortLayer = 0;    // above 0 it covers tanks
  float OffsetX = 0, OffsetY = 0;
};

struct MapTileSet {
  std::int32_t FirstGid = 1;                                                    // the id of its tile 0 in layers
  std::int32_t ImageWidth = 0, ImageHeight = 0, TileWidth = 0, TileHeight = 0;  // pixels
  std::map<std::int32_t, MapTile> Tiles;                                        // those that say something
};

class MapLayer {
 public:
  MapLayer(std::int32_t width, std::int32_t height)
      : Width(width), Height(height), Data(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}
  const std::int32_t Width, Height;
  std::vector<std::int32_t> Data;  // row by row from the top; 0: nothing there
  std::string Name;
  std::optional<std::int32_t> TryGetTileIdByPoint(std::int32_t x, std::int32_t y) const {
    if (x < 0 || y < 0 || x >= Width || y >= Height)
      return {};
    return Data[static_cast<std::size_t>(PointToIndex(x, y))];
  }
  std::int32_t PointToIndex(std::int32_t x, std::int32_t y) const { return x + y * Width; }
  Point IndexToPoint(std::int32_t index) const { return {index % Width, index / Width}; }
};

class MapInstance {
 public:
  MapInstance(MapLayer mapLayer, std::vector<MapTileSet> tileSets);
  const MapLayer& Layer() const { return _layer; }
  const std::vector<MapTileSet>& TileSets() const { return _tileSets; }
  const MapTile* TryGetTileById(std::int32_t id) const {  // none when no tile set says anything of it
    return id >= 0 && id < std::ssize(_byId) ? _byId[static_cast<std::size_t>(id)] : nullptr;
  }

 private:
  MapLayer _layer;
  std::vector<MapTileSet> _tileSets;
  std::vector<const MapTile*> _byId;  // of all ids that a layer can hold
};
}  // namespace Quarnel::GameServer
