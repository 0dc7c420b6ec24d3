// Objects that keep their memory from one use to the next:
//
//   const auto cache = PoolSupport<TankMoveByTilemapCache>::Get();   // as its last user left it
//
// The object is back in its engine's pool when the handle ends.
#pragma once
#include <memory>
#include <vector>
#include "Engine/Base/Context.h"

namespace Quarnel::GameServer {
template <class T>
class PoolSupport {
 public:
  struct Release {
    void operator()(T* object) const {
      std::unique_ptr<T> owned(object);
      eng::Context* engine = eng::Context::currentOrNone();
      PoolSupport* pool = engine ? engine->serviceOrNone<PoolSupport>() : nullptr;
      if (pool && pool->_idle.size() < kMostIdle)
        pool->_idle.push_back(std::move(owned));
    }
  };
  using Handle = std::unique_ptr<T, Release>;

  static Handle Get() {
    auto& idle = eng::the<PoolSupport>()._idle;
    if (idle.empty())
      return Handle(new T);
    Handle object(idle.back().release());
    idle.pop_back();
    return object;
  }

 private:
  static constexpr std::size_t kMostIdle = 10000;
  std::vector<std::unique_ptr<T>> _idle;
};
}  // namespace Quarnel::GameServer
