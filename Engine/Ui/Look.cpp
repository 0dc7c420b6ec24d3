#include "Engine/Ui/Look.h"
#include <algorithm>
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Engine.h"

namespace eng {
ASSET(TypeStyle) {
  c.field("font", &Self::font).field("size", &Self::size).field("line", &Self::line).field("smallest", &Self::smallest);
  c.field("spacing", &Self::spacing);
}
TextStyle TypeStyle::text() const {
  constexpr float readable = 9.5f, full = 0.95f;  // pixels, and a part of the line
  const float now = std::max(size, std::min(readable / the<Screen>().scale(), full * line));
  const Fonts& fonts = the<Fonts>();
  return {&fonts.named(font), now, line, spacing * now / size, &fonts.named("bold")};
}

ASSET(Look) {
  c.field("normal", &Self::normal).field("hover", &Self::hover).field("pressed", &Self::pressed);
  c.field("off", &Self::off).field("selected", &Self::selected).field("ring", &Self::ring).field("focus", &Self::focus);
  c.field("typing", &Self::typing).field("wrong", &Self::wrong);
  c.field("tint", &Self::tint).field("colour", &Self::colour).field("colourHover", &Self::colourHover);
  c.field("colourPressed", &Self::colourPressed).field("colourOff", &Self::colourOff);
  c.field("colourSelected", &Self::colourSelected).field("sinks", &Self::sinks).field("leads", &Self::leads);
  c.field("placeholder", &Self::placeholder).field("marked", &Self::marked).field("caret", &Self::caret);
}
Colour themed(std::string_view colour) { return Engine::current().library().colour(colour); }
const Look* lookOf(std::string_view name) { return &Engine::current().library().asset<Look>(name); }
const TypeStyle* typeOf(std::string_view name) { return &Engine::current().library().asset<TypeStyle>(name); }
const TypeStyle& orPlain(const TypeStyle* type) {
  static const TypeStyle plain;
  return type ? *type : plain;
}

static const std::string& ownPlate(const Look& look, State state) {
  const std::string* all[] = {&look.normal, &look.hover, &look.pressed, &look.off, &look.selected};
  return *all[static_cast<int>(state)];
}
bool Look::has(State state) const { return !ownPlate(*this, state).empty(); }
const std::string& Look::plate(State state) const {
  const std::string& own = ownPlate(*this, state);
  return own.empty() ? normal : own;
}
Colour Look::colourOf(State state, Colour around) const {
  const Tint* all[] = {&colour, &colourHover, &colourPressed, &colourOff, &colourSelected};
  return all[static_cast<int>(state)]->in(colour.in(around));
}

bool TextOf<Tint>::read(const Reading& reading, std::string_view text, Tint& value) {
  if (text == "inherit") {
    value = Tint::inherited();
    return true;
  }
  value = {};
  return TextOf<Colour>::read(reading, text, value.colour);
}
}  // namespace eng
