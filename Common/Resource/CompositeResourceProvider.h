// The first of several providers that supports a path loads it. A path that none supports is an error of the call
// itself.
#pragma once
#include <fmt/format.h>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
template <class T>
class CompositeResourceProvider final : public IResourceProvider<T> {
 public:
  explicit CompositeResourceProvider(std::vector<Provider<T>> providers = {}) : _providers(std::move(providers)) {}
  void RegisterProvider(Provider<T> provider) { _providers.push_back(std::move(provider)); }

  bool IsPathSupported(const std::string& path) const override { return Find(path); }
  eng::Task<T> LoadAsync(std::string path, Progress progress) override {
    IResourceProvider<T>* provider = Find(path);
    if (!provider)
      throw NotSupportedError(fmt::format("path: {}, type: {}", path, typeName<T>));
    return provider->LoadAsync(std::move(path), std::move(progress));
  }

 private:
  IResourceProvider<T>* Find(const std::string& path) const {
    for (const auto& provider : _providers)
      if (provider->IsPathSupported(path))
        return provider.get();
    return nullptr;
  }
  std::vector<Provider<T>> _providers;
};
}  // namespace Quarnel::Common
