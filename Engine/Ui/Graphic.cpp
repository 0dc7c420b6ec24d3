/*
 * Gives a graphic its own colour or one from around it: the search climbs to the nearest canvas,
 * and on the way back down each Selectable with a look may change the colour, by its Normal state
 * whatever the present one.
 */
#include "Engine/Ui/Graphic.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Selectable.h"

namespace eng {
CLASS(Graphic, Widget) {
  c.field("colour", &Self::colour).field("touchable", &Self::touchable);
  c.operation<&Self::setEnabled>("SetEnabled");
}

static Colour around(const SceneObject* object) {
  if (!object)
    return {};
  if (const Canvas* canvas = object->get<Canvas>())
    return canvas->colour.value;
  const Selectable* widget = object->get<Selectable>();
  const Colour outer = around(object->parent());
  return widget && widget->look.value ? widget->look.value->colourOf(State::Normal, outer) : outer;
}
Colour Graphic::tint() const { return colour.value.inherits ? around(&object()) : colour.value.colour; }
}  // namespace eng
