// Give the result of a load to an object, unless it has gone by then. Each returns a task to run, or to keep in an
// eng::Latest, where it ends the one before:
//
//   loading = BindToImage(ResourceManager::Instance().LoadSpriteAsync(address), icon);
#pragma once
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Scene/Object.h"

namespace Quarnel::Common {
// Calls `action(object, value)`, if the object still exists.
template <class T, class Object, class F>
eng::Task<> Bind(eng::Task<T> load, eng::Ref<Object> object, F action) {
  T value = co_await std::move(load);
  if (object)
    action(*object, std::move(value));
}

// Sets `image->sprite`: to `def` when the load fails or brings nothing. With `autoEnabled` the image is enabled exactly
// when it then has a sprite. A load that was cancelled leaves it as it is.
template <class Image>
eng::Task<> BindToImage(eng::Task<Sprite> load, eng::Ref<Image> image, Sprite def = {}, bool autoEnabled = false,
                        std::function<void(const Sprite&)> callback = {}) {
  Sprite sprite;
  try {
    sprite = co_await std::move(load);
  } catch (const eng::Cancelled&) {
    throw;
  } catch (...) {  // an image needs no reason, only something to show
  }
  if (!image)
    co_return;
  sprite = sprite ? sprite : def;
  image->sprite = sprite;
  if (autoEnabled)
    image->setEnabled(sprite != nullptr);
  if (callback)
    callback(sprite);
}
}  // namespace Quarnel::Common
