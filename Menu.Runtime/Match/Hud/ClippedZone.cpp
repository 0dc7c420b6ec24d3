#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Widget.h"

namespace Quarnel::Menu {
class ClippedZone : public eng::Widget {  // what moves in it never covers the field
  DESCRIBED(ClippedZone)
 public:
  bool clips() const override { return true; }
};

CLASS(ClippedZone, eng::Widget) {}
}  // namespace Quarnel::Menu
