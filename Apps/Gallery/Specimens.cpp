// A row of the gallery: the same widget five times, as it is, hovered, pressed, led to by the keyboard, and off.
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"

namespace Gallery {
class Specimens : public eng::Component {
  DESCRIBED(Specimens)
 public:
  const eng::Template* item = nullptr;

 private:
  void created() override;
};

using namespace eng;
CLASS(Specimens, Component) { c.field("item", &Self::item); }

void Specimens::created() {
  for (int state = 0; state < 5; ++state) {
    SceneObject& place = Engine::current().makeEmpty("place", &object());
    Layout::of(place).width = 200;
    Layout::of(place).height = Layout::of(Engine::current().make(*item, &place)).wantedSize().y;
    for (Selectable* widget : place.allBelow<Selectable>()) {
      if (state == 1 || state == 2)
        widget->pointer({.kind = PointerEvent::Enter});
      if (state == 2)
        widget->pointer({.kind = PointerEvent::Down});
      if (state == 3)
        Engine::current().make("gallery/widgets.xml#ring", &widget->object());
    }
    if (state == 4)
      Group::of(place).interactable = false;
  }
}
}  // namespace Gallery
