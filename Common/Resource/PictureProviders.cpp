/*
 * Turns bytes into a texture and a texture into a sprite, each step waiting for the provider below
 * and passing on a missing result as null.
 */
#include "Common/Resource/PictureProviders.h"
#include "Common/Resource/ITextureLoader.h"
#include "Common/Resource/LoadedPictures.h"
#include "Common/TimeLimitedMainThreadScheduler.h"

namespace Quarnel::Common {
eng::Task<Texture> TextureFromBytesResourceProvider::LoadAsync(std::string path, Progress progress) {
  Bytes bytes = co_await _bytes->LoadAsync(std::move(path), std::move(progress));
  if (!bytes)
    co_return nullptr;
  // The bytes move into the closure, so the decoding owns them however long it waits its turn.
  co_return co_await TimeLimitedMainThreadScheduler::Instance().RunAsync(
      [bytes = *std::move(bytes)] { return eng::the<ITextureLoader>().DecodeTexture(bytes); });
}
eng::Task<Sprite> SpriteResourceProvider::LoadAsync(std::string path, Progress progress) {
  Texture texture = co_await _textures->LoadAsync(std::move(path), std::move(progress));
  if (!texture)
    co_return nullptr;
  const auto sprite = std::make_shared<const eng::Sprite>(eng::Sprite::whole(std::move(texture)));
  // The local `sprite` is a second holder, so Keep cannot drop the new picture itself even above
  // the limit.
  eng::the<LoadedPictures>().Keep(sprite);
  co_return sprite;
}
}  // namespace Quarnel::Common
