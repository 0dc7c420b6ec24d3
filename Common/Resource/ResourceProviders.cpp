/*
 * Turns a path into bytes, bytes into a texture and a texture into a sprite, each step awaiting
 * the one before it. A null result passes up as "no picture", while a failure passes up as an
 * exception. Decoded textures also go to LoadedPictures, whose strong references keep alive what
 * the caches know only weakly.
 */
#include "Common/Resource/ResourceProviders.h"
#include <algorithm>
#include <array>
#include "Common/Resource/ITextureLoader.h"
#include "Common/TimeLimitedMainThreadScheduler.h"
#include "Engine/Http/Http.h"
#include "Engine/Tasks/Workers.h"

namespace Quarnel::Common {
// The length of the scheme that the path begins with; 0 for none.
static std::size_t schemeOf(const std::string& path, std::initializer_list<std::string_view> schemes) {
  const auto it = std::ranges::find_if(schemes, [&](std::string_view scheme) { return path.starts_with(scheme); });
  return it == schemes.end() ? 0 : it->size();
}
static std::size_t localScheme(const std::string& path) { return schemeOf(path, {"local://", "resources://"}); }

bool BuiltInResourcesResourceProvider::IsPathSupported(const std::string& path) const { return localScheme(path); }
eng::Task<Bytes> BuiltInResourcesResourceProvider::LoadAsync(std::string path, Progress progress) {
  return eng::the<eng::Resources>().load(path.substr(localScheme(path)), _kind, std::move(progress));
}

bool HttpBytesResourceProvider::IsPathSupported(const std::string& path) const {
  return schemeOf(path, {"https://", "http://", "file://"});
}
eng::Task<Bytes> HttpBytesResourceProvider::LoadAsync(std::string path, Progress progress) {
  eng::HttpRequest request{.address = std::move(path), .redirects = 5, .files = true};
  if (progress)
    request.progress = [progress = std::move(progress)](eng::HttpProgress p) {
      // Without a known length there is nothing to divide by, so no progress is reported. 512 of
      // 2048 bytes report 0.25.
      if (p.length > 0)
        progress(static_cast<float>(p.received) / static_cast<float>(p.length));
    };
  const eng::HttpReply reply = co_await eng::the<eng::Http>().send(std::move(request));
  co_return reply.body;
}

// The new picture is counted first, then the oldest are dropped until the sum fits. With a limit
// of 256 MiB, a third picture of 100 MiB makes 300, so the oldest free one goes and 200 remain. If
// the others are all in use, the sum stays above the limit.
void LoadedPictures::Keep(Texture picture) {
  _bytes += picture->bytes();
  _pictures.push_back(std::move(picture));
  for (auto it = _pictures.begin(); _bytes > limit && it != _pictures.end();)
    if (it->use_count() == 1) {
      // A use count of 1 means that only this list holds the picture. Its size has to be taken off
      // before erase destroys it.
      _bytes -= (*it)->bytes();
      it = _pictures.erase(it);
    } else {
      ++it;
    }
}

// The main thread's scheduler decodes only where there are no worker threads. For a worker the
// loader is looked up beforehand, on the calling thread.
static eng::Task<Texture> Decode(std::string bytes) {
  if (eng::the<eng::Workers>().threads > 0)
    return eng::beside(
        [&loader = eng::the<ITextureLoader>(), bytes = std::move(bytes)] { return loader.DecodeTexture(bytes); });
  return TimeLimitedMainThreadScheduler::Instance().RunAsync(
      [bytes = std::move(bytes)] { return eng::the<ITextureLoader>().DecodeTexture(bytes); });
}
eng::Task<Texture> TextureFromBytesResourceProvider::LoadAsync(std::string path, Progress progress) {
  Bytes bytes = co_await _bytes->LoadAsync(std::move(path), std::move(progress));
  if (!bytes)
    co_return nullptr;
  Texture texture = co_await Decode(*std::move(bytes));
  // Keep reads the size of the picture, so it must not get null.
  if (texture)
    eng::the<LoadedPictures>().Keep(texture);
  co_return texture;
}
eng::Task<Sprite> SpriteResourceProvider::LoadAsync(std::string path, Progress progress) {
  Texture texture = co_await _textures->LoadAsync(std::move(path), std::move(progress));
  // Null isn't remembered by the cache in front, so the next request for this path tries again.
  if (!texture)
    co_return nullptr;
  co_return std::make_shared<const eng::Sprite>(eng::Sprite::whole(std::move(texture)));
}
}  // namespace Quarnel::Common
