// The base of what one can press, choose or type into. Its look shows the state, and hands its colour to texts and
// icons inside.
#pragma once
#include "Engine/Ui/Live.h"
#include "Engine/Ui/Look.h"

namespace eng {
struct InputEvent;

class Selectable : public Widget {
  DESCRIBED(Selectable)
 public:
  Shown<const Look*> look{this};
  Shown<bool> interactable{this, true};
  Shown<bool> selected{this};
  Event<> gotFocus, lostFocus;

  bool isUsable() const;  // interactable, with all groups around it
  bool hasFocus() const;
  void focus();  // keys go to it from now on
  void blur();

  virtual void press() {}                                // by a click or the enter key
  virtual bool key(const InputEvent&) { return false; }  // while it has the focus; true: it was meant for this
  virtual bool types() const { return false; }           // wants letters, and keeps the arrow keys
  virtual void reached() {}                              // by Tab or an arrow

  void enter(Inside& inside) const override;
  void paint(const Inside& inside) const override;
  void paintOver(const Inside& inside) const override;
  bool takesPointer() const override { return true; }
  bool pointer(const PointerEvent& event) override;

 protected:
  void becameInactive() override;  // an override calls this one

 private:
  State stateIn(bool usable) const;
  State touchedIn(bool usable) const;  // without regard to whether it is selected
  bool hovered_ = false, pressed_ = false;
};
}  // namespace eng
