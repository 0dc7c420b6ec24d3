// Merges requests for the same path into one load. Cancelling all requests cancels the load; a single one that is
// cancelled ends with the load.
#pragma once
#include <map>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
template <class T>
class SharedTaskResourceProvider final : public IResourceProvider<T> {
 public:
  explicit SharedTaskResourceProvider(Provider<T> next) : _next(std::move(next)) {}
  bool IsPathSupported(const std::string& path) const override { return _next->IsPathSupported(path); }

  eng::Task<T> LoadAsync(std::string path, Progress progress) override {
    // For a new path this makes an empty entry, which is filled below.
    auto& known = (*_loads)[path];
    const bool isNew = !known;
    if (isNew)
      known = std::make_shared<Load>(_loads, path);
    // A copy, because a load that finishes within Start erases the entry that `known` refers to.
    const std::shared_ptr<Load> load = known;
    // Added before Start: a load that finishes at once answers only the requests it already has.
    auto task = load->Add(std::move(progress));
    if (isNew)
      load->Start(_next);
    return task;
  }
  void InvalidateAllTasks() {
    // Goes through a copy, since Cancel erases from the map itself.
    for (const auto& [path, load] : std::map(*_loads))
      load->Cancel();
  }

 private:
  class Load;
  using Loads = std::map<std::string, std::shared_ptr<Load>>;

  // One load of one path, with the requests that wait for it. The map and the coroutine of Run own
  // it, so it can outlive the provider.
  class Load : public std::enable_shared_from_this<Load> {
   public:
    Load(std::shared_ptr<Loads> all, std::string path) : _all(std::move(all)), _path(std::move(path)) {}

    eng::Task<T> Add(Progress progress) {
      auto& request = *_requests.emplace_back(std::make_unique<Request>(*this, std::move(progress)));
      auto task = request.result.task();
      // Cancelling the requester's task thereby reaches Request::cancel.
      task.state()->waitsFor = &request;
      ++_interested;
      return task;
    }
    void Start(Provider<T> next) { _running = Run(this->shared_from_this(), std::move(next)); }
    void Cancel() {
      // Leave drops the map's reference and cancelling may end the coroutine that holds another,
      // so this one keeps the object alive until the end.
      const auto self = this->shared_from_this();
      Leave();
      _running.cancel();
    }

   private:
    struct Request final : eng::Waiting {  // what the task of one requester stands at
      Load& load;
      Progress progress;
      eng::Completion<T> result{true};
      Request(Load& l, Progress p) : load(l), progress(std::move(p)) {}
      // The request stays in the list and is answered with the load. Of three requests, two may
      // cancel and the load runs on; the third brings _interested to 0 and cancels it.
      void cancel() override {
        progress = {};
        if (--load._interested == 0)
          load.Cancel();
      }
    };
    static eng::Task<> Run(std::shared_ptr<Load> self, Provider<T> next) {
      T loaded{};
      std::exception_ptr failure;
      try {
        // Weak, so that a provider that keeps the callback doesn't keep the load alive.
        const auto report = [load = self->weak_from_this()](float part) {
          if (const auto alive = load.lock())
            alive->Report(part);
        };
        // The provider is let go once the call returns; only its task is held during the wait.
        auto task = std::exchange(next, {})->LoadAsync(self->_path, report);
        loaded = co_await std::move(task);
      } catch (...) {
        failure = std::current_exception();
      }
      // Before the answers, so that a requester who asks again on getting one starts a new load
      // and doesn't join this finished one.
      self->Leave();
      for (const auto& request : std::exchange(self->_requests, {})) {
        // The requests are deleted after this loop, so a later cancel of the task must no longer
        // find them.
        request->result.task().state()->waitsFor = nullptr;
        failure ? request->result.fail(failure) : request->result.set(loaded);
      }
    }
    // A callback may add requests or cancel its own. Hence the index, which survives growth of the
    // vector, and the copy of the function being called.
    void Report(float part) {
      for (std::size_t i = 0; i < _requests.size(); ++i)
        if (const Progress progress = _requests[i]->progress)
          progress(part);
    }
    void Leave() {  // so that the next request starts anew; another load may have taken the place already
      if (const auto it = _all->find(_path); it != _all->end() && it->second.get() == this)
        _all->erase(it);
    }
    // Map and load hold each other until Leave breaks the circle.
    const std::shared_ptr<Loads> _all;
    const std::string _path;
    // Held by pointer, because waitsFor needs addresses that stay the same when the vector grows.
    std::vector<std::unique_ptr<Request>> _requests;
    int _interested = 0;
    eng::Task<> _running;
  };
  const Provider<T> _next;
  const std::shared_ptr<Loads> _loads = std::make_shared<Loads>();
};
}  // namespace Quarnel::Common
