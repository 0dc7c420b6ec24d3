// A picture that the processor paints again and again, for machines without a graphics card. It is cut into cells, and
// only those are painted in which something differs from the list before: nobody reports what has changed.
#pragma once
#include "Engine/Draw/Crew.h"
#include "Engine/Draw/DrawList.h"

namespace eng {
class Repainter {
 public:
  explicit Repainter(std::size_t helpers = 0) : crew_(helpers) {}  // threads beside the caller's

  // The picture of this list, on black. Returns where it differs from the one before.
  const std::vector<Bitmap::Area>& show(const DrawList& list);
  const Bitmap& bitmap() const { return *bitmap_; }

 private:
  struct Quad {
    const DrawList::Call* call;
    const DrawList::Vertex* corners;
    int left, right;  // pixels that it may touch
  };
  struct Cell {
    std::uint64_t shows = 0, showed = 0;  // sums of all quads that touch it, in their order
    bool stale = true;                    // a texture has changed there
    bool differs() const { return stale || shows != showed; }
  };
  struct Seen {  // a texture of the list before
    const Bitmap* texture;
    std::size_t changes;  // of it that have been painted
  };
  void resize(int width, int height);
  void place(const DrawList::Call& call, const DrawList::Vertex* corners, std::span<const Bitmap::Area> changes);
  int findDifferent();  // the areas that must be painted; returns how many pixels they have
  void paint(const Bitmap::Area& area) const;
  std::unique_ptr<Bitmap> bitmap_;
  int columns_ = 0;
  std::vector<Cell> cells_;               // line by line
  std::vector<std::vector<Quad>> lines_;  // what touches each line of cells
  std::vector<Seen> seen_, sees_;
  std::vector<std::shared_ptr<const Bitmap>> held_;  // so that no other texture takes the place of one that was seen
  std::vector<Bitmap::Area> painted_;
  Crew crew_;
};
}  // namespace eng
