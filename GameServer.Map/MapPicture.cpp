/*
 * Paints the map in blocks and repeats only those marked stale. Setting the ground or a tile just
 * marks blocks; `Refresh` paints them. For each, `List` collects what is drawn there, the
 * rasteriser paints it large, and `Shrink` mixes it down with the weights that `Shares` worked out
 * for the current size. Cells and bitmap rows count from the top, rectangles from the bottom, so y
 * is turned over between them. Blocks share `_list` and `_narrow` and must be painted one after
 * another.
 */
#include "GameServer.Map/MapPicture.h"
#include <cmath>
#include <utility>
#include "Engine/Draw/Rasteriser.h"

namespace Quarnel::GameServer {
using Pixel = std::uint32_t;

// Rounds the blocks up: 20 cells give (20 + 7) / 8 = 3, the last with only 4 cells.
MapPicture::MapPicture(int width, int height)
    : _width(width),
      _height(height),
      _columns((width + kBlock - 1) / kBlock),
      _rows((height + kBlock - 1) / kBlock),
      _tiles(static_cast<std::size_t>(width * height)),
      _blocks(static_cast<std::size_t>(_columns * _rows)) {}

void MapPicture::SetGround(std::shared_ptr<const eng::Texture> ground) {
  _ground = std::move(ground);
  for (Block& block : _blocks)
    block.stale = true;
}
void MapPicture::SetTile(int index, std::shared_ptr<const eng::Sprite> sprite, eng::Vec2 offset) {
  // Must grow before `MarkAround` uses it: an offset of -1.25 makes it 2. It never shrinks, so
  // replacing a tile that reached far also marks the blocks where its old pixels are.
  _reach = std::max(_reach, static_cast<int>(std::ceil(std::max(std::abs(offset.x), std::abs(offset.y)))));
  _tiles[static_cast<std::size_t>(index)] = {std::move(sprite), offset};
  MarkAround(index % _width, index / _width);
}
void MapPicture::MarkAround(int x, int y) {
  const int reach = _reach + 1;  // pixels at the edge of a block are mixed from both sides
  // With no offsets, a change at x = 7 marks the columns 6 / 8 = 0 to 8 / 8 = 1, so the neighbour
  // is painted again too.
  for (int row = std::max(0, y - reach) / kBlock; row <= std::min(_height - 1, y + reach) / kBlock; ++row)
    for (int column = std::max(0, x - reach) / kBlock; column <= std::min(_width - 1, x + reach) / kBlock; ++column)
      _blocks[static_cast<std::size_t>(column + row * _columns)].stale = true;
}

// Each small pixel is the mean of what it covers.
std::vector<MapPicture::Share> MapPicture::Shares(int cells, int pixels) {
  std::vector<Share> all;
  // One cell on 20 pixels gives a ratio of 1.6. The first small pixel takes 160 and 96 parts of
  // the large pixels 0 and 1, the second 64, 160 and 32 of 1 to 3.
  const double ratio = static_cast<double>(cells * kPixels) / pixels;
  for (int i = 0; i < pixels; ++i) {
    const double from = i * ratio, to = std::min((i + 1) * ratio, static_cast<double>(cells * kPixels));
    Share& share = all.emplace_back(static_cast<int>(from));
    Pixel given = 0;
    for (int at = share.first; given < 256; ++at) {
      const double until = std::min(at + 1.0, to);
      // `sum` is the rounded running total and each part a difference of two, so rounding errors
      // don't add up and the parts make exactly 256. The tolerance keeps a tiny error in `to` from
      // adding one more large pixel.
      const Pixel sum = at + 1 >= to - 1e-6 ? 256 : static_cast<Pixel>(std::lround((until - from) / ratio * 256));
      share.parts.push_back(sum - given);
      given = sum;
    }
  }
  return all;
}
bool MapPicture::Refresh(float pixelsPerCell, int blocks) {
  // A cell has at least one pixel, however small the window: blocks know no more of their neighbours.
  const int width = std::max(_width, static_cast<int>(std::lround(static_cast<float>(_width) * pixelsPerCell)));
  const int height = std::max(_height, static_cast<int>(std::lround(static_cast<float>(_height) * pixelsPerCell)));
  // Compares with the bitmap in progress, if there is one, so repeated calls for the same size
  // carry on instead of starting again.
  const auto& latest = _next ? _next : _bitmap;
  if (!latest || latest->width != width || latest->height != height) {
    _next = std::make_shared<eng::Bitmap>(width, height);
    _across = Shares(_width, width);
    _down = Shares(_height, height);
    for (Block& block : _blocks)
      block.stale = true;
  }
  bool changed = false;
  for (int i = 0; i < _columns * _rows; ++i) {
    if (!_blocks[static_cast<std::size_t>(i)].stale)
      continue;
    // The limit holds only for a new bitmap. Changes to the one on show are painted at once, and
    // `blocks` may then fall below 0. Painted blocks are no longer stale, so the next call goes on
    // from here.
    if (_next && blocks == 0)
      return false;
    blocks -= PaintBlock(_next ? *_next : *_bitmap, i % _columns, i / _columns);
    changed = true;
  }
  if (_next)
    _bitmap = std::exchange(_next, nullptr);
  if (!changed)
    return true;
  // Waits until the picture is complete: before that, `filled` may already speak of `_next`, while
  // `_parts` must fit `_bitmap`.
  _parts.clear();
  for (const Block& block : _blocks) {
    const eng::Rect& part = block.filled;
    if (part.width == 0)
      continue;
    if (!_parts.empty() && _parts.back().y == part.y && _parts.back().height == part.height &&
        _parts.back().right() == part.x)
      _parts.back().width += part.width;  // grounds become rows of blocks
    else
      _parts.push_back(part);
  }
  return true;
}
eng::Rect MapPicture::PartOf(const eng::Bitmap& bitmap, int blockX, int blockY) const {
  // Neighbours work out their common edge with the same formula, so rounding leaves neither gap
  // nor overlap. For 20 cells on 50 pixels the edges are 0, 20, 40 and 50.
  const auto edge = [](int block, int cells, int pixels) {
    return static_cast<float>(std::min(block * kBlock, cells) * pixels / cells);
  };
  const float left = edge(blockX, _width, bitmap.width), right = edge(blockX + 1, _width, bitmap.width);
  const float top = edge(blockY, _height, bitmap.height), bottom = edge(blockY + 1, _height, bitmap.height);
  return {left, static_cast<float>(bitmap.height) - bottom, right - left, bottom - top};
}

// Weighs two channels at once, each in 16 bits. As the parts make 256, a channel reaches at most
// 255 * 256 + 128 = 65408 and can't spill into the next. The 128 rounds to the nearest value.
static Pixel mean(const Pixel* from, std::size_t step, const std::vector<Pixel>& parts) {
  constexpr Pixel kEven = 0x00ff00ff, kHalf = 0x00800080;
  Pixel even = kHalf, odd = kHalf;
  for (const Pixel part : parts) {
    even += (*from & kEven) * part;
    odd += (*from >> 8 & kEven) * part;
    from += step;
  }
  return (even >> 8 & kEven) | (odd & ~kEven);
}
// The cells at 32 pixels each, with whatever reaches into them.
void MapPicture::List(const Cells& cells) {
  const eng::Rect all{0, 0, static_cast<float>(cells.wide()), static_cast<float>(cells.tall())};
  _list.clear(cells.wide(), cells.tall());
  if (_ground)
    _list.add(_ground,
              {static_cast<float>(cells.left * kPixels), static_cast<float>(_ground->height - cells.bottom * kPixels),
               all.width, all.height},
              all, {}, all);
  // Looks `_reach` cells further out, since tiles there may be drawn into these cells.
  for (int y = std::max(0, cells.top - _reach); y < std::min(_height, cells.bottom + _reach); ++y)
    for (int x = std::max(0, cells.left - _reach); x < std::min(_width, cells.right + _reach); ++x) {
      const Tile& tile = _tiles[static_cast<std::size_t>(x + y * _width)];
      if (!tile.sprite)
        continue;
      // Turns y over: with `bottom` at 9, row 8 lands at 0 and row 0 at 8.
      const eng::Vec2 corner =
          eng::Vec2{static_cast<float>(x - cells.left), static_cast<float>(cells.bottom - 1 - y)} + tile.offset;
      const float size = kPixels;
      _list.add(tile.sprite->texture, tile.sprite->part, {corner.x * size, corner.y * size, size, size}, {}, all);
    }
}
// Mixes that picture down into a part of the map's, first its rows, then its columns. Returns what isn't clear there.
eng::Rect MapPicture::Shrink(const eng::Bitmap& large, const Cells& cells, eng::Bitmap& onto,
                             const eng::Bitmap::Area& part) {
  const int x0 = part.x, x1 = part.x + part.width, y0 = part.y, y1 = part.y + part.height;
  const auto width = static_cast<std::size_t>(part.width);
  _narrow.resize(width * static_cast<std::size_t>(large.height));
  for (int y = 0; y < large.height; ++y)
    for (int x = x0; x < x1; ++x) {
      const Share& share = _across[static_cast<std::size_t>(x)];
      // Shares count from the map's left edge, the large picture from `cells.left`: for the second
      // block that is cell 7, so 224 pixels are taken off.
      _narrow[static_cast<std::size_t>(y) * width + static_cast<std::size_t>(x - x0)] =
          mean(large.row(y) + share.first - cells.left * kPixels, 1, share.parts);
    }
  // The bounds start inside out, so they stay that way if all pixels are clear.
  int seenLeft = x1, seenRight = x0, seenTop = y1, seenBottom = y0;
  for (int y = y0; y < y1; ++y) {
    const Share& share = _down[static_cast<std::size_t>(y)];
    const Pixel* from = &_narrow[static_cast<std::size_t>(share.first - cells.top * kPixels) * width];
    for (int x = x0; x < x1; ++x) {
      const Pixel pixel = onto.row(y)[x] = mean(from++, width, share.parts);
      if (pixel == 0)
        continue;
      seenLeft = std::min(seenLeft, x);
      seenRight = std::max(seenRight, x + 1);
      seenTop = std::min(seenTop, y);
      seenBottom = y + 1;
    }
  }
  if (seenLeft >= seenRight)
    return {};
  return {static_cast<float>(seenLeft), static_cast<float>(onto.height - seenBottom),
          static_cast<float>(seenRight - seenLeft), static_cast<float>(seenBottom - seenTop)};
}
bool MapPicture::PaintBlock(eng::Bitmap& onto, int blockX, int blockY) {
  Block& block = _blocks[static_cast<std::size_t>(blockX + blockY * _columns)];
  // Also empties `filled`, so a block whose last tile has gone drops out of `_parts`.
  block = {.stale = false};
  // A small pixel covers at most one cell, so the rim is enough for shares that cross the block's
  // edge.
  const Cells cells{.left = std::max(0, blockX * kBlock - 1),  // with a rim of one cell
                    .top = std::max(0, blockY * kBlock - 1),
                    .right = std::min(_width, (blockX + 1) * kBlock + 1),
                    .bottom = std::min(_height, (blockY + 1) * kBlock + 1)};
  List(cells);
  const eng::Rect place = PartOf(onto, blockX, blockY);
  const eng::Bitmap::Area part{static_cast<int>(place.x), onto.height - static_cast<int>(place.top()),
                               static_cast<int>(place.width), static_cast<int>(place.height)};
  const bool isEmpty = _list.calls().empty();
  if (isEmpty) {
    // The bitmap may still show what was here before.
    for (int y = part.y; y < part.y + part.height; ++y)
      std::fill_n(onto.row(y) + part.x, part.width, Pixel{});
  } else {
    eng::Bitmap large(cells.wide(), cells.tall());
    eng::paint(_list, large);
    block.filled = Shrink(large, cells, onto, part);
  }
  onto.changed(part);
  return !isEmpty;
}
}  // namespace Quarnel::GameServer
