// The fonts that come with the program. Resources/Fonts/fonts.txt names them and says which stand in for signs that the
// first one lacks. All measures are in parts of the type size, so a text has the same form at every scale.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace eng {
class FontFile;  // see FontFile.h

class Font {
 public:
  struct Sign {
    const FontFile* file = nullptr;
    std::uint32_t glyph = 0;
    float advance = 0;
  };
  explicit Font(std::vector<const FontFile*> files) : files_(std::move(files)) {}
  Sign sign(char32_t code) const;  // of the first file that has it; nothing is drawn for what none has
  float ascent() const;            // above the base line
  float descent() const;           // below it, positive

 private:
  std::vector<const FontFile*> files_;
};

class Fonts {
 public:
  Fonts();  // the folder Fonts beside the program
  explicit Fonts(std::filesystem::path folder);
  ~Fonts();
  const Font& named(std::string_view name) const;  // "regular", "bold"

 private:
  std::shared_ptr<void> library_;
  std::map<std::string, std::unique_ptr<FontFile>> files_;
  std::map<std::string, Font, std::less<>> fonts_;
};
}  // namespace eng
