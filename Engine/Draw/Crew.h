// Threads that help with work which the caller has to finish now. They sleep between two calls.
//
//   crew.share(areas.size(), [&](std::size_t i) { paint(areas[i]); });
//
// The parts must not depend on each other. A helper that wakes up late finds nothing left, so nobody waits for it.
#pragma once
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace eng {
class Crew {
 public:
  explicit Crew(std::size_t helpers);
  Crew(const Crew&) = delete;
  ~Crew();

  template <class F>
  void share(std::size_t parts, const F& work) {  // which must not throw
    share(parts, &work, [](const void* what, std::size_t part) { (*static_cast<const F*>(what))(part); });
  }

 private:
  using Run = void (*)(const void* what, std::size_t part);
  void share(std::size_t parts, const void* what, Run run);
  void help();
  void work();
  std::mutex mutex_;
  std::condition_variable wanted_, left_;
  const void* what_ = nullptr;
  Run run_ = nullptr;
  std::size_t parts_ = 0;
  std::atomic<std::size_t> next_ = 0;
  std::size_t call_ = 0, inside_ = 0;  // which call this is, and how many help with it
  bool isOpen_ = false, ends_ = false;
  std::vector<std::thread> helpers_;
};
}  // namespace eng
