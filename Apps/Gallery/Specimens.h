// A row of the gallery: the same widget five times, as it is, hovered, pressed, led to by the keyboard, and off.
#pragma once
#include "Engine/Ui/Ui.h"

namespace Gallery {
class Specimens : public eng::Component {
  DESCRIBED(Specimens)
 public:
  const eng::Template* item = nullptr;

 private:
  void created() override;
};
}  // namespace Gallery
