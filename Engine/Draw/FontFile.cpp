/*
 * Opens a font file from memory and answers which glyph a code has and how far glyphs advance and
 * kern. The constructor checks the content, opens the face and fills tables for the advances and
 * the frequent codes, so most measures are plain lookups later. Measures are kept in units of the
 * font and multiplied by `unit_`, which makes them parts of the type size. Kerning comes from
 * FreeType if it finds a table that it can read, else from the pairs that `readKerning` collects.
 */
#include "Engine/Draw/FontFile.h"
#include FT_ADVANCES_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H
#include <algorithm>
#include <cstring>
#include <stdexcept>
#include "Engine/Application/Files.h"

namespace eng {
// The words of a font's file have the same sum in every font.
static bool isWhole(std::string_view content) {
  // Adds the content up as big-endian words of 32 bits, letting the sum overflow. A last word of
  // fewer than 4 bytes is filled with zeros. Empty content has the sum 0 and is refused too.
  std::uint32_t sum = 0;
  for (std::size_t at = 0; at < content.size(); at += 4) {
    std::uint32_t word = 0;
    std::memcpy(&word, content.data() + at, std::min<std::size_t>(4, content.size() - at));
    sum += __builtin_bswap32(word);
  }
  return sum == 0xb1b0afba;
}
FontFile::FontFile(FT_Library library, const std::filesystem::path& file, std::uint32_t number)
    : number(number), content_(readFile(file).value_or("")) {
  if (!isWhole(content_))
    throw std::runtime_error("The font " + file.string() + " is missing or damaged");
  // FreeType does not copy the bytes, so `content_` must stay unchanged for as long as the face is
  // open. The destructor closes the face before the members go.
  if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(content_.data()),
                         static_cast<FT_Long>(content_.size()), 0, &face))
    throw std::runtime_error(file.string() + " is no font");
  // With 2048 units for the type size, an advance of 1024 units becomes 0.5.
  unit_ = 1 / static_cast<float>(face->units_per_EM);
  ascent = static_cast<float>(face->ascender) * unit_;
  // FreeType counts the descender upwards from the base line, so it is usually negative there.
  descent = -static_cast<float>(face->descender) * unit_;
  kerns_ = FT_HAS_KERNING(face);
  if (!kerns_)
    readKerning();
  advances_.resize(static_cast<std::size_t>(face->num_glyphs));
  for (std::uint32_t glyph = 0; glyph < advances_.size(); ++glyph) {
    FT_Fixed advance = 0;
    // Without scaling the advance comes in font units, whatever size `Glyphs` has set on the face.
    FT_Get_Advance(face, glyph, FT_LOAD_NO_SCALE, &advance);
    advances_[glyph] = static_cast<float>(advance) * unit_;
  }
  common_.resize(0x530);  // Latin, Greek and Cyrillic
  for (std::uint32_t code = 0; code < common_.size(); ++code)
    common_[code] = FT_Get_Char_Index(face, code);
}
std::uint32_t FontFile::glyph(char32_t code) const {
  if (code < common_.size())
    return common_[code];
  // 0 sends `Font::sign` on to the next file.
  return std::ranges::count(leftOut_, code) ? 0 : FT_Get_Char_Index(face, code);
}
void FontFile::leaveOut(char32_t code) {
  if (code < common_.size())
    common_[code] = 0;
  else
    leftOut_.push_back(code);
}
// The first glyph is in the upper half, so the pairs sort by it and then by the second. Both
// numbers must fit into 16 bits.
static std::uint32_t pairOf(std::uint32_t before, std::uint32_t glyph) { return before << 16 | glyph; }
float FontFile::kerning(std::uint32_t before, std::uint32_t glyph) const {
  FT_Vector kerning{};
  // `lower_bound` gives the next larger pair when this one is missing, hence the second
  // comparison. An unknown pair has kerning 0.
  if (kerns_)
    FT_Get_Kerning(face, before, glyph, FT_KERNING_UNSCALED, &kerning);
  else if (const auto pair = std::ranges::lower_bound(pairs_, pairOf(before, glyph), {}, &Pair::glyphs);
           pair != pairs_.end() && pair->glyphs == pairOf(before, glyph))
    kerning.x = pair->units;
  return static_cast<float>(kerning.x) * unit_;
}
// Version 1 of the table "kern", as Play has it: lists of pairs, and of classes whose places add up to a pair's value.
void FontFile::readKerning() {
  FT_ULong size = 0;
  // Without a buffer this only tells the size, which stays 0 if the font has no such table.
  FT_Load_Sfnt_Table(face, TTAG_kern, 0, nullptr, &size);
  std::vector<FT_Byte> table(size);
  if (!size || FT_Load_Sfnt_Table(face, TTAG_kern, 0, table.data(), &size))
    return;
  // Beyond the end it reads 0, so a table that is cut short yields no values there instead of
  // reading foreign memory.
  const auto word = [&](std::size_t at) -> std::uint32_t {
    return at + 1 < table.size() ? std::uint32_t{table[at]} << 8 | table[at + 1] : 0;
  };
  // The value is a signed word: 0xfff6 means -10. Zeros are dropped, as a missing pair means the
  // same.
  const auto add = [&](std::uint32_t before, std::uint32_t glyph, std::uint32_t units) {
    if (units)
      pairs_.push_back({pairOf(before, glyph), static_cast<std::int16_t>(units)});
  };
  std::size_t list = 8;
  for (std::uint32_t left = word(0) == 1 ? word(6) : 0; left > 0; --left) {
    // Compared as a whole word, so a list with any flag set beside its form is passed over, like
    // one of another form.
    const std::uint32_t form = word(list + 4);
    for (std::uint32_t i = 0; form == 0 && i < word(list + 8); ++i)
      add(word(list + 16 + 6 * i), word(list + 18 + 6 * i), word(list + 20 + 6 * i));
    // Each class table has its first glyph, the count and one offset for each glyph. The two
    // offsets of a pair add up to the place of its value, from the start of the list: 40 and 6
    // lead to byte 46.
    const std::size_t before = list + word(list + 10), after = list + word(list + 12);
    for (std::uint32_t i = 0; form == 2 && i < word(before + 2); ++i)
      for (std::uint32_t j = 0; j < word(after + 2); ++j)
        add(word(before) + i, word(after) + j, word(list + word(before + 4 + 2 * i) + word(after + 4 + 2 * j)));
    list += word(list) << 16 | word(list + 2);
  }
  // `kerning` searches by halves and needs this order.
  std::ranges::sort(pairs_, {}, &Pair::glyphs);
}
}  // namespace eng
