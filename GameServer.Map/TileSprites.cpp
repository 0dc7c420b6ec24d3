#include "GameServer.Map/TileSprites.h"

namespace Quarnel::GameServer {
eng::Rect CalcRectFromGid(int countX, int countY, int id, int tileWidth, int tileHeight) {
  const int column = id % countX, row = id / countX;
  return {static_cast<float>(tileWidth * column), static_cast<float>(tileHeight * (countY - 1 - row)),
          static_cast<float>(tileWidth), static_cast<float>(tileHeight)};
}
void CreateTileSprites(TileSprites& sprites, const MapTileSet& tileSet, std::shared_ptr<const eng::Texture> texture) {
  const int countX = tileSet.TileWidth > 0 ? tileSet.ImageWidth / tileSet.TileWidth : 0;
  const int countY = tileSet.TileHeight > 0 ? tileSet.ImageHeight / tileSet.TileHeight : 0;
  if (countX == 0)
    return;
  const auto all = std::make_shared<std::vector<eng::Sprite>>();  // thousands, which share their memory
  all->reserve(tileSet.Tiles.size());
  for (const auto& [id, tile] : tileSet.Tiles) {
    const eng::Rect part = CalcRectFromGid(countX, countY, id, tileSet.TileWidth, tileSet.TileHeight);
    all->push_back({.texture = texture, .part = part, .pixelsPerUnit = part.width});
    sprites[id + tileSet.FirstGid] = std::shared_ptr<const eng::Sprite>(all, &all->back());
  }
}
}  // namespace Quarnel::GameServer
