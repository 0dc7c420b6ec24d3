// The meaning of a tile to a match. Only the loader of maps sets these.
#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>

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
  std::optional<bool> CanBulletMove = {};  // absent: as CanMove
  std::optional<bool> CanMove = {};        // tanks; absent: yes
  std::optional<std::string> Animation = {};
  static constexpr std::int32_t kFallsWithTheRowBefore = 4;
  std::int32_t Distraction = 0;          // or kFallsWithTheRowBefore
  std::optional<std::string> Rect = {};  // "k/n": the k-th of n equal parts of each frame of the animation
  std::int32_t SortLayer = 0;            // tanks stand at 5; above 0 it counts as overlapping them
  float OffsetX = 0, OffsetY = 0;        // where it is drawn, in cells to the right and up
  // The tiles of its set that look as this one does beside a gap: above, to the right, below, to the left. -1: the
  // same.
  std::array<std::int32_t, 4> BesideGap{-1, -1, -1, -1};
};

struct MapTileSet {
  std::int32_t FirstGid = 1;                                                    // the id of its tile 0 in layers
  std::int32_t ImageWidth = 0, ImageHeight = 0, TileWidth = 0, TileHeight = 0;  // pixels
  std::map<std::int32_t, MapTile> Tiles = {};  // by the id within the set; those that the set lists
};
}  // namespace Quarnel::GameServer
