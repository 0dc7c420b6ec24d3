// The tiles of a map as one picture, as large as the screen shows it: drawn singly, tiles would show seams. A block of
// 8 x 8 cells is painted at 32 pixels a cell and then scaled, and painted again only when a tile in it has changed.
#pragma once
#include <vector>
#include "Engine/Draw/Bitmap.h"
#include "Engine/Draw/DrawList.h"

namespace Quarnel::GameServer {
class MapPicture {
 public:
  static constexpr int kBlock = 8, kPixels = 32;  // cells, and pixels of one

  MapPicture(int width, int height);  // in cells
  // The ground below all tiles: a picture with 32 pixels a cell, which begins at the upper left corner.
  void SetGround(std::shared_ptr<const eng::Texture> ground);
  // The sprite fills one cell, moved by `offset` to the right and up. None: an empty cell.
  void SetTile(int index, std::shared_ptr<const eng::Sprite> sprite, eng::Vec2 offset = {});

  // Brings the picture up to date. Another size takes a new bitmap, and some hundredths of a second: each call paints
  // so many blocks of it, empty ones aside. False until it is complete; meanwhile the one before stays, if there is
  // one.
  bool Refresh(float pixelsPerCell, int blocks = 1 << 30);
  const std::shared_ptr<eng::Bitmap>& Bitmap() const { return _bitmap; }
  // The parts of the bitmap in which something is seen.
  const std::vector<eng::Rect>& Parts() const { return _parts; }

 private:
  struct Tile {
    std::shared_ptr<const eng::Sprite> sprite;
    eng::Vec2 offset;
  };
  struct Block {
    bool stale = true;
    eng::Rect filled{};  // where in the bitmap something is seen
  };
  struct Share {  // of some pixels of the large picture in one of the small one
    int first;
    std::vector<std::uint32_t> parts;  // of 256 together
  };
  static std::vector<Share> Shares(int cells, int pixels);
  void MarkAround(int x, int y);
  bool PaintBlock(eng::Bitmap& onto, int blockX, int blockY);  // false: it is empty
  struct Cells {
    int left, top, right, bottom;
    int wide() const { return (right - left) * kPixels; }
    int tall() const { return (bottom - top) * kPixels; }
  };
  void List(const Cells& cells);
  eng::Rect Shrink(const eng::Bitmap& large, const Cells& cells, eng::Bitmap& onto, const eng::Bitmap::Area& part);
  eng::Rect PartOf(const eng::Bitmap& bitmap, int blockX, int blockY) const;
  const int _width, _height, _columns, _rows;
  int _reach = 0;  // how many cells further than their own some tiles are drawn
  std::shared_ptr<const eng::Texture> _ground;
  std::vector<Tile> _tiles;
  std::vector<Block> _blocks;
  std::vector<Share> _across, _down;
  std::shared_ptr<eng::Bitmap> _bitmap, _next;  // `_next`: while it is being painted
  std::vector<eng::Rect> _parts;
  eng::DrawList _list;                 // kept for its memory
  std::vector<std::uint32_t> _narrow;  // the same; the large picture, scaled across
};
}  // namespace Quarnel::GameServer
