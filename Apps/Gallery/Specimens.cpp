#include "Apps/Gallery/Specimens.h"
#include "Engine/Scene/Engine.h"

namespace Gallery {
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
    }
    if (state == 3)
      Engine::current().make("gallery/widgets.xml#ring", &place);
    if (state == 4)
      Group::of(place).interactable = false;
  }
}
}  // namespace Gallery
