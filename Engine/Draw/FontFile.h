// One font file, with the measures of its signs. Only text drawing needs to know of it.
#pragma once
#include <ft2build.h>
#include FT_FREETYPE_H
#include <filesystem>
#include <string>
#include <vector>

namespace eng {
class FontFile {
 public:
  FontFile(FT_Library library, const std::filesystem::path& file, std::uint32_t number);
  FontFile(const FontFile&) = delete;
  ~FontFile() { FT_Done_Face(face); }

  std::uint32_t glyph(char32_t code) const;  // 0: it has no such sign
  void leaveOut(char32_t code);              // as if it had none
  // In parts of the type size.
  float advance(std::uint32_t glyph) const { return advances_[glyph]; }
  float kerning(std::uint32_t before, std::uint32_t glyph) const;

  const std::uint32_t number;  // of the file among all
  FT_Face face;
  float ascent, descent;

 private:
  const std::string content_;
  struct Pair {
    std::uint32_t glyphs;  // both
    std::int16_t units;
  };
  void readKerning();
  float unit_;
  bool kerns_;               // by a table that FreeType reads
  std::vector<Pair> pairs_;  // by another one; sorted
  std::vector<float> advances_;
  std::vector<std::uint32_t> common_;  // the glyphs of the first codes
  std::vector<char32_t> leftOut_;      // of the others
};
}  // namespace eng
