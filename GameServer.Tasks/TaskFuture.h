// Handles of what a room's tasks have planned or set going.
#pragma once
#include <functional>
#include <memory>
#include <vector>

namespace Quarnel::GameServer {
class ITaskFuture {
 public:
  virtual ~ITaskFuture() = default;
  virtual bool IsDone() const = 0;  // also when it was cancelled
  virtual bool IsCancelled() const = 0;
  virtual void Cancel() = 0;
};

class CompletedTaskFuture final : public ITaskFuture {
 public:
  static std::shared_ptr<ITaskFuture> Completed() { return std::make_shared<CompletedTaskFuture>(); }
  bool IsDone() const override { return true; }
  bool IsCancelled() const override { return false; }
  void Cancel() override {}
};

// The handle of a trigger: done when it will not fire any more.
class IScheduledTask : public ITaskFuture {};

// A callback that waits for its time.
class ScheduledTask final : public IScheduledTask {
 public:
  explicit ScheduledTask(std::function<void()> action) : _action(std::move(action)) {}
  void Execute() const { _action(); }
  void Done() { _isDone = true; }
  bool IsDone() const override { return _isDone; }
  bool IsCancelled() const override { return _isCancelled; }
  void Cancel() override;

 private:
  const std::function<void()> _action;
  bool _isDone = false, _isCancelled = false;
};

// Several as one: done when all are.
class ScheduledTaskComposite final : public IScheduledTask {
 public:
  explicit ScheduledTaskComposite(std::vector<std::shared_ptr<IScheduledTask>> tasks) : _tasks(std::move(tasks)) {}
  bool IsDone() const override;
  bool IsCancelled() const override { return _isCancelled; }
  void Cancel() override;

 private:
  const std::vector<std::shared_ptr<IScheduledTask>> _tasks;
  bool _isCancelled = false;
};
}  // namespace Quarnel::GameServer
