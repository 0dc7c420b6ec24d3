// The device's camera. None of the systems that this is built for has one, so as it stands this only shows the picture
// that it was given; a port with a camera provides a class of its own.
#pragma once
#include "Engine/Draw/Bitmap.h"

namespace eng {
class DeviceCamera {
 public:
  DeviceCamera() = default;
  DeviceCamera(const DeviceCamera&) = delete;
  virtual ~DeviceCamera() = default;
  virtual void start() {}  // once ApplicationServices::askForCamera has said yes
  virtual void stop() {}

  std::shared_ptr<const Bitmap> picture;  // none before the first; each is another bitmap
};
}  // namespace eng
