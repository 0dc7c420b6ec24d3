// A layer of the interface over the whole screen, wherever its object stands in the scene. Its units don't depend on
// the pixels (`Screen::scale`), and the middle is 0, 0. Templates write <canvas order="100"> ...
// </canvas>.
#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Ui/Live.h"

namespace eng {
class Canvas final : public Widget, public Layer {
  DESCRIBED(Canvas)
 public:
  Shown<int> order{this};      // higher ones lie on top; among equals, what became active last
  Shown<Colour> colour{this};  // of texts that have none of their own
  // Keys move the focus from widget to widget and press buttons. Not for a canvas on which they drive something.
  bool keys = true;
  bool wide = false;  // shows 1920 units side by side also in a tall window, and all other canvases with it

  Vec2 size() const;
  Affine toScreen() const;  // from its middle to pixels
  void settle();            // brings the layout up to date; nothing to do unless something has changed

  void refresh(Affects what) override;

 private:
  friend class Canvases;
  friend class Layout;
  void created() override;
  void becameActive() override;
  void becameInactive() override;
  void repaint() { repaint_ = true; }
  bool changed() override;
  void paint(const Painter& painter) override;
  bool spreads() const override { return wide; }
  using Widget::paint;
  bool repaint_ = true, settling_ = false;
  int shownOrder_ = 0;
  float scale_ = 0;      // for which its texts were measured
  bool isTall_ = false;  // for which its panes were placed
};
}  // namespace eng
