/*
 * Builds the chain that turns a path into a texture or sprite, and holds the manager through which
 * both are asked for. Bytes come from a built-in resource or over HTTP, are decoded, then pass a
 * link that merges simultaneous loads and a cache of weak references. Sprites are made from the
 * cached textures and have a merging link and a cache of their own. The default manager is built
 * at the first Instance() that finds none set.
 */
#include "Common/Resource/ResourceManager.h"
#include "Common/Resource/ResourceProviders.h"
#include "Common/Resource/SharedTaskResourceProvider.h"

namespace Quarnel::Common {
namespace {
class ResourceManagerImpl final : public IResourceManager {
 public:
  ResourceManagerImpl(Provider<Sprite> sprites, Provider<Texture> textures, Provider<Texture> uncached)
      : _sprites(std::move(sprites)), _textures(std::move(textures)), _uncached(std::move(uncached)) {}
  eng::Task<Sprite> LoadSpriteAsync(std::optional<std::string> path) override { return Load(_sprites, path); }
  eng::Task<Texture> LoadTextureAsync(std::optional<std::string> path) override { return Load(_textures, path); }
  eng::Task<Texture> LoadOwnTextureAsync(std::string path) override { return _uncached->LoadAsync(std::move(path)); }

 private:
  // A bad path fails the task, not the call: views ask while they set themselves up.
  template <class T>
  static eng::Task<T> Load(Provider<T> from, std::optional<std::string> path) {
    if (!path || path->empty())
      co_return nullptr;
    // HttpBytesResourceProvider would accept such a path, so it has to be refused before the chain
    // is asked.
    if (path->starts_with("file://"))
      throw NotSupportedError("a server can't name a file of this computer: " + *path);
    // Load is static and owns its provider, so this wait goes on even if SetInstance replaces the
    // manager meanwhile.
    co_return co_await from->LoadAsync(*std::move(path), {});
  }
  const Provider<Sprite> _sprites;
  const Provider<Texture> _textures, _uncached;
};
template <template <class> class P, class T>
Provider<T> over(Provider<T> next) {
  return std::make_shared<P<T>>(std::move(next));
}
}  // namespace

std::shared_ptr<IResourceManager> ResourceManager::InitDefaultResourceManager() {
  const auto bytes = std::make_shared<CompositeResourceProvider<Bytes>>();
  bytes->RegisterProvider(std::make_shared<BuiltInResourcesResourceProvider>(eng::ResourceKind::Picture));
  bytes->RegisterProvider(std::make_shared<HttpBytesResourceProvider>());
  const auto uncached =
      over<SharedTaskResourceProvider, Texture>(std::make_shared<TextureFromBytesResourceProvider>(bytes));
  const auto textures = over<InMemoryCacheResourceProvider, Texture>(uncached);
  // The cache is outermost: two requests that both miss it at the same time still meet in the
  // merging link behind it.
  const auto sprites = over<InMemoryCacheResourceProvider, Sprite>(
      over<SharedTaskResourceProvider, Sprite>(std::make_shared<SpriteResourceProvider>(textures)));
  return std::make_shared<ResourceManagerImpl>(sprites, textures, uncached);
}
IResourceManager& ResourceManager::Instance() {
  auto& instance = eng::the<ResourceManager>()._instance;
  if (!instance)
    instance = InitDefaultResourceManager();
  return *instance;
}
// A reference from Instance() must not be kept across this call, which lets go of the old manager.
// After null, the next Instance() builds the default.
void ResourceManager::SetInstance(std::shared_ptr<IResourceManager> manager) {
  eng::the<ResourceManager>()._instance = std::move(manager);
}
}  // namespace Quarnel::Common
