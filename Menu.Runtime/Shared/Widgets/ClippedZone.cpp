#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Widget.h"

namespace Quarnel::Menu {
class ClippedZone : public eng::Widget {  // nothing in it is seen outside of it
  DESCRIBED(ClippedZone)
 public:
  bool clips() const override { return true; }
};

CLASS(ClippedZone, eng::Widget) {}
}  // namespace Quarnel::Menu
