// Memory that is used again and again, so that sending and receiving soon need no new one.
#pragma once
#include <bit>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

namespace eng {
// Copies into a buffer, which grows in few steps.
inline void refill(std::vector<std::uint8_t>& buffer, std::span<const std::uint8_t> bytes) {
  if (buffer.capacity() < bytes.size())
    buffer.reserve(std::bit_ceil(bytes.size()));
  buffer.assign(bytes.begin(), bytes.end());
}

// A queue whose elements keep their memory when they leave it, for the next ones that enter.
template <class T>
class RecyclingQueue {
 public:
  std::size_t size() const { return count_; }
  bool empty() const { return count_ == 0; }
  T& front() { return at(0); }
  T& back() { return at(count_ - 1); }
  void pop() {
    first_ = (first_ + 1) & (items_.size() - 1);
    --count_;
  }
  T& push() {  // with the old content of some element that has left
    if (count_ == items_.size())
      grow();
    return at(count_++);
  }
  void clear() { count_ = 0; }

 private:
  T& at(std::size_t i) { return items_[(first_ + i) & (items_.size() - 1)]; }
  void grow() {
    std::vector<T> more(items_.empty() ? 8 : items_.size() * 2);
    for (std::size_t i = 0; i < count_; ++i)
      more[i] = std::move(at(i));
    items_ = std::move(more);
    first_ = 0;
  }
  std::vector<T> items_;  // a power of two
  std::size_t first_ = 0, count_ = 0;
};
}  // namespace eng
