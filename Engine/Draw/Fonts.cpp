#include "Engine/Draw/Fonts.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Text.h"
#include "Engine/Draw/FontFile.h"

namespace eng {
Font::Sign Font::sign(char32_t code) const {
  for (const FontFile* file : files_)
    if (const std::uint32_t glyph = file->glyph(code))
      return {file, glyph, file->advance(glyph)};
  return {};
}
float Font::ascent() const { return files_.front()->ascent; }
float Font::descent() const { return files_.front()->descent; }

Fonts::Fonts() : Fonts(std::filesystem::read_symlink("/proc/self/exe").replace_filename("Fonts")) {}
Fonts::Fonts(std::filesystem::path folder) {
  FT_Library library = nullptr;
  if (FT_Init_FreeType(&library))
    throw std::runtime_error("the text library does not start");
  library_ = {library, [](void* p) { FT_Done_FreeType(static_cast<FT_Library>(p)); }};
  const auto list = folder / "fonts.txt";
  const auto text = readFile(list);
  if (!text)
    throw std::runtime_error(list.string() + " is missing");
  for (std::string_view line : split(*text, '\n')) {
    std::vector<const FontFile*> files;
    std::string name;
    for (const std::string_view word : split(line.substr(0, line.find('#')), ' ')) {
      if (trimmed(word).empty())
        continue;
      if (name.empty()) {
        name = word;
        continue;
      }
      auto& file = files_[std::string(word)];
      if (!file)
        file = std::make_unique<FontFile>(library, folder / word, static_cast<std::uint32_t>(files_.size()));
      files.push_back(file.get());
    }
    if (!files.empty())
      fonts_.emplace(std::move(name), Font(std::move(files)));
  }
}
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
