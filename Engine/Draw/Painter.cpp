/*
 * Turns pictures, sprites, boxes and texts, given in units, into quads in pixels for a `DrawList`.
 * `place` leads from units to pixels with y upwards, while `clip` is already in pixels. Painters
 * are small values: `inside` and `clipped` return changed copies, and several methods draw through
 * a copy whose `place` is empty once they have computed whole pixels themselves. Most drawing
 * passes through `texture`, which adds the shadow and the partial fill, and then `quad`, which
 * chooses between an upright rectangle and a turned shape. What is drawn later lies above.
 */
#include "Engine/Draw/Painter.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include "Engine/Base/Context.h"
#include "Engine/Draw/Shadow.h"

namespace eng {
// Halves go up on both sides of 0: -0.5 becomes 0, where `std::round` would give -1. So the grid
// is even when something crosses the origin.
static float rounded(float value) { return std::floor(value + 0.5f); }
static Rect between(Vec2 low, Vec2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }
// Rounds the edges and not the size: 0 to 10.4 and 10.4 to 20 become 0 to 10 and 10 to 20, without
// a gap.
static Rect onPixels(const Rect& r) {  // neighbours that share an edge go on sharing it
  return between({rounded(r.x), rounded(r.y)}, {rounded(r.right()), rounded(r.top())});
}

// The list must have its size already, as the clip is taken from it here. List, pictures and
// glyphs are only pointed to and must outlive the painter and its copies.
Painter::Painter(DrawList& list, Pictures& pictures, Glyphs& glyphs, float scale)
    : clip{0, 0, static_cast<float>(list.width()), static_cast<float>(list.height())},
      scale(scale),
      list_(&list),
      pictures_(&pictures),
      glyphs_(&glyphs) {}

// `inner` is applied first, then the place so far. The clip stays, since it does not depend on the
// place.
Painter Painter::inside(const Affine& inner) const {
  Painter result = *this;
  result.place = place * inner;
  return result;
}
// The upright rectangle around all four corners; for a turned place it is larger than the shape
// itself.
Rect Painter::pixels(const Rect& r) const {
  const Vec2 a = place({r.x, r.y}), b = place({r.right(), r.y}), c = place({r.right(), r.top()}),
             d = place({r.x, r.top()});
  const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
  const auto [low, high] = std::minmax({a.y, b.y, c.y, d.y});
  return between({left, low}, {right, high});
}
Painter Painter::clipped(const Rect& area) const {
  const Rect inner = onPixels(pixels(area));
  Painter result = *this;
  const Vec2 low{std::max(clip.x, inner.x), std::max(clip.y, inner.y)};
  // The clip can only shrink. Where the two areas do not meet, the upper limit is raised to `low`,
  // so the size is 0 rather than negative and nothing is drawn.
  result.clip = between(low, {std::max(low.x, std::min(clip.right(), inner.right())),
                              std::max(low.y, std::min(clip.top(), inner.top()))});
  return result;
}
// Moves the whole place by less than a pixel, so that the point falls on a whole one: a point at
// (10.3, 5.6) shifts everything by (-0.3, 0.4). When turned or at another scale, nothing moves.
void Painter::snap(Vec2 point) {
  if (!isResting())
    return;
  const Vec2 at = place(point);
  place.origin = place.origin + Vec2{rounded(at.x), rounded(at.y)} - at;
}
// At rest means upright and at the scale of the painter, within a thousandth, and exactly the same
// in both directions.
bool Painter::isResting() const {
  return place.isUpright() && std::abs(place.right.x - scale) < 0.001f * scale && place.right.x == place.up.y;
}

// ---- textures
void Painter::quad(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, Colour tint,
                   bool smooth) const {
  if (place.isUpright())
    return list_->add(texture, part, pixels(at), ink(tint, smooth), clip);
  // The corners go round in order, as clipping connects each with the next.
  const std::array<DrawList::Point, 4> corners{{{place({at.x, at.top()}), {part.x, part.top()}},
                                                {place({at.right(), at.top()}), {part.right(), part.top()}},
                                                {place({at.right(), at.y}), {part.right(), part.y}},
                                                {place({at.x, at.y}), {part.x, part.y}}}};
  list_->add(texture, corners, ink(tint, smooth), clip);
}
static Rect whole(const Texture& texture) {
  return {0, 0, static_cast<float>(texture.width), static_cast<float>(texture.height)};
}
void Painter::shadow(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at,
                     float opaque) const {
  constexpr Colour dark{30, 42, 48, 107};
  constexpr float small = 0.08f, large = 0.045f, least = 7, most = 14;  // parts of the picture's height, and units
  // `covers` is where the soft shape lies, in texels of the original, and it may reach beyond
  // `part`.
  const auto& [soft, covers] = the<Shadows>().of(texture, part);
  if (!soft)
    return;
  const float height = place.up.length() * at.height;
  // At scale 1, a picture 50 pixels high has its shadow 4 away, one of 100 has it 7 away and one
  // of 400 has it 14 away. The share for small ones keeps the least distance from tearing the
  // shadow off.
  const float falls = std::min({std::max(height * large, least * scale), height * small, most * scale});
  const float wide = at.width / part.width, tall = at.height / part.height;
  Painter below = *this;
  below.alpha *= opaque;
  // Added in pixels after the place is applied, so the shadow falls to the lower right even if the
  // picture is turned.
  below.place.origin = place.origin + Vec2{falls, -1.3f * falls};
  // Straight to `quad`, because `texture` would give the shadow a shadow. The factors `wide` and
  // `tall` carry the texels of `covers` over to units.
  below.quad(
      soft, whole(*soft),
      {at.x + (covers.x - part.x) * wide, at.y + (covers.y - part.y) * tall, covers.width * wide, covers.height * tall},
      dark);
}
void Painter::texture(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, Colour tint,
                      bool smooth) const {
  // Comes first to lie below, and is that of the whole picture, whatever `amount` says. A
  // transparent tint weakens it too.
  if (stands && texture)
    shadow(texture, part, at, static_cast<float>(tint.a) / 255);
  const float shown = std::clamp(amount, 0.f, 1.f);
  if (fill == Fill::All || shown == 1)
    return quad(texture, part, at, tint, smooth);
  if (shown == 0)
    return;
  if (fill == Fill::Clockwise)
    return dial(texture, part, at, shown, ink(tint, smooth));
  // The same cut is made in the texture and on the screen, so the picture is uncovered and not
  // squeezed. A quarter from the right of a width of 80 begins at 60 and is 20 wide.
  const auto shownOf = [&](Rect r) {
    const float width = r.width * shown, height = r.height * shown;
    switch (fill) {
      case Fill::FromLeft: return Rect{r.x, r.y, width, r.height};
      case Fill::FromRight: return Rect{r.right() - width, r.y, width, r.height};
      case Fill::FromBelow: return Rect{r.x, r.y, r.width, height};
      default: return Rect{r.x, r.top() - height, r.width, height};
    }
  };
  return quad(texture, shownOf(part), shownOf(at), tint, smooth);
}
// From twelve o'clock: triangles from the middle to where the hand crosses the border, around the corners between.
void Painter::dial(const std::shared_ptr<const Texture>& texture, const Rect& part, const Rect& at, float shown,
                   const DrawList::Ink& ink) const {
  // Places are given on a square from -1 to 1 and stretched to both rectangles, so the dial also
  // fills a picture that is not square.
  const auto point = [&](Vec2 v) {  // from -1 to 1
    const Vec2 share{(v.x + 1) / 2, (v.y + 1) / 2};
    return DrawList::Point{place({at.x + share.x * at.width, at.y + share.y * at.height}),
                           {part.x + share.x * part.width, part.y + share.y * part.height}};
  };
  const float angle = shown * 2 * std::numbers::pi_v<float>;
  const Vec2 hand{std::sin(angle), std::cos(angle)};
  // Dividing by the larger coordinate puts the end of the hand on the border: an eighth gives (1,
  // 1), a quarter (1, 0).
  const Vec2 end = hand / std::max(std::abs(hand.x), std::abs(hand.y));
  constexpr Vec2 corners[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
  Vec2 from{0, 1};
  for (int i = 0; i <= 4; ++i) {
    // The hand passes the corners at 1/8, 3/8, 5/8 and 7/8. For a half, the triangles go to (1,
    // 1), to (1, -1) and to the end at (0, -1); the fifth leg leads back to twelve o'clock.
    const bool last = i == 4 || shown <= 0.125f + 0.25f * static_cast<float>(i);
    const Vec2 to = last ? end : corners[i];
    const std::array<DrawList::Point, 3> triangle{point({0, 0}), point(from), point(to)};
    list_->add(texture, triangle, ink, clip);
    if (last)
      break;
    from = to;
  }
}

// ---- pictures
static const Picture::Size& sizeFor(const Picture& picture, float height) {  // this one, or the next larger
  // The sizes must be sorted by height and not empty. The small tolerance keeps 48.005 from
  // skipping the size for 48. Beyond the largest one, that one is enlarged.
  const auto found = std::ranges::lower_bound(picture.sizes, height - 0.01f, {}, [](auto& s) { return s.size.y; });
  return found == picture.sizes.end() ? picture.sizes.back() : *found;
}
void Painter::picture(const Picture& picture, float height, const Rect& at, Colour tint) const {
  const Picture::Size& size = sizeFor(picture, height);
  const auto& bitmap = pictures_->bitmap(size);
  Rect to{0, 0, height * size.size.x / size.size.y, height};
  if (isResting()) {  // it keeps its own size, and only its corner goes to a whole pixel
    const float wanted = height * scale;
    // Less than a pixel of difference is ignored: for a wanted height of 47.6 a drawing of 48 is
    // copied pixel for pixel instead of being blurred.
    const float k = std::abs(wanted - size.part.height) < 1 ? 1 : wanted / size.part.height;
    const float width = rounded(size.part.width * k), tall = rounded(size.part.height * k);
    const Vec2 middle = place(at.centre());
    // The size is whole already, so rounding the lower left corner puts all edges on pixels.
    const Vec2 corner{rounded(middle.x - width / 2), rounded(middle.y - tall / 2)};
    Painter exact = *this;
    // The numbers are pixels now, so the copy must not apply the place again.
    exact.place = {};
    return exact.texture(bitmap, size.part, {corner.x, corner.y, width, tall}, tint);
  }
  to.x = at.centre().x - to.width / 2;
  to.y = at.centre().y - to.height / 2;
  texture(bitmap, size.part, to, tint);
}
void Painter::cover(const Picture& picture, const Rect& at, Colour tint) const {
  const float proportion = picture.size.x / picture.size.y;
  // The smallest size that leaves nothing of `at` free. A picture twice as wide as high, on a
  // square of 100, is taken as 200 x 100 and loses 50 on each side.
  const float height = std::max(at.height, at.width / proportion), width = height * proportion;
  const Picture::Size& size = sizeFor(picture, height);
  // Texels for each unit, by which the cut in units becomes a part of the texture.
  const float perUnit = size.part.height / height;
  const Rect part{size.part.x + (width - at.width) / 2 * perUnit, size.part.y + (height - at.height) / 2 * perUnit,
                  at.width * perUnit, at.height * perUnit};
  if (!place.isUpright())
    return texture(pictures_->bitmap(size), part, at, tint);
  Painter exact = *this;
  exact.place = {};
  // The edges are rounded, so that neighbours stay without a seam; the part is stretched by that
  // fraction of a pixel.
  exact.texture(pictures_->bitmap(size), part, onPixels(pixels(at)), tint);
}
void Painter::plate(const Picture& picture, const Rect& at, Colour tint) const {
  const Picture::Size& size = picture.sizes.front();
  const auto& bitmap = pictures_->bitmap(size);
  // An edge of 12 units in a picture 48 units wide, drawn with 96 pixels, takes 24 of them.
  const float inner = std::round(picture.edge * size.part.width / size.size.x);  // the edge in the texture
  Painter painter = *this;
  Rect to = at;
  float edge = picture.edge;
  // Upright, the cuts are made in whole pixels so that the nine pieces meet exactly. Otherwise
  // they stay in units, and `quad` applies the place.
  if (place.isUpright()) {
    painter.place = {};
    to = onPixels(pixels(at));
    edge = rounded(edge * place.right.x);
  }
  // A narrow plate has narrower edges instead of overlapping ones: 15 pixels with an edge of 12
  // give 7, 1 and 7.
  const float wide = std::min(edge, std::floor(to.width / 2)), tall = std::min(edge, std::floor(to.height / 2));
  const float x[] = {to.x, to.x + wide, to.right() - wide, to.right()};
  const float y[] = {to.y, to.y + tall, to.top() - tall, to.top()};
  const Rect& part = size.part;
  const float u[] = {part.x, part.x + inner, part.right() - inner, part.right()};
  const float v[] = {part.y, part.y + inner, part.top() - inner, part.top()};
  // The corners keep their size while the pieces between are stretched. Pieces without width or
  // height are passed over. They go to `quad`, so neither a shadow nor `fill` applies to a plate.
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      if (x[column] < x[column + 1] && y[row] < y[row + 1])
        painter.quad(bitmap, between({u[column], v[row]}, {u[column + 1], v[row + 1]}),
                     between({x[column], y[row]}, {x[column + 1], y[row + 1]}), tint);
}
void Painter::box(const Rect& at, Colour colour) const {
  const auto& dot = pictures_->dot();
  // A box thinner than a pixel can vanish here: from 10.1 to 10.4 both edges round to 10.
  if (place.isUpright())
    return list_->add(dot.bitmap, dot.part, onPixels(pixels(at)), ink(colour), clip);
  quad(dot.bitmap, dot.part, at, colour);
}
void Painter::sprite(const Sprite& sprite, Colour tint) const {
  const Picture* picture = sprite.texture ? nullptr : pictures_->find(sprite.picture);
  if (!sprite.texture && !picture)
    return;
  const Vec2 size = picture ? picture->size : sprite.size();
  // The pivot lies at the origin of the place: with a width of 100 and a pivot of 0.5 the sprite
  // begins at -50.
  const Rect at{-size.x * sprite.pivot.x, -size.y * sprite.pivot.y, size.x, size.y};
  if (sprite.texture) {  // what lies beside the part must not shine in when its size changes
    const float texels = sprite.pixelsPerUnit / std::max(place.right.length(), place.up.length());  // for each pixel
    Rect part = sprite.part;
    // Smooth scaling mixes in half a texel from beside the part. At its own size, or when the part
    // is the whole texture, there is nothing to keep out.
    if (sprite.smooth && std::abs(texels - 1) > 0.005f && part != whole(*sprite.texture)) {
      float rim = 0.5f;
      // Must count the halves as `DrawList::use` does, since each doubles the texels: at 5 texels
      // for a pixel there are two halves, and the rim is 2.
      for (float rest = texels; rest >= DrawList::kHalved; rest /= 2)
        rim *= 2;
      part = {part.x + rim, part.y + rim, part.width - 2 * rim, part.height - 2 * rim};
    }
    return texture(sprite.texture, part, at, tint, sprite.smooth);
  }
  const Picture::Size& drawn = picture->sizes.back();
  const auto& bitmap = pictures_->bitmap(drawn);
  // Upright or on its side, and shown as large as it was drawn: then each of its pixels falls on one of the screen.
  const Vec2 right = place.right * (size.x / drawn.part.width), up = place.up * (size.y / drawn.part.height);
  const auto isAxis = [](Vec2 v) { return std::abs(v.length() - 1) < 0.02f && std::abs(v.x * v.y) < 0.001f; };
  if (isAxis(right) && isAxis(up)) {
    const Vec2 corner = place({at.x, at.y});
    Painter exact = *this;
    // Rounding makes the directions exact, such as (0, 1) for a quarter turn, and the corner
    // whole, so the pixels are copied without mixing.
    exact.place = {
        {rounded(right.x), rounded(right.y)}, {rounded(up.x), rounded(up.y)}, {rounded(corner.x), rounded(corner.y)}};
    return exact.texture(bitmap, drawn.part, {0, 0, drawn.part.width, drawn.part.height}, tint);
  }
  texture(bitmap, drawn.part, at, tint);
}

// ---- texts
void Painter::text(const TextLayout& text, Vec2 upperLeft, Colour colour) const {
  const bool resting = isResting();
  const float steps = Glyphs::kSteps, drawnFor = text.typeSize * scale;
  for (const auto& glyph : text.glyphs) {
    Colour own = colour;
    if (glyph.colour >= 0) {
      own = text.colours[static_cast<std::size_t>(glyph.colour)];
      // The alpha is the caller's, so coloured words fade together with the rest.
      own.a = colour.a;
    }
    const Vec2 pen = upperLeft + glyph.at;
    // The sign is drawn for the scale at rest, then divided by it to get back to units. So a
    // moving or growing text needs no new drawings for each size.
    if (!resting) {  // the signs as they are at rest, stretched with everything else
      const auto& drawn = glyphs_->get(*glyph.file, glyph.id, drawnFor, 0);
      if (drawn.bitmap)
        quad(drawn.bitmap, drawn.part,
             {pen.x + drawn.left / scale, pen.y + drawn.bottom / scale, drawn.part.width / scale,
              drawn.part.height / scale},
             own);
      continue;
    }
    const Vec2 at = place(pen);
    // Goes to the nearest quarter of a pixel: 10.4 becomes 10.525, thus pixel 10 and step 2, while
    // 10.9 becomes 11.025, thus pixel 11 and step 0. The height is rounded to whole pixels, which
    // keeps the base line sharp.
    const float x = at.x + 0.5f / steps, whole = std::floor(x);
    const auto& drawn = glyphs_->get(*glyph.file, glyph.id, drawnFor, static_cast<int>((x - whole) * steps));
    // Blanks have no bitmap, nor has a sign for which the atlas has no room at the moment.
    if (drawn.bitmap)
      list_->add(drawn.bitmap, drawn.part,
                 {whole + drawn.left, rounded(at.y) + drawn.bottom, drawn.part.width, drawn.part.height}, ink(own),
                 clip);
  }
}
}  // namespace eng
