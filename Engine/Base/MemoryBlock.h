// Memory that several objects share. It stays readable while an object in it lives or somebody pins it: a routine that
// is a member of such an object pins it for as long as it runs, so `this` can be used after every wait.
#pragma once
#include <concepts>
#include <cstdint>
#include <new>
#include <utility>

namespace eng {
struct MemoryBlock {
  std::uint32_t objects = 0, pins = 0;
  void release() {
    if (objects == 0 && pins == 0)
      ::operator delete(this);
  }
};

inline constexpr std::uint32_t kFirstInBlock = (sizeof(MemoryBlock) + 15) & ~15u;  // where its first object lies

class Pin {
 public:
  Pin() = default;
  explicit Pin(MemoryBlock* block) : block_(block) {
    if (block_)
      ++block_->pins;
  }
  Pin(Pin&& o) noexcept : block_(std::exchange(o.block_, nullptr)) {}
  Pin& operator=(Pin o) noexcept {
    std::swap(block_, o.block_);
    return *this;
  }
  ~Pin() {
    if (block_) {
      --block_->pins;
      block_->release();
    }
  }

 private:
  MemoryBlock* block_ = nullptr;
};

template <class T>
concept InMemoryBlock = requires(const T& t) {
  { t.memoryBlock() } -> std::same_as<MemoryBlock*>;
};
}  // namespace eng
