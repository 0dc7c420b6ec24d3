// A heap with the smallest item on top. It compares items anew whenever it moves them, so their order may have changed
// since they came.
#pragma once
#include <functional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Quarnel::GameServer {
template <class T, class Less = std::less<T>>
class MinHeap {
 public:
  explicit MinHeap(Less less = {}) : _less(std::move(less)) {}
  std::size_t Count() const { return _items.size(); }
  void Clear() { _items.clear(); }
  const T& Peek() const { return _items.empty() ? throw std::logic_error("The heap is empty") : _items.front(); }
  void Add(T item) {
    _items.push_back(std::move(item));
    for (std::size_t i = _items.size() - 1; i > 0 && _less(_items[i], _items[(i - 1) / 2]); i = (i - 1) / 2)
      std::swap(_items[i], _items[(i - 1) / 2]);
  }
  T Remove() {
    T smallest = Peek();
    _items.front() = std::move(_items.back());
    _items.pop_back();
    for (std::size_t i = 0;;) {
      std::size_t next = i;
      for (const std::size_t child : {2 * i + 1, 2 * i + 2})
        if (child < _items.size() && _less(_items[child], _items[next]))
          next = child;
      if (next == i)
        return smallest;
      std::swap(_items[i], _items[next]);
      i = next;
    }
  }

 private:
  std::vector<T> _items;
  Less _less;
};
}  // namespace Quarnel::GameServer
