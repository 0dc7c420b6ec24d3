// Remembers what was loaded for as long as somebody holds it; it holds nothing itself.
#pragma once
#include <map>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
// Looks a path up among weak pointers and returns the object if it is still alive; otherwise the
// next provider loads it and the entry is renewed. A result of none isn't entered, so a later
// request tries again. On a hit `progress` isn't called.
template <class T>
class InMemoryCacheResourceProvider final : public IResourceProvider<T> {
 public:
  explicit InMemoryCacheResourceProvider(Provider<T> next) : _next(std::move(next)) {}
  bool IsPathSupported(const std::string& path) const override { return _next->IsPathSupported(path); }
  eng::Task<T> LoadAsync(std::string path, Progress progress) override {
    return Load(_cache, _next, std::move(path), std::move(progress));
  }

 private:
  using Cache = std::map<std::string, std::weak_ptr<typename T::element_type>>;
  // Static, with both pointers passed by value: the coroutine keeps the cache and the next
  // provider alive even if this object ends during the wait.
  static eng::Task<T> Load(std::shared_ptr<Cache> cache, Provider<T> next, std::string path, Progress progress) {
    if (const auto known = cache->find(path); known != cache->end())
      if (T alive = known->second.lock())
        co_return alive;
    T loaded = co_await next->LoadAsync(path, std::move(progress));
    if (loaded)
      (*cache)[path] = loaded;
    co_return loaded;
  }
  const Provider<T> _next;
  const std::shared_ptr<Cache> _cache = std::make_shared<Cache>();
};
}  // namespace Quarnel::Common
