// QR codes, both ways:
//
//   const auto code = readQrCode(*decodePicture(bytes));          // none: there is no code in it
//   image->sprite = std::make_shared<Sprite>(Sprite::whole(drawQrCode("quarnel://app/friends")));
//
// Reading a photo of 12 megapixels takes about a quarter of a second, so screens do it beside the frame loop:
// Workers.h.
#pragma once
#include <chrono>
#include <optional>
#include "Engine/Draw/Bitmap.h"

namespace eng {
// The text of a code anywhere in the picture, also of one that was photographed: small, turned and badly lit.
// None as well if it isn't found in time: the search runs in a copy of this process, which can be ended.
std::optional<std::string> readQrCode(const Bitmap& picture,
                                      std::chrono::milliseconds patience = std::chrono::seconds(5));

// Black on white, `size` pixels wide and high, or as many as the code needs. A text of more than about 2,300 bytes
// throws.
std::shared_ptr<Bitmap> drawQrCode(std::string_view text, int size = 512);
// For a short text that has to be read in any case: a third of the code may be hidden. It has no white margin, so it
// stands on something light.
std::shared_ptr<Bitmap> drawRobustQrCode(std::string_view text, int size = 512);
}  // namespace eng
