// Places what lies in it in cells of one size, row by row.
#pragma once
#include "Engine/Ui/Edges.h"
#include "Engine/Ui/Live.h"

namespace eng {
class Grid : public Widget {
  DESCRIBED(Grid)
 public:
  Sized<int> columns{this};  // 0: as many as fit
  Sized<Vec2> cell{this};    // 0: as large as the first child; with columns, a height alone: they share the width
  Sized<Vec2> gap{this, {16, 16}};
  Sized<Edges> pad{this};

  Vec2 measure(float room) override;
  void arrange(Vec2 size) override;
  bool placesChildren() const override { return true; }

 private:
  struct Cells {
    int columns, count;
    Vec2 size;
  };
  Cells cells(float width) const;
};
}  // namespace eng
