// Pictures by their path, each loaded and decoded once however many ask:
//
//   loading = BindToImage(ResourceManager::Instance().LoadSpriteAsync(address), image);
//
// A path is an address of the web, or "resources://Flags/de" for a built-in picture. None: there is no such picture,
// the path is empty, or what came is no picture.
#pragma once
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
class IResourceManager {
 public:
  virtual ~IResourceManager() = default;
  virtual eng::Task<Sprite> LoadSpriteAsync(std::optional<std::string> path) = 0;
  virtual eng::Task<Texture> LoadTextureAsync(std::optional<std::string> path) = 0;

  // For a path that hasn't come from a server, but from whoever has started the program. It may also be a file of this
  // computer, "file:///...", and is read anew each time.
  virtual eng::Task<Texture> LoadOwnTextureAsync(std::string path) { return LoadTextureAsync(std::move(path)); }
};

class IResourceManagerObject {  // an asset by which templates say where a component gets its pictures
 public:
  virtual ~IResourceManagerObject() = default;
  virtual IResourceManager& Instance() const = 0;
};

class ResourceManager {
 public:
  static IResourceManager& Instance();
  static void SetInstance(std::shared_ptr<IResourceManager> manager);  // for all who ask later
  static std::shared_ptr<IResourceManager> InitDefaultResourceManager();

 private:
  std::shared_ptr<IResourceManager> _instance;
};
}  // namespace Quarnel::Common
