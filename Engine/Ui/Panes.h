// Shares its place between the panes of a screen: side by side in a wide window, one below the other in a tall one;
// with `down` the other way round. So each of them has about the room that it was drawn for in both.
//
// A pane keeps its `width` while they lie side by side, and its `height` while they stand below each other. Those
// without share the rest by `grow`, in equal parts where none is given.
#pragma once
#include "Engine/Ui/Live.h"

namespace eng {
class Panes : public Widget {
  DESCRIBED(Panes)
 public:
  Sized<bool> down{this};
  Sized<float> gap{this};

  Vec2 measure(float room) override;
  void arrange(Vec2 size) override;
  bool placesChildren() const override { return true; }

 private:
  bool isStacked() const;
};
}  // namespace eng
