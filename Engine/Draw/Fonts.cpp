/*
 * Reads the list of fonts and opens each font file once, even if several fonts name it. A `Font`
 * is a row of pointers to these files in the order in which they are asked for a sign, so the
 * pointers hold only while the `Fonts` object lives. Everything is loaded in the constructor, and
 * a missing list or a damaged file ends it with an exception.
 */
#include "Engine/Draw/Fonts.h"
#include <span>
#include "Engine/Application/Files.h"
#include "Engine/Base/Text.h"
#include "Engine/Draw/FontFile.h"
#include "Engine/Draw/Utf8.h"

namespace eng {
// The advance comes from the file that has the sign, not from the first one. If none has it,
// `file` is null and callers must check that.
Font::Sign Font::sign(char32_t code) const {
  for (const FontFile* file : files_)
    if (const std::uint32_t glyph = file->glyph(code))
      return {file, glyph, file->advance(glyph)};
  return {};
}
// Taken from the first file alone, so a sign from a substitute does not change the line. A font
// must therefore have at least one file.
float Font::ascent() const { return files_.front()->ascent; }
float Font::descent() const { return files_.front()->descent; }

Fonts::Fonts() : Fonts(besideProgram("Fonts")) {}
Fonts::Fonts(std::filesystem::path folder) {
  FT_Library library = nullptr;
  if (FT_Init_FreeType(&library))
    throw std::runtime_error("the text library does not start");
  // Owned from here on, so that a later exception closes the library too. `library_` is declared
  // before `files_` and thus goes after them: the faces must be closed first.
  library_ = {library, [](void* p) { FT_Done_FreeType(static_cast<FT_Library>(p)); }};
  const auto list = folder / "fonts.txt";
  const auto text = readFile(list);
  if (!text)
    throw std::runtime_error(list.string() + " is missing");
  const auto file = [&](std::string_view name) {
    auto& file = files_[std::string(name)];
    // The map has its new entry already, so the numbers begin at 1. `Glyphs` tells files apart by
    // them.
    if (!file)
      file = std::make_unique<FontFile>(library, folder / name, static_cast<std::uint32_t>(files_.size()));
    return file.get();
  };
  for (const std::string_view line : split(*text, '\n')) {
    std::vector<std::string_view> words = split(trimmed(line.substr(0, line.find('#'))), ' ');
    std::erase_if(words, [](std::string_view word) { return word.empty(); });
    if (words.size() < 2)
      continue;
    // This changes the shared file, so it holds for all fonts that use it, whether their lines
    // come before or after.
    if (words[0] == "except") {
      for (const std::string_view signs : std::span(words).subspan(2))
        for (std::size_t at = 0; at < signs.size();)
          file(words[1])->leaveOut(readSign(signs, at));
      continue;
    }
    std::vector<const FontFile*> files;
    for (const std::string_view name : std::span(words).subspan(1))
      files.push_back(file(name));
    // If a name comes twice, the first line counts.
    fonts_.emplace(words[0], Font(std::move(files)));
  }
}
// Here, because the header does not know the whole `FontFile` that has to be deleted.
Fonts::~Fonts() = default;

const Font& Fonts::named(std::string_view name) const {
  if (const auto found = fonts_.find(name); found != fonts_.end())
    return found->second;
  std::string known;
  for (auto& [other, font] : fonts_)
    known += " " + other;
  throw std::runtime_error(fmt::format("There is no font '{}'; there are{}", name, known));
}
}  // namespace eng
