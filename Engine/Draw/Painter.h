// Paints pictures, plates and texts into a draw list. For the contents of something, take a copy and change there
// what holds inside:
//
//   Painter inner = painter.inside(child.place);
//   inner.alpha *= child.alpha;
//
// All measures are in units of `place`, y up, unless it says pixels. Upright pictures and texts come to lie on whole
// pixels, so that they are sharp; turned ones, and those whose size is just changing, move smoothly.
#pragma once
#include "Engine/Draw/Affine.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Glyphs.h"
#include "Engine/Draw/Pictures.h"
#include "Engine/Draw/TextLayout.h"

namespace eng {
// Shows only a part of a picture, like a clock or a gauge.
enum class Fill { All, FromLeft, FromRight, FromBelow, FromAbove, Clockwise };
constexpr const char* names(Fill) { return "all from-left from-right from-below from-above clockwise"; }

class Painter {
 public:
  Painter(DrawList& list, Pictures& pictures, Glyphs& glyphs, float scale);

  Affine place;           // from units to pixels of the screen
  Rect clip;              // in pixels: nothing is painted outside
  float alpha = 1;        // of everything
  bool glows = false;     // adds light instead of covering
  bool stands = false;    // a picture has a soft shadow to its lower right, however it is turned
  Fill fill = Fill::All;  // of pictures and textures
  float amount = 1;       // how much of them, from 0 to 1
  float scale;            // pixels for each unit where nothing is stretched; signs are drawn for this size

  Painter inside(const Affine& inner) const;
  Painter clipped(const Rect& area) const;  // for an upright place
  void snap(Vec2 point);                    // moves the place until this point of it lies on a whole pixel
  Rect pixels(const Rect& area) const;      // what a rectangle covers on the screen
  bool isSeen(const Rect& area) const { return pixels(area).overlaps(clip); }

  void box(const Rect& at, Colour colour) const;
  // Of this height, in the middle of `at`.
  void picture(const Picture& picture, float height, const Rect& at, Colour tint = {}) const;
  void cover(const Picture& picture, const Rect& at, Colour tint = {}) const;  // all of `at`; what is too much is lost
  void plate(const Picture& picture, const Rect& at, Colour tint = {}) const;  // stretches, but for its edges
  void sprite(const Sprite& sprite, Colour tint = {}) const;                   // its pivot at 0, 0
  // `part` is in pixels of the texture, from its lower left corner.
  void texture(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, Colour tint = {},
               bool smooth = true) const;
  void text(const TextLayout& text, Vec2 upperLeft, Colour colour) const;

  DrawList& list() const { return *list_; }
  Pictures& pictures() const { return *pictures_; }

 private:
  bool isResting() const;  // upright, and at the size for which pictures and signs are drawn
  DrawList::Ink ink(Colour colour, bool smooth = true) const { return {colour, alpha, glows, smooth}; }
  void quad(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, Colour tint,
            bool smooth = true) const;
  void dial(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, float shown,
            const DrawList::Ink& ink) const;
  void shadow(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, float opaque) const;
  DrawList* list_;
  Pictures* pictures_;
  Glyphs* glyphs_;
};
}  // namespace eng
