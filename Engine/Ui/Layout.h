// The place of an object of the interface. Templates write edges and sizes as attributes of the object:
//
//   left top right bottom   distances to the parent's edges; `fill` sets all four: "0", "24 0", "left top right bottom"
//   width height            else as large as what lies in it without an edge; as the parent, if there is nothing
//   grow                    in a row or column: its share of the room that is left
//   pivot                   the point about which it is scaled and turned, "0.5 0.5" unless given
//
// An object in a row, column or grid is placed by that, unless it has an edge of its own.
//
// They become this state, which moves may change: two anchors, in parts of the parent's size from its lower left
// corner; and the size and the place of the pivot relative to them. All is in units of the canvas, y up. `position`,
// `angle` and `scale` of the SceneObject only count when it is made; afterwards use those here.
#pragma once
#include <array>
#include <cmath>
#include <optional>
#include "Engine/Ui/Edges.h"
#include "Engine/Ui/Live.h"

namespace eng {
class Canvas;

class Layout final : public Widget {
  DESCRIBED(Layout)
 public:
  static Layout& of(SceneObject& object);  // makes one, if the object has none

  // ---- the state. Reading it or a size brings the layout up to date first.
  Vec2 anchorMin() const { return settled().anchorMin_; }
  Vec2 anchorMax() const { return settled().anchorMax_; }
  Vec2 pivot() const { return pivot_; }
  Vec2 anchoredPosition() const { return settled().position_; }
  // The anchors and the pivot can be set without a change of position and size delta.
  void setAnchorMin(Vec2 anchor);
  void setAnchorMax(Vec2 anchor);
  void setPivot(Vec2 pivot);
  void setAnchoredPosition(Vec2 position);
  void setSizeDelta(Vec2 delta);  // the size, less the distance of the anchors

  // ---- what follows from it
  Vec2 size() const;
  void setSize(Vec2 size);         // about the pivot
  Rect rect() const;               // seen from the pivot
  Vec2 offsetMin() const;          // from the lower anchor to the lower left corner
  Vec2 offsetMax() const;          // from the upper anchor to the upper right corner
  void setOffsetMin(Vec2 offset);  // keeps the other one
  void setOffsetMax(Vec2 offset);
  Vec2 localPosition() const;  // of the pivot, seen from the parent's
  void setLocalPosition(Vec2 position);
  float x() const { return anchoredPosition().x; }
  float y() const { return anchoredPosition().y; }
  void setX(float x) { setAnchoredPosition({x, steady().position_.y}); }
  void setY(float y) { setAnchoredPosition({steady().position_.x, y}); }

  Shown<float> angle{this};         // degrees
  Shown<Vec2> scale{this, {1, 1}};  // of what is seen; the layout does not notice

  static constexpr float kNone = std::numeric_limits<float>::quiet_NaN();
  // ---- wishes to a row, column or grid. Outside of them these are the size, unless two edges give it.
  Sized<float> width{this, kNone}, height{this, kNone}, grow{this};
  Vec2 wantedSize(float room = kAnyRoom) const;  // with at most this width

  // ---- on the screen, in pixels from its lower left corner
  Affine toScreen() const;
  Vec2 toScreen(Vec2 local) const { return toScreen()(local); }
  std::optional<Vec2> fromScreen(Vec2 pixels) const;  // none when it is scaled to nothing
  std::array<Vec2, 4> corners() const;                // lower left, upper left, upper right, lower right
  Canvas* canvas() const;                             // the nearest one around it; none if there is none
  Layout* parent() const;

  Event<Vec2> resized;  // with the new size, after the layout is complete

  void refresh(Affects what) override;

  // For widgets that place what lies in them, while they arrange it; `top` counts downwards from the upper edge.
  void place(float left, float top, Vec2 size);
  // It moves: its corner comes to lie on a whole pixel, so that nothing in it trembles against the rest. Whatever sets
  // its position from code says so too.
  void moves() { moves_ = true; }
  bool standsAlone() const { return edged_[0] || edged_[1]; }  // it has an edge of its own: leave it
  bool isCanvas() const { return isCanvas_; }                  // lies over the whole screen, not in its parent

 private:
  friend class Canvas;
  friend class Canvases;
  struct Wish {
    float room = -1;
    Vec2 size;
  };
  void created() override;
  void contentsChanged() override;
  const Layout& settled() const;
  const Layout& steady() const;  // the next layout will not move its pivot by itself
  bool isMeasured() const { return free_.room >= 0 || narrow_.room >= 0; }
  using Widget::paint;
  void fit(Vec2 parent) const;  // takes the size that it wants, where nothing else gives it
  Vec2 sizeIn(Vec2 parent) const { return parent * (anchorMax_ - anchorMin_) + sizeDelta_; }
  Vec2 pivotIn(Vec2 parent, Vec2 parentPivot) const;
  Affine placement(Vec2 parent, Vec2 parentPivot) const;
  void lay(Vec2 size, std::vector<Ref<Layout>>& resized);
  void paint(const Inside& around, Vec2 parent, Vec2 parentPivot) const;
  void setSizes(Vec2 delta, Vec2 position);

  float left_ = kNone, top_ = kNone, right_ = kNone, bottom_ = kNone;  // as the template says
  Edges fill_{kNone, kNone, kNone, kNone};
  mutable Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, position_, sizeDelta_;
  Vec2 pivot_{0.5f, 0.5f};
  bool edged_[2] = {false, false};    // the template gives an edge on this axis
  bool automatic_[2] = {true, true};  // width and height follow from the contents
  bool isCanvas_ = false, moves_ = false;
  mutable bool dirty_ = true;
  mutable Vec2 size_;
  mutable Wish free_, narrow_;  // the latest answers of wantedSize, without and with a limit
};
}  // namespace eng
