/*
 * Keeps one bitmap up to date by comparing each draw list, cell by cell, with the one shown
 * before. show() hands the quads to place(), which folds each into a running sum for the cells it
 * touches; findDifferent() then gathers the cells whose sum or texture changed into areas, and
 * paint() fills those. The sums, the counts of texture changes and the held textures carry over
 * from one call to the next, so each result describes the step from the list before.
 */
#include "Engine/Draw/Repainter.h"
#include <bit>
#include <cmath>
#include <cstring>
#include <utility>
#include "Engine/Draw/Rasteriser.h"

namespace eng {
static constexpr int kWide = 128, kTall = 32;  // of a cell, in pixels: what is painted there stays in the cache
static constexpr int kJoined = 4;              // cells that are painted together
static constexpr int kAlone = 50'000;          // pixels for which waking others takes longer than painting

// Order counts: the rotation gives the same quads another sum when they are stacked differently,
// as it must, since that can change the picture.
static std::uint64_t joined(std::uint64_t sum, std::uint64_t next) {
  return (std::rotl(sum, 29) ^ next) * 0x9e3779b97f4a7c15;
}

// New cells start out stale, so the next list is painted in full. Cells are rounded up: 1366
// pixels need (1366 + 127) / 128 = 11 columns, the last only 86 pixels wide.
void Repainter::resize(int width, int height) {
  bitmap_ = std::make_unique<Bitmap>(width, height);
  columns_ = (width + kWide - 1) / kWide;
  lines_.assign(static_cast<std::size_t>((height + kTall - 1) / kTall), {});
  cells_.assign(lines_.size() * static_cast<std::size_t>(columns_), {});
}

const std::vector<Bitmap::Area>& Repainter::show(const DrawList& list) {
  if (!bitmap_ || bitmap_->width != list.width() || bitmap_->height != list.height())
    resize(list.width(), list.height());
  for (auto& line : lines_)
    line.clear();
  // The sum starts again at 0, which is also what a cell keeps that no quad touches. A cell that
  // has just become empty thus differs and is painted black.
  for (Cell& cell : cells_)
    cell.showed = std::exchange(cell.shows, 0);
  sees_.clear();
  for (const auto& call : list.calls()) {
    const Bitmap* texture = call.texture.get();
    const std::span<const Bitmap::Area> changes = texture->changes();
    const auto before = std::ranges::find(seen_, texture, &Seen::texture);
    // Relies on changes only being added at the end: if 3 of 5 were painted, the last 2 are fresh.
    // A texture that the list before lacked needs none, because its address already alters the
    // sums.
    const auto fresh = changes.subspan(before == seen_.end() ? changes.size() : before->changes);
    // The count goes into sees_, not seen_, so that a later call with the same texture still finds
    // the old one and marks its own cells too.
    if (std::ranges::find(sees_, texture, &Seen::texture) == sees_.end())
      sees_.push_back({texture, changes.size()});
    for (std::uint32_t first = call.first; first < call.end; first += 4)
      place(call, &list.vertices()[first], fresh);
  }
  seen_.swap(sees_);
  // Three full areas of 512 x 32 have 49,152 pixels and are painted here; a fourth makes 65,536
  // and brings in the crew. The areas do not overlap, so no two threads write the same pixel.
  if (findDifferent() < kAlone)
    std::ranges::for_each(painted_, [this](const Bitmap::Area& area) { paint(area); });
  else
    crew_.share(painted_.size(), [this](std::size_t i) { paint(painted_[i]); });
  // Exchanged only after the comparison: until then the textures of the list before had to live,
  // since the sums know them by address alone.
  held_.clear();
  for (const auto& call : list.calls())
    if (held_.empty() || held_.back() != call.texture)
      held_.push_back(call.texture);
  return painted_;
}
int Repainter::findDifferent() {
  painted_.clear();
  int pixels = 0;
  for (int line = 0; line < std::ssize(lines_); ++line)
    for (int column = 0; column < columns_;) {
      // Six different cells in a row become an area of four and one of two. An unchanged cell ends
      // the run and is skipped on the next round.
      const int first = column;
      for (; column < columns_ && column < first + kJoined; ++column) {
        Cell& cell = cells_[static_cast<std::size_t>(line * columns_ + column)];
        if (!cell.differs())
          break;
        cell.stale = false;
      }
      if (column == first) {
        ++column;
        continue;
      }
      const int x = first * kWide, y = line * kTall;
      painted_.push_back({x, y, std::min(column * kWide, bitmap_->width) - x, std::min(kTall, bitmap_->height - y)});
      pixels += painted_.back().width * painted_.back().height;
    }
  return pixels;
}

// Whether one of these changes lies in the part of the texture that the quad shows.
static bool showsOne(const Bitmap& texture, const DrawList::Vertex* q, std::span<const Bitmap::Area> changes) {
  if (changes.empty())
    return false;
  const auto wide = static_cast<float>(texture.width), tall = static_cast<float>(texture.height);
  const auto [left, right] = std::minmax({q[0].u, q[1].u, q[2].u, q[3].u});
  const auto [top, bottom] = std::minmax({q[0].v, q[1].v, q[2].v, q[3].v});
  // One texel more on each side, since smoothing can mix in neighbours: u from 0.25 to 0.5 of 256
  // texels gives 63 to 129.
  const Rect part{left * wide - 1, top * tall - 1, (right - left) * wide + 2, (bottom - top) * tall + 2};
  return std::ranges::any_of(changes, [&](const Bitmap::Area& area) {
    return part.overlaps({static_cast<float>(area.x), static_cast<float>(area.y), static_cast<float>(area.width),
                          static_cast<float>(area.height)});
  });
}
void Repainter::place(const DrawList::Call& call, const DrawList::Vertex* q, std::span<const Bitmap::Area> changes) {
  const auto [left, right] = std::minmax({q[0].x, q[1].x, q[2].x, q[3].x});
  const auto [top, bottom] = std::minmax({q[0].y, q[1].y, q[2].y, q[3].y});
  // Rounded outwards and cut to the bitmap: x from 100.4 to 130.2 gives 100 to 131, the end not
  // included, and so columns 0 and 1. The pointers into the list serve only the show() in
  // progress.
  const Quad quad{&call, q, std::max(0, static_cast<int>(left)),
                  std::min(bitmap_->width, static_cast<int>(std::ceil(right)))};
  const int first = std::max(0, static_cast<int>(top));
  const int end = std::min(bitmap_->height, static_cast<int>(std::ceil(bottom)));
  if (quad.left >= quad.right || first >= end)
    return;
  std::uint64_t words[4 * sizeof *q / 8];
  std::memcpy(words, q, sizeof words);
  // An aligned address has its lowest bit free, so smooth fits in there.
  std::uint64_t sum = reinterpret_cast<std::uintptr_t>(call.texture.get()) | call.smooth;
  for (const std::uint64_t word : words)
    sum = joined(sum, word);
  const bool stale = showsOne(*call.texture, q, changes);
  for (int line = first / kTall; line <= (end - 1) / kTall; ++line) {
    lines_[static_cast<std::size_t>(line)].push_back(quad);
    Cell* cells = &cells_[static_cast<std::size_t>(line * columns_)];
    for (int column = quad.left / kWide; column <= (quad.right - 1) / kWide; ++column) {
      cells[column].shows = joined(cells[column].shows, sum);
      cells[column].stale |= stale;
    }
  }
}

void Repainter::paint(const Bitmap::Area& area) const {
  // An area lies within one line of cells, so its y finds the quads and only left and right need a
  // test.
  for (int row = area.y; row < area.y + area.height; ++row)
    std::fill_n(bitmap_->row(row) + area.x, area.width, 0xff000000);
  for (const Quad& quad : lines_[static_cast<std::size_t>(area.y / kTall)])
    if (quad.left < area.x + area.width && quad.right > area.x)
      paintQuad(quad.corners, *quad.call, *bitmap_, area);
}
}  // namespace eng
