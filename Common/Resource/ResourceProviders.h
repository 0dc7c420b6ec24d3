// The links of the chain that loads pictures, from bytes to sprites. The ResourceManager puts them together.
#pragma once
#include <fmt/format.h>
#include <deque>
#include <map>
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Application/Resources.h"

namespace Quarnel::Common {
// "local://Flags/de" and "resources://Flags/de": built-in files of one kind, with or without their extension.
class BuiltInResourcesResourceProvider final : public IResourceProvider<Bytes> {
 public:
  explicit BuiltInResourcesResourceProvider(eng::ResourceKind kind) : _kind(kind) {}
  bool IsPathSupported(const std::string& path) const override;
  eng::Task<Bytes> LoadAsync(std::string path, Progress progress) override;

 private:
  const eng::ResourceKind _kind;
};

// Addresses beginning with https://, http:// or file://. The answer counts whatever its status: a server may send a
// picture that says "not found".
class HttpBytesResourceProvider final : public IResourceProvider<Bytes> {
 public:
  bool IsPathSupported(const std::string& path) const override;
  eng::Task<Bytes> LoadAsync(std::string path, Progress progress) override;
};

// Keeps loaded pictures alive, so that a picture loaded ahead of time or for the last match is there when somebody
// wants it. Above `limit` what nobody else holds goes, the oldest first.
class LoadedPictures {
 public:
  void Keep(Texture picture);
  std::size_t limit = 256 << 20;  // bytes of pixels

 private:
  std::deque<Texture> _pictures;
  std::size_t _bytes = 0;
};

// Decodes with the ITextureLoader, as work of the TimeLimitedMainThreadScheduler. LoadedPictures keeps the result.
class TextureFromBytesResourceProvider final : public IResourceProvider<Texture> {
 public:
  explicit TextureFromBytesResourceProvider(Provider<Bytes> bytes) : _bytes(std::move(bytes)) {}
  bool IsPathSupported(const std::string& path) const override { return _bytes->IsPathSupported(path); }
  eng::Task<Texture> LoadAsync(std::string path, Progress progress) override;

 private:
  const Provider<Bytes> _bytes;
};

// The whole texture, its pivot in the centre, 100 pixels to a unit.
class SpriteResourceProvider final : public IResourceProvider<Sprite> {
 public:
  explicit SpriteResourceProvider(Provider<Texture> textures) : _textures(std::move(textures)) {}
  bool IsPathSupported(const std::string& path) const override { return _textures->IsPathSupported(path); }
  eng::Task<Sprite> LoadAsync(std::string path, Progress progress) override;

 private:
  const Provider<Texture> _textures;
};

// The first of several providers that supports a path loads it. A path that none supports is an error of the call
// itself.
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

// Remembers what was loaded for as long as somebody holds it; it holds nothing itself.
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
