/*
 * Lays children out in rows of equal cells. measure() and arrange() both call cells(), which
 * derives the number of columns and the cell size from a width; nothing is kept between the two
 * passes.
 */
#include "Engine/Ui/Grid.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Tree.h"

namespace eng {
CLASS(Grid, Widget) {
  c.field("columns", &Self::columns).field("cell", &Self::cell).field("gap", &Self::gap).field("pad", &Self::pad);
}

Grid::Cells Grid::cells(float width) const {
  Cells all{std::max(1, columns.value), 0, cell.value};
  eachPlacedChild(object(), [&](Layout& child) {
    if (all.count++ == 0 && (all.size.x <= 0 || all.size.y <= 0)) {
      const Vec2 wanted = child.wantedSize();
      // With a number of columns and a height given, the width stays 0 here and is shared out
      // below.
      const bool shares = columns.value > 0 && all.size.y > 0;
      all.size = {all.size.x > 0 || shares ? all.size.x : wanted.x, all.size.y > 0 ? all.size.y : wanted.y};
    }
  });
  // One gap is added because n cells have only n - 1 gaps. For a width of 284, cells of 84 and
  // gaps of 16 this gives 300 / 100 = 3 columns; the 0.001 keeps a rounding error from losing the
  // third.
  const float room = width - pad.value.across() + gap.value.x;
  if (columns.value <= 0)
    all.columns = std::isinf(width) ? std::max(1, all.count)
                                    : std::max(1, static_cast<int>(room / (all.size.x + gap.value.x) + 0.001f));
  else if (all.size.x <= 0 && !std::isinf(width))
    all.size.x = room / static_cast<float>(all.columns) - gap.value.x;
  return all;
}
Vec2 Grid::measure(float room) {
  const Cells all = cells(room);
  const auto across = static_cast<float>(std::min(all.columns, std::max(1, all.count)));
  // Rounds up: 7 children in 3 columns give 9 / 3 = 3 rows, and no children give none.
  const auto rows = static_cast<float>((all.count + all.columns - 1) / all.columns);
  return {pad.value.across() + std::max(0.f, across * (all.size.x + gap.value.x) - gap.value.x),
          pad.value.down() + std::max(0.f, rows * (all.size.y + gap.value.y) - gap.value.y)};
}
void Grid::arrange(Vec2 size) {
  const Cells all = cells(size.x);
  int i = 0;
  eachPlacedChild(object(), [&](Layout& child) {
    child.place(pad.value.left + static_cast<float>(i % all.columns) * (all.size.x + gap.value.x),
                pad.value.top + static_cast<float>(i / all.columns) * (all.size.y + gap.value.y), all.size);
    ++i;
  });
}
}  // namespace eng
