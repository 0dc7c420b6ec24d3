// Where each sign of a text stands. The size is known as soon as it is made, and does not depend on pixels.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Base/Colour.h"
#include "Engine/Base/Geometry.h"
#include "Engine/Draw/Fonts.h"

namespace eng {
enum class Align { Start, Middle, End };
constexpr const char* names(Align) { return "start middle end"; }

struct TextStyle {
  const Font* font = nullptr;
  float size = 24, line = 32;  // of the type, and from one line to the next
  float spacing = 0;           // between signs, beside what the font gives
  const Font* bold = nullptr;  // for what markup sets in bold; without it that is only coloured
  bool operator==(const TextStyle&) const = default;
};

// The room that a text gets, and what happens when it needs more.
struct TextRoom {
  float width = 0, height = 0;  // 0: as much as it needs
  Align align = Align::Start;   // of the lines
  bool wraps = false;           // between words, and inside those that are longer than a line
  float smallest = 0;           // of the type size: a text that is too long is set smaller, before it is cut with "…"
  bool cuts = true;             // else what is too long stands out
  bool markup = false;          // see Markup.h
  bool operator==(const TextRoom&) const = default;
};

class TextLayout {
 public:
  struct Glyph {
    const FontFile* file;
    std::uint32_t id;
    int colour;  // of `colours`; -1: the text's own
    Vec2 at;     // on the base line, from the upper left corner; y is negative
  };
  TextLayout() = default;
  TextLayout(std::string_view text, const TextStyle& style, const TextRoom& room = {});

  Vec2 size;           // of the text itself; lines are aligned within the room's width, if it has one
  float typeSize = 0;  // in which it is set
  bool isCut = false;
  std::vector<Glyph> glyphs;
  std::vector<Colour> colours;

  // For text fields: where the caret stands before a byte, as the upper end of its line, and the byte that is nearest
  // to a point. Not for a text with markup.
  Vec2 caretAt(std::size_t byte) const;
  std::size_t byteAt(Vec2 point) const;

 private:
  struct Sign {
    Font::Sign drawn;
    char32_t code;
    std::size_t byte;
    const Font* font;
    int colour;
    float x;  // from the beginning of its line, in parts of the type size
  };
  struct Line {
    std::size_t first, end;  // signs; the blank or line feed behind it belongs to neither line
    float width;             // in parts of the type size, without blanks at its end
  };
  void read(std::string_view text, const TextStyle& style, bool markup);
  bool breakLines(float width, bool wraps);  // false when a line is too wide
  void balance(float width);                 // no centred line holds a single word if the others can be shorter
  void cut(Line& line, float width);
  void place(const TextStyle& style, const TextRoom& room);
  std::vector<Sign> signs_;
  std::vector<Line> lines_;
  std::vector<float> starts_;                       // of the lines
  std::vector<std::pair<std::size_t, Sign>> ends_;  // a line, and the dots behind it
  std::size_t length_ = 0;                          // of the text
  float lineHeight_ = 0, spacing_ = 0;              // the latter in parts of the type size
};
}  // namespace eng
