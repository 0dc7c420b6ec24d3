// Keeps loaded pictures alive, so that a picture loaded ahead of time is there when a screen wants it. Above `limit`
// what nobody else holds goes, the oldest first.
#pragma once
#include <deque>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
class LoadedPictures {
 public:
  void Keep(Sprite picture);
  std::size_t limit = 256 << 20;  // bytes of pixels

 private:
  std::deque<Sprite> _pictures;
  std::size_t _bytes = 0;
};
}  // namespace Quarnel::Common
