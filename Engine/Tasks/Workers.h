// Work beside the frame loop, on threads of its own:
//
//   const auto bitmap = co_await beside([bytes] { return decodePicture(bytes); });
//
// The work is handed values and gives one back: on its thread there is no engine, no object and no log. Its outcome, or
// what it has thrown, arrives at the beginning of a frame. Nothing stops work that has begun; a task that was cancelled
// meanwhile is not told. An engine that ends first waits for it, so it may use a service that is made for any thread.
//
// Only an engine with a window has threads: Devices sets them. Everywhere else the work is done inside the call, so
// tests, whose clocks are stepped, find its outcome in the same frame.
#pragma once
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include "Engine/Tasks/Task.h"

namespace eng {
class Workers {
 public:
  Workers() = default;
  Workers(const Workers&) = delete;
  ~Workers() { end(); }
  void end();  // waits for the work that has begun, leaves out the rest and needs no more threads

  std::size_t threads = 0;        // at most
  static std::size_t sensible();  // half of the machine's cores, and no more than four

  template <class F, class T = std::invoke_result_t<F&>>
  Task<T> begin(F work) {
    auto job = std::make_unique<JobOf<F, T>>(std::move(work));
    Task<T> task = job->outcome.task();
    if (threads)
      add(std::move(job));
    else {
      job->work();
      job->tell();
    }
    return task;
  }
  void deliver();  // what is done; the engine does this once a frame
  // Blocks until the work of this task is done, for code that can't go on without it. Others still come with a frame.
  template <class T>
  void finish(const Task<T>& task) {
    if (task.running())
      await(task.state());
  }
  template <class T>
  T outcome(const Task<T>& task) {  // the same, and gives its value or throws its failure
    finish(task);
    task.state()->seen = true;
    if (task.state()->failure)
      std::rethrow_exception(task.state()->failure);
    return task.state()->value.value();
  }

 private:
  struct Job {
    virtual ~Job() = default;
    virtual void work() = 0;  // on a thread
    virtual void tell() = 0;
    const TaskState* task = nullptr;
  };
  template <class F, class T>
  struct JobOf final : Job {
    explicit JobOf(F f) : run(std::move(f)) { task = outcome.task().state(); }
    void work() override {
      try {
        if constexpr (std::is_void_v<T>)
          run();
        else
          value.emplace(run());
      } catch (...) {
        failure = std::current_exception();
      }
    }
    void tell() override {
      if (failure)
        outcome.fail(failure);
      else if constexpr (std::is_void_v<T>)
        outcome.set();
      else
        outcome.set(std::move(*value));
    }
    F run;
    std::optional<std::conditional_t<std::is_void_v<T>, bool, T>> value;
    std::exception_ptr failure;
    Completion<T> outcome;
  };
  void add(std::unique_ptr<Job> job);
  void run();
  void await(const TaskState* task);
  void tell(std::unique_ptr<Job> job);
  std::mutex mutex_;
  std::condition_variable wanted_, progress_;
  std::deque<std::unique_ptr<Job>> waiting_, finished_;  // made and destroyed by the engine's thread alone
  std::vector<const TaskState*> open_;                   // those that have not been told; of the engine's thread
  std::size_t busy_ = 0;
  bool ends_ = false;
  std::vector<std::thread> running_;
};

template <class F>
auto beside(F work) {
  return the<Workers>().begin(std::move(work));
}
}  // namespace eng
