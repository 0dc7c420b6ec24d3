// All canvases of an engine, and what of them lies under a point of the screen.
#pragma once
#include <vector>
#include "Engine/Base/Geometry.h"

namespace eng {
class Canvas;
class Layout;

class Canvases {
 public:
  Canvases();
  const std::vector<Canvas*>& all() const { return all_; }  // from below
  std::vector<Layout*> under(Vec2 pixels) const;            // all that takes the pointer there, the topmost first
  void settle() const;                                      // brings their layouts up to date
  bool changed();  // since the call before: something else may lie under a point now

 private:
  friend class Canvas;
  void add(Canvas& canvas);
  void remove(Canvas& canvas);
  static void collect(const Layout& layout, Vec2 local, std::vector<Layout*>& found);
  std::vector<Canvas*> all_;
  bool uncovers_ = false;  // one has gone
};
}  // namespace eng
