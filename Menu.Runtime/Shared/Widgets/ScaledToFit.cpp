// <object width="908" height="712"><ScaledToFit/> ... : as large as its place allows, with all that lies in it. For
// contents that belong together like a picture.
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
class ScaledToFit : public eng::Widget {
  DESCRIBED(ScaledToFit)
 public:
  void enter(eng::Inside& inside) const override { inside.painter.scale *= layout().scale().x; }

 protected:
  void becameActive() override {
    eng::Layout& place = *layout().parent();
    on(place.resized, [this](eng::Vec2 size) { FitInto(size); });
    FitInto(place.size());
  }

 private:
  void FitInto(eng::Vec2 place) const {
    const float fits = std::min(place.x / layout().width(), place.y / layout().height());
    layout().scale = eng::Vec2{fits, fits};
  }
};
CLASS(ScaledToFit, eng::Widget) {}
}  // namespace Quarnel::Menu
