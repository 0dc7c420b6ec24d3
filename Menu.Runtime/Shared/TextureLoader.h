#pragma once
#include "Common/Resource/ITextureLoader.h"
#include "Engine/Draw/Bitmap.h"

namespace Quarnel::Menu {
// For every program that shows pictures: engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
class TextureLoader final : public Common::ITextureLoader {
 public:
  Common::Texture DecodeTexture(const std::string& bytes) override { return eng::decodePicture(bytes); }
};
}  // namespace Quarnel::Menu
