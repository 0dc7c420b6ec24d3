#include "Engine/Tasks/Workers.h"
#include <algorithm>
#include "Engine/Base/CrashStack.h"

namespace eng {
std::size_t Workers::sensible() { return std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u); }

void Workers::end() {
  {
    const std::lock_guard lock(mutex_);
    ends_ = true;
  }
  wanted_.notify_all();
  for (std::thread& thread : running_)
    thread.join();
  running_.clear();
  threads = 0;  // a task that now hears that its work was left out may begin more
  open_.clear();
  waiting_.clear();
  finished_.clear();
}
void Workers::add(std::unique_ptr<Job> job) {
  open_.push_back(job->task);
  std::size_t underWay = 0;
  {
    const std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(job));
    underWay = waiting_.size() + busy_;
  }
  if (running_.size() < std::min(threads, underWay))
    running_.emplace_back([this] { run(); });
  wanted_.notify_one();
}
void Workers::run() {
  const CrashStack crashStack;
  std::unique_lock lock(mutex_);
  for (;;) {
    wanted_.wait(lock, [this] { return ends_ || !waiting_.empty(); });
    if (ends_)
      return;
    std::unique_ptr<Job> job = std::move(waiting_.front());
    waiting_.pop_front();
    ++busy_;
    lock.unlock();
    job->work();
    lock.lock();
    --busy_;
    finished_.push_back(std::move(job));
    progress_.notify_one();
  }
}

void Workers::deliver() {
  if (running_.empty())
    return;
  for (;;) {
    std::unique_ptr<Job> job;
    {
      const std::lock_guard lock(mutex_);
      if (finished_.empty())
        return;
      job = std::move(finished_.front());
      finished_.pop_front();
    }
    tell(std::move(job));
  }
}
void Workers::await(const TaskState* task) {
  if (std::ranges::find(open_, task) == open_.end())
    return;  // nobody works on it
  std::unique_lock lock(mutex_);
  auto found = finished_.end();
  progress_.wait(lock, [&] {
    return (found = std::ranges::find(finished_, task, [](const auto& job) { return job->task; })) != finished_.end();
  });
  std::unique_ptr<Job> job = std::move(*found);
  finished_.erase(found);
  lock.unlock();
  tell(std::move(job));
}
void Workers::tell(std::unique_ptr<Job> job) {
  std::erase(open_, job->task);
  job->tell();
}
}  // namespace eng
