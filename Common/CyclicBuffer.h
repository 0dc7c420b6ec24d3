// The latest elements of a row, up to a fixed number. Position 0 is the oldest that is still there.
#pragma once
#include <cassert>
#include <compare>
#include <functional>
#include <vector>

namespace Quarnel::Common {
template <class T>
class CyclicBuffer {
 public:
  explicit CyclicBuffer(int capacity) : _slots(static_cast<std::size_t>(capacity)) { assert(capacity > 0); }
  int Capacity() const { return static_cast<int>(_slots.size()); }
  int Count() const { return _count; }

  void Add(T item) {  // takes the place of the oldest one when it is full
    _slots[static_cast<std::size_t>(_next)] = std::move(item);
    _count += _count < Capacity();
    _next = (_next + 1) % Capacity();
  }
  const T& operator[](int index) const {  // below Count
    return _slots[static_cast<std::size_t>((index + Capacity() + _next - _count) % Capacity())];
  }
  void Clear() { _count = _next = 0; }
  std::vector<T> ToArray() const {
    std::vector<T> all;
    for (int i = 0; i < _count; ++i)
      all.push_back((*this)[i]);
    return all;
  }

  // The position of an element with this key, or ~p when there is none and it would belong at p. The keys, from
  // `getValue(element)`, must ascend in the order that `compare` gives.
  template <class Key, class F = std::identity, class Compare = std::compare_three_way>
  int BinarySearch(const Key& value, F getValue = {}, Compare compare = {}) const {
    int low = 0, high = _count - 1;
    while (low <= high) {
      const int middle = (low + high) / 2;
      const auto order = compare(value, std::invoke(getValue, (*this)[middle]));
      if (order == 0)
        return middle;
      if (order > 0)
        low = middle + 1;
      else
        high = middle - 1;
    }
    return ~low;
  }

 private:
  std::vector<T> _slots;
  int _count = 0, _next = 0;
};
}  // namespace Quarnel::Common
