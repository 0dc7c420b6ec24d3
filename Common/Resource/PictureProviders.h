// From bytes to textures, and from textures to sprites.
#pragma once
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
// Decodes with the ITextureLoader, as work of the TimeLimitedMainThreadScheduler.
class TextureFromBytesResourceProvider final : public IResourceProvider<Texture> {
 public:
  explicit TextureFromBytesResourceProvider(Provider<Bytes> bytes) : _bytes(std::move(bytes)) {}
  bool IsPathSupported(const std::string& path) const override { return _bytes->IsPathSupported(path); }
  eng::Task<Texture> LoadAsync(std::string path, Progress progress) override;

 private:
  const Provider<Bytes> _bytes;
};

// The whole texture, its pivot in the centre, 100 pixels to a unit. LoadedPictures keeps it.
class SpriteResourceProvider final : public IResourceProvider<Sprite> {
 public:
  explicit SpriteResourceProvider(Provider<Texture> textures) : _textures(std::move(textures)) {}
  bool IsPathSupported(const std::string& path) const override { return _textures->IsPathSupported(path); }
  eng::Task<Sprite> LoadAsync(std::string path, Progress progress) override;

 private:
  const Provider<Texture> _textures;
};
}  // namespace Quarnel::Common
