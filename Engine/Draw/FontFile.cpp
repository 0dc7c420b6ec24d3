#include "Engine/Draw/FontFile.h"
#include FT_ADVANCES_H
#include <algorithm>
#include <stdexcept>

namespace eng {
FontFile::FontFile(FT_Library library, const std::filesystem::path& file, std::uint32_t number) : number(number) {
  if (FT_New_Face(library, file.c_str(), 0, &face))
    throw std::runtime_error(file.string() + " is no font");
  unit_ = 1 / static_cast<float>(face->units_per_EM);
  ascent = static_cast<float>(face->ascender) * unit_;
  descent = -static_cast<float>(face->descender) * unit_;
  kerns_ = FT_HAS_KERNING(face);
  advances_.resize(static_cast<std::size_t>(face->num_glyphs));
  for (std::uint32_t glyph = 0; glyph < advances_.size(); ++glyph) {
    FT_Fixed advance = 0;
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
  return std::ranges::count(leftOut_, code) ? 0 : FT_Get_Char_Index(face, code);
}
void FontFile::leaveOut(char32_t code) {
  if (code < common_.size())
    common_[code] = 0;
  else
    leftOut_.push_back(code);
}
float FontFile::kerning(std::uint32_t before, std::uint32_t glyph) const {
  FT_Vector kerning{};
  if (kerns_)
    FT_Get_Kerning(face, before, glyph, FT_KERNING_UNSCALED, &kerning);
  return static_cast<float>(kerning.x) * unit_;
}
}  // namespace eng
