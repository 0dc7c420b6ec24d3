/*
 * Draws a sprite's texture, or else a named picture, into the rectangle of its layout. measure()
 * derives the wanted size from the height in size and the proportions; paint() then either covers
 * the place or fits inside it. A sprite without a texture is drawn by its own picture name, which
 * shown() looks up.
 */
#include "Engine/Ui/Image.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Image, Graphic) {
  c.field("picture", &Self::picture).field("sprite", &Self::sprite).field("size", &Self::size);
  c.field("cover", &Self::cover).field("fill", &Self::fill).field("amount", &Self::amount);
  c.field("stands", &Self::stands);
  c.field("optional", &Self::optional);
}
void Image::created() { refresh(Affects::Picture); }
// An optional image is active as soon as it has a sprite or a name; whether the picture is found
// is not asked.
void Image::refresh(Affects what) {
  Graphic::refresh(what);
  if (optional)
    object().setActive(sprite.value || !picture.value.empty());
}

Vec2 Image::measure(float) {
  if (size.value <= 0)
    return {};
  // A part of 300 by 200 with size 40 asks for 60 by 40. A picture that is not found asks for a
  // square.
  if (const Sprite* own = sprite.value.get(); own && own->texture)
    return {own->part.height > 0 ? size.value * own->part.width / own->part.height : 0, size.value};
  const Picture* found = shown();
  return {found ? size.value * found->size.x / found->size.y : size.value, size.value};
}
const Picture* Image::shown() const {
  const std::string& name = sprite.value ? sprite.value->picture : picture.value;
  return name.empty() ? nullptr : the<Pictures>().find(name);
}
void Image::paint(const Inside& inside) const {
  Painter painter = inside.painter;
  painter.fill = fill.value;
  painter.amount = amount.value;
  painter.stands = stands.value;
  const Colour tint = colour.value.in(inside.colour);
  if (!colour.value.inherits)
    painter.alpha *= inside.pictures;
  const Rect& r = inside.rect;
  if (const Sprite* own = sprite.value.get(); own && own->texture) {
    if (own->part.width <= 0 || own->part.height <= 0)
      return;
    const float wide = r.width / own->part.width, high = r.height / own->part.height;
    if (cover.value) {  // the middle of it
      // The larger scale fills both directions. A part of 200 by 100 in a place of 100 by 100 gets
      // k = 1, and its middle 100 by 100 is seen, from 50 to 150 across.
      const float k = std::max(wide, high);
      const Vec2 seen = r.size() / k, rest = own->part.size() - seen;
      return painter.texture(own->texture, {own->part.x + rest.x / 2, own->part.y + rest.y / 2, seen.x, seen.y}, r,
                             tint, own->smooth);
    }
    // The smaller scale shows all of it: the same part becomes 100 by 50, centred.
    const Vec2 fits = own->part.size() * std::min(wide, high);
    return painter.texture(own->texture, own->part,
                           {r.centre().x - fits.x / 2, r.centre().y - fits.y / 2, fits.x, fits.y}, tint, own->smooth);
  }
  const Picture* found = shown();
  if (!found)
    return;
  if (cover.value)
    return painter.cover(*found, r, tint);
  // The greatest height at which the width fits too; a size of its own goes before it.
  const float fits = std::min(r.height, r.width * found->size.y / found->size.x);
  painter.picture(*found, size.value > 0 ? size.value : fits, r, tint);
}
}  // namespace eng
