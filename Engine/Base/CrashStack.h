#pragma once
#include <memory>

namespace eng {
// A second stack for the thread that makes it, as the first thing it does. Should the thread use up its own, the crash
// is still reported.
class CrashStack {
 public:
  CrashStack();
  CrashStack(const CrashStack&) = delete;
  ~CrashStack();

 private:
  std::unique_ptr<char[]> memory_;  // none: a checked build has its own
};
}  // namespace eng
