#include "Engine/Ui/Plate.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Plate, Graphic) { c.field("look", &Self::look).field("follows", &Self::follows); }

void Plate::enter(Inside& inside) const {
  if (look.value)
    inside.colour = look.value->colourOf(follows ? inside.state : State::Normal, inside.colour);
}
void Plate::paint(const Inside& inside) const {
  Painter painter = inside.painter;
  const State state = follows ? inside.state : State::Normal;
  painter.alpha *= state == State::Off ? 1 : inside.pictures;
  const Colour tint = colour.value.in(inside.colour);
  if (!look.value)
    painter.box(inside.rect, tint);
  else if (const Picture* picture = painter.pictures().find(look.value->plate(state)))
    painter.plate(*picture, inside.rect, tint);
}
}  // namespace eng
