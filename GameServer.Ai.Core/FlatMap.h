// A hash table in one array, to be filled anew many times: clearing it costs nothing, and it never shrinks.
#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

namespace Quarnel::GameServer {
template <class Key, class Value>
class FlatMap {
 public:
  void clear() {
    _size = 0;
    if (++_use == 0) {  // the marks of long ago would count again
      _slots.assign(_slots.size(), {});
      _use = 1;
    }
  }

  // The value of the key, and whether it is new: then it is `otherwise`. Stays valid until the next call.
  std::pair<Value&, bool> at(const Key& key, Value otherwise) {
    if (2 * _size >= _slots.size())
      grow();
    Slot& slot = find(key);
    const bool isNew = slot.use != _use;
    if (isNew) {
      slot = {_use, key, std::move(otherwise)};
      ++_size;
    }
    return {slot.value, isNew};
  }

 private:
  struct Slot {
    std::uint32_t use = 0;
    Key key{};
    Value value{};
  };
  Slot& find(const Key& key) {
    const std::uint64_t spread = std::hash<Key>()(key) * 0x9E3779B97F4A7C15;
    std::size_t i = spread >> _shift;
    while (_slots[i].use == _use && _slots[i].key != key)
      i = (i + 1) & (_slots.size() - 1);
    return _slots[i];
  }
  void grow() {
    std::vector<Slot> old(std::max<std::size_t>(1024, 2 * _slots.size()));
    old.swap(_slots);
    _shift = 64 - std::countr_zero(_slots.size());
    for (Slot& slot : old)
      if (slot.use == _use)
        find(slot.key) = std::move(slot);
  }
  std::vector<Slot> _slots;  // a power of two; the rest of the array is free or of an earlier use
  std::size_t _size = 0;
  std::uint32_t _use = 1;
  int _shift = 0;
};
}  // namespace Quarnel::GameServer
