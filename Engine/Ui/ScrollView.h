// Shows a part of what is larger than itself: its first child. It is moved by wheel, by dragging and by the keyboard.
#pragma once
#include "Engine/Ui/Live.h"

namespace eng {
class ScrollView : public Widget {
  DESCRIBED(ScrollView)
 public:
  bool sideways = false;

  // Units from the upper left end of the contents.
  float offset() const;
  float range() const;   // of the offset; 0: everything is seen
  float length() const;  // of the contents
  enum Pace { AtOnce, Softly };
  void scrollTo(float offset, Pace pace = AtOnce);
  float position() const;  // 1 at the beginning, 0 at the end
  void setPosition(float position) { scrollTo((1 - position) * range()); }
  void reveal(const Layout& inside);  // scrolls softly, as far as it takes to see all of it
  Event<> scrolled;

  Vec2 measure(float room) override;
  void arrange(Vec2 size) override;
  bool placesChildren() const override { return true; }
  void paintOver(const Inside& inside) const override;
  bool clips() const override { return true; }
  bool takesPointer() const override { return true; }
  bool pointer(const PointerEvent& event) override;

 protected:
  Layout* content() const;
  float viewLength() const { return view_; }
  virtual float contentLength(Vec2 size);  // along the way in which it scrolls
  virtual void moved() {}                  // another part is seen
  void update() override;

 private:
  void place(Vec2 size);
  void put(float offset);
  float along(Vec2 v) const { return sideways ? v.x : v.y; }
  float offset_ = 0, target_ = 0, length_ = 0, view_ = 0;
  float speed_ = 0;  // units a second, after a finger has let go
  bool held_ = false;
  double last_ = 0, dragged_ = 0, shownUntil_ = 0;  // in real time; the latter is of the mark at the edge
};
}  // namespace eng
