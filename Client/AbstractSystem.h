// The base of the client's systems, and the notation of what they publish. There is one instance of each; see Game.h.
#pragma once
#include "Api/Client/IGameClient.h"
#include "Api/Records/Present.h"

namespace Quarnel::Client {
using namespace Api;  // the backend's records and operations
using eng::Shared, eng::Task;

// A system's subscriptions, made with `on`, last as long as the system.
class AbstractSystem : protected eng::Subscriptions {
 public:
  AbstractSystem() = default;
  virtual ~AbstractSystem() = default;
  virtual void OnInit() = 0;  // finds the other systems and follows them; sends nothing

 protected:
  static IGameClient& Backend();

  // Waits for a task that now belongs to the system: whoever cancels this leaves it running.
  Task<> Own(Task<> task) {
    const Task<> waits = WaitFor(task);  // first: a failure at once is told to the one who waits
    owned += std::move(task);
    return waits;
  }
  eng::Tasks owned;

 private:
  static Task<> WaitFor(Task<> task) { co_await task; }
};

// The reactive members of Self: it writes them, all others only read them.
template <class Self>
class Publishes {
 protected:
  template <class T>
  using Property = eng::Owned<eng::PropertyView<T>, Self>;
  template <class T = void>
  using Stream = eng::Owned<eng::StreamView<T>, Self>;
  template <class K, class V>
  using Dictionary = eng::Owned<eng::DictionaryView<K, V>, Self>;
  template <class R>
  using Record = Property<Shared<R>>;  // or none
  template <class R>
  using Records = Dictionary<std::string, Shared<R>>;  // by their unique ids
};

template <class R>
Shared<R> Share(const Optional<R>& record) {
  return record ? Shared<R>(*record) : nullptr;
}
// Those that are there.
template <class R>
std::vector<R> ItemsOf(const List<Optional<R>>& list) {
  std::vector<R> items;
  for (const R& item : Present(list))
    items.push_back(item);
  return items;
}
}  // namespace Quarnel::Client
