// Makes a texture of an encoded picture. The client provides one: engine.provide<ITextureLoader>(...).
#pragma once
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
class ITextureLoader {
 public:
  virtual ~ITextureLoader() = default;
  // None when they are no picture. Runs on any thread.
  virtual Texture DecodeTexture(const std::string& bytes) = 0;
};
}  // namespace Quarnel::Common
