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
    const RectInt before = _area;
    const int x = cell.x & ~63, y = cell.y & ~63;
    _area = {x, y, 64, 64};
    if (before.width > 0) {
      _area.x = std::min(x, before.x);
      _area.y = std::min(y, before.y);
      _area.width = std::max(x + 64, before.xMax()) - _area.x;
      _area.height = std::max(y + 64, before.yMax()) - _area.y;
    }
    std::vector<Slot> old(static_cast<std::size_t>(_area.width) * static_cast<std::size_t>(_area.height));
    old.swap(_slots);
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
