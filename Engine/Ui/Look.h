// The looks of widgets, as the theme gives them. Resources/ui/theme.xml holds them by their names.
#pragma once
#include <string>
#include "Engine/Draw/TextLayout.h"
#include "Engine/Scene/Describe.h"

namespace eng {
struct TypeStyle {  // of text
  DESCRIBED(TypeStyle)
  std::string font = "regular";
  float size = 24, line = 32;
  float smallest = 18;     // a text that is too long is set down to this size before it is cut
  float spacing = 0;       // between its signs, beside what the font gives
  TextStyle text() const;  // larger in a small window, as far as its lines allow
};

struct Look;

// A colour of one's own, or the one around: what a button's state gives to its text and icon.
struct Tint {
  Colour colour{};
  bool inherits = false;
  constexpr Tint() = default;
  constexpr Tint(Colour c) : colour(c) {}
  static constexpr Tint inherited() {
    Tint t;
    t.inherits = true;
    return t;
  }
  Colour in(Colour around) const { return inherits ? around : colour; }
  bool operator==(const Tint&) const = default;
};
template <>
struct TextOf<Tint> {
  static bool read(const Reading& reading, std::string_view text, Tint& value);
  static std::string expected(const Reading& reading) { return "inherit, or " + TextOf<Colour>::expected(reading); }
};

// From code, by their names in the theme: `name->colour = themed("coral")`, `card->look = lookOf("frame-rare")`.
Colour themed(std::string_view colour);
const Look* lookOf(std::string_view name);
const TypeStyle* typeOf(std::string_view name);
const TypeStyle& orPlain(const TypeStyle* type);  // of a widget, which may have none

enum class State { Normal, Hover, Pressed, Off, Selected };

// The plate of a widget and the colour of what lies on it, for each state. What is not given is as in the normal one.
struct Look {
  DESCRIBED(Look)
  std::string normal, hover, pressed, off, selected;  // names of pictures
  std::string typing, wrong;                          // plates of a text field
  std::string ring;                  // around it while it is selected; without a plate also under the pointer
  std::string focus = "plate-ring";  // around it while the keyboard leads to it
  Tint tint;                         // of white plates
  Tint colour = Tint::inherited(), colourHover = colour, colourPressed = colour, colourOff = colour,
       colourSelected = colour;
  Colour placeholder{157, 178, 188, 255};  // of a text field's hint
  Colour marked{77, 183, 255, 96};         // behind selected text
  Tint caret = Tint::inherited();
  bool leads = false;  // keys begin here where nothing has the focus
  float sinks = 0;     // units by which the contents go down while it is pressed

  bool has(State state) const;  // a plate of its own
  const std::string& plate(State state) const;
  Colour colourOf(State state, Colour around) const;
};
}  // namespace eng
