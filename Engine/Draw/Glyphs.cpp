/*
 * Draws a glyph with FreeType when it is first wanted, puts it into the atlas of `Pictures` and
 * remembers where it is. Later calls with the same file, glyph, size and step find it by a key of
 * 64 bits. Blanks and glyphs that fail are remembered too, as entries without a bitmap. The
 * returned reference holds until `clear`.
 */
#include "Engine/Draw/Glyphs.h"
#include <cmath>
#include "Engine/Draw/FontFile.h"
#include FT_OUTLINE_H

namespace eng {
const Glyphs::Drawn& Glyphs::get(const FontFile& file, std::uint32_t glyph, float pixels, int step) {
  // In 64ths of a pixel, as FreeType counts: 12.5 pixels are 800. The key has 24 bits each for
  // glyph and size, 4 for the step and 12 for the file; larger values would run into their
  // neighbours.
  const auto size = static_cast<std::uint64_t>(std::lround(pixels * 64));
  const std::uint64_t key =
      glyph | size << 24 | static_cast<std::uint64_t>(step) << 48 | static_cast<std::uint64_t>(file.number) << 52;
  const auto [place, isNew] = drawn_.try_emplace(key);
  Drawn& drawn = place->second;
  if (!isNew)
    return drawn;
  FT_Face face = file.face;
  // At 72 dots per inch a point is a pixel.
  FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(size), 72, 72);
  if (FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT) || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
    return drawn;
  // Step 3 of 4 moves the outline by 48 of 64 parts, so the edges are drawn as they fall at three
  // quarters of a pixel.
  FT_Outline_Translate(&face->glyph->outline, step * 64 / kSteps, 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL))
    return drawn;
  const FT_Bitmap& shape = face->glyph->bitmap;
  const int width = static_cast<int>(shape.width), height = static_cast<int>(shape.rows);
  if (width == 0 || height == 0)
    return drawn;
  const auto room = pictures_.reserve(width, height);
  // Without room the entry must go again, or the sign would count as a blank for good. The next
  // call tries anew.
  if (!room) {
    static const Drawn later;
    drawn_.erase(place);
    return later;
  }
  // The coverage goes into all four channels: 0x80 becomes 0x80808080, white already multiplied by
  // its alpha, which any ink can colour. Rows are `pitch` bytes apart, which may be more than the
  // width.
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      room->bitmap->row(room->y + y)[room->x + x] = shape.buffer[y * shape.pitch + x] * 0x01010101u;
  room->bitmap->changed({room->x, room->y, width, height});
  // The atlas counts rows from above, a part from below: row 100 of 1024 with height 20 gives 904.
  drawn.part = {static_cast<float>(room->x), static_cast<float>(room->bitmap->height - room->y - height),
                static_cast<float>(width), static_cast<float>(height)};
  drawn.left = static_cast<float>(face->glyph->bitmap_left);
  // A sign whose top is 10 above the base line and which is 13 high begins at -3.
  drawn.bottom = static_cast<float>(face->glyph->bitmap_top - height);
  drawn.bitmap = room->bitmap;
  return drawn;
}
}  // namespace eng
