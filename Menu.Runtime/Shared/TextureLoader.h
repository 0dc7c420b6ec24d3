#pragma once
#include <optional>
#include "Common/Resource/ITextureLoader.h"
#include "Engine/Draw/Bitmap.h"

namespace Quarnel::Menu {
// For every program that shows pictures: engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
class TextureLoader final : public Common::ITextureLoader {
 public:
  bool Compress = false;            // pictures take a quarter of the memory, and lose a little
  bool CompressHighQuality = true;  // loses less, and takes longer to compress

  Common::Texture DecodeTexture(const std::string& bytes) override;

  // The picture at another size; of that only an area, if one is given, which must lie within it.
  static std::shared_ptr<eng::Bitmap> ScaleAndCrop(const eng::Bitmap& source, int width, int height,
                                                   std::optional<eng::Bitmap::Area> crop = {});
};
}  // namespace Quarnel::Menu
