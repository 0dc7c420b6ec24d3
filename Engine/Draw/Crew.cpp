#include "Engine/Draw/Crew.h"
#include "Engine/Base/CrashStack.h"

namespace eng {
Crew::Crew(std::size_t helpers) {
  for (std::size_t i = 0; i < helpers; ++i)
    helpers_.emplace_back([this] { help(); });
}
Crew::~Crew() {
  {
    const std::lock_guard lock(mutex_);
    ends_ = true;
  }
  wanted_.notify_all();
  for (std::thread& helper : helpers_)
    helper.join();
}
void Crew::work() {
  for (std::size_t part = next_++; part < parts_; part = next_++)
    run_(what_, part);
}
void Crew::share(std::size_t parts, const void* what, Run run) {
  {
    const std::lock_guard lock(mutex_);  // nobody is inside now
    what_ = what;
    run_ = run;
    parts_ = parts;
    next_ = 0;
    ++call_;
    isOpen_ = true;
  }
  wanted_.notify_all();
  work();
  std::unique_lock lock(mutex_);
  isOpen_ = false;
  left_.wait(lock, [this] { return inside_ == 0; });
}
void Crew::help() {
  const CrashStack crashStack;
  std::unique_lock lock(mutex_);
  for (std::size_t seen = 0;;) {
    wanted_.wait(lock, [&] { return ends_ || (isOpen_ && call_ != seen); });
    if (ends_)
      return;
    seen = call_;
    ++inside_;
    lock.unlock();
    work();
    lock.lock();
    if (--inside_ == 0)
      left_.notify_one();
  }
}
}  // namespace eng
