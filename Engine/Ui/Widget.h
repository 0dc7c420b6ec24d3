// The base of everything that shows something on the interface, arranges what lies in it or answers the pointer. Its
// object has a Layout, which says where it is. Screens are ordinary components that use widgets; only a new kind of
// widget derives from this.
#pragma once
#include <limits>
#include "Engine/Draw/Painter.h"
#include "Engine/Scene/Component.h"
#include "Engine/Ui/PointerEvent.h"

namespace eng {
class Layout;
enum class State;

// Handed down from a widget to those inside it while the screen is painted.
struct Inside {
  Painter painter;           // in units of the object, from its pivot
  Rect rect{};               // the object's own rectangle
  Colour colour{};           // of texts and icons that have none of their own
  Vec2 shift{};              // of what lies in the object
  float pictures = 1;        // how much of coloured pictures is seen: less in what can't be used
  State state{};             // of the nearest widget around that can be pressed, selected or not
  bool interactable = true;  // as far as groups decide
  bool showsFocus = false;   // the keyboard is used to get about
  bool isClipped = false;    // in a widget that clips: what lies outside is left out
};

enum class Affects { Picture, Size };  // only how it looks, or also where things lie

class Widget : public Component {
  DESCRIBED(Widget)
 public:
  static constexpr float kAnyRoom = std::numeric_limits<float>::infinity();

  Layout& layout() const;
  virtual void refresh(Affects what);  // after a change; assigning a field calls it

  // ---- layout
  virtual Vec2 measure(float room);  // the size that it needs when it gets at most this width
  virtual void arrange(Vec2 size);   // the object has this size now
  virtual bool placesChildren() const { return false; }

  // ---- painting, in the order of these
  virtual void enter(Inside& inside) const;  // changes what holds for this object and all in it
  virtual void paint(const Inside& inside) const;
  virtual void paintOver(const Inside& inside) const;  // after what lies in it
  virtual bool clips() const { return false; }         // nothing in it is seen or touched outside of its rectangle

  // ---- pointer
  virtual bool takesPointer() const { return false; }  // else it goes through to what lies below
  virtual bool pointer(const PointerEvent& event);     // true: it was meant for this, and nobody further out gets it
};
}  // namespace eng
