#pragma once
#include <memory>
#include "Engine/Draw/Bitmap.h"

namespace Quarnel::Menu {
// The middle of a photo as small pictures of players show it: square, with round corners and the upper right one cut.
std::shared_ptr<const eng::Bitmap> PortraitOf(const eng::Bitmap& photo);
}  // namespace Quarnel::Menu
