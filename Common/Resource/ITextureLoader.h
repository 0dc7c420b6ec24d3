// Makes a texture of an encoded picture. The client provides one: engine.provide<ITextureLoader>(...).
#pragma once
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
class ITextureLoader {
 public:
  virtual ~ITextureLoader() = default;
  virtual Texture DecodeTexture(const std::string& bytes) = 0;  // none when they are no picture
};
}  // namespace Quarnel::Common
