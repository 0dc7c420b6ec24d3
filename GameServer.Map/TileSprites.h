// Cuts the pictures of tiles out of the one texture of all tile sets.
#pragma once
#include <map>
#include "Engine/Scene/Sprite.h"
#include "GameServer.Map.Core/MapTile.h"

namespace Quarnel::GameServer {
using TileSprites = std::map<std::int32_t, std::shared_ptr<const eng::Sprite>>;  // by the ids that layers hold

// In pixels from the lower left corner. Tile 0 is the first one of the uppermost row.
eng::Rect CalcRectFromGid(int countX, int countY, int id, int tileWidth, int tileHeight);
void CreateTileSprites(TileSprites& sprites, const MapTileSet& tileSet, std::shared_ptr<const eng::Texture> texture);
}  // namespace Quarnel::GameServer
