// Values by cell in one flat array, to be filled anew many times: clearing costs nothing. The array covers all cells
// that were ever asked for and never shrinks, so the cells should lie on one map.
#pragma once
#include <algorithm>
#include <utility>
#include <vector>
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
template <class Value>
class CellMap {
 public:
  void clear() {
    if (++_use == 0) {  // the marks of long ago would count again
      _slots.assign(_slots.size(), {});
      _use = 1;
    }
  }

  // The value of the cell, and whether it is new: then it is `otherwise`. Stays valid until the next call.
  std::pair<Value&, bool> at(Point cell, Value otherwise) {
    if (!_area.Contains(cell)) [[unlikely]]
      grow(cell);
    Slot& slot = slotOf(cell);
    const bool isNew = std::exchange(slot.use, _use) != _use;
    if (isNew)
      slot.value = std::move(otherwise);
    return {slot.value, isNew};
  }

 private:
  struct Slot {
    std::uint32_t use = 0;
    Value value{};
  };
  Slot& slotOf(Point cell) {
    return _slots[static_cast<std::size_t>(cell.y - _area.y) * static_cast<std::size_t>(_area.width) +
                  static_cast<std::size_t>(cell.x - _area.x)];
  }
  void grow(Point cell) {  // by whole blocks of 64 × 64 cells
    const int x = cell.x & ~63, y = cell.y & ~63;
    RectInt area = {x, y, 64, 64};
    if (_area.width > 0) {
      area.x = std::min(x, _area.x);
      area.y = std::min(y, _area.y);
      area.width = std::max(x + 64, _area.xMax()) - area.x;
      area.height = std::max(y + 64, _area.yMax()) - area.y;
    }
    std::vector<Slot> old(static_cast<std::size_t>(area.width) * static_cast<std::size_t>(area.height));
    old.swap(_slots);  // there is memory for it, so the area may grow
    const RectInt before = std::exchange(_area, area);
    auto slot = old.begin();
    for (int row = before.y; row < before.yMax(); ++row)
      for (int column = before.x; column < before.xMax(); ++column)
        slotOf({column, row}) = std::move(*slot++);
  }
  std::vector<Slot> _slots;  // row by row; those of another use are free
  RectInt _area;
  std::uint32_t _use = 1;
};
}  // namespace Quarnel::GameServer
