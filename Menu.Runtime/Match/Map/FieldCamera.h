#pragma once
#include "Engine/Draw/Camera.h"

namespace Quarnel::Menu {
// Makes its camera see the whole map, as large as fits. Between two matches it looks away from what is left of the one
// and what is there already of the other.
class FieldCamera : public eng::Component {
  DESCRIBED(FieldCamera)
 protected:
  void created() override;

 private:
  void Look();
};
}  // namespace Quarnel::Menu
