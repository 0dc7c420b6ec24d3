/*
 * Adds up the pixel bytes of the held pictures and drops unshared ones once the sum passes the
 * limit.
 */
#include "Common/Resource/LoadedPictures.h"

namespace Quarnel::Common {
static std::size_t bytesOf(const Sprite& picture) {
  // Four bytes a pixel: 512 by 256 counts as 524288.
  return std::size_t{4} * static_cast<std::size_t>(picture->texture->width) *
         static_cast<std::size_t>(picture->texture->height);
}
void LoadedPictures::Keep(Sprite picture) {
  _bytes += bytesOf(picture);
  _pictures.push_back(std::move(picture));
  for (auto it = _pictures.begin(); _bytes > limit && it != _pictures.end();)
    if (it->use_count() == 1) {
      // Subtracted before the erase, which frees the picture it is measured from.
      _bytes -= bytesOf(*it);
      it = _pictures.erase(it);
    } else {
      ++it;
    }
}
}  // namespace Quarnel::Common
