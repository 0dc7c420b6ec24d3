/*
 * Turns a text into placed glyphs that suit a room. read() makes a sign of each character,
 * breakLines() divides them into lines and sets their x, and place() computes the final positions,
 * with y going down from 0 into the negative. Until then widths are in units of the type size, so
 * the constructor can try smaller type by breaking lines again without reading again. balance()
 * and cut() refine the lines found. caretAt() and byteAt() use the same signs to translate between
 * bytes of the text and points.
 */
#include "Engine/Draw/TextLayout.h"
#include <algorithm>
#include <cmath>
#include "Engine/Draw/FontFile.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Draw/Utf8.h"

namespace eng {
// Without it, rounding errors could break a line or shrink the type where a text fits exactly.
static constexpr float kSlack = 0.001f;

TextLayout::TextLayout(std::string_view text, const TextStyle& style, const TextRoom& room) {
  spacing_ = style.spacing / style.size;
  read(text, style, room.markup);
  bool fits = false;
  // From 20.5 with a smallest of 18 it tries 20.5, 19.5, 18.5 and 18. A smallest of 0 or less
  // allows only the first try.
  for (typeSize = style.size;; typeSize = std::max(typeSize - 1, room.smallest)) {
    lineHeight_ = style.line * typeSize / style.size;
    fits = breakLines(room.width / typeSize, room.wraps);
    fits &= room.height <= 0 || lineHeight_ * static_cast<float>(lines_.size()) <= room.height + kSlack;
    if (fits || room.smallest <= 0 || typeSize <= room.smallest)
      break;
  }
  if (fits && room.wraps && room.width > 0 && room.align == Align::Middle && lines_.size() > 1)
    balance(room.width / typeSize);
  if (!fits && room.cuts) {
    // A room 50 high with lines of 20 keeps two, and even the lowest room keeps one. If lines were
    // dropped, the last one left gets dots though it may be narrow enough.
    const auto most = static_cast<std::size_t>(std::max(1.f, std::floor((room.height + kSlack) / lineHeight_)));
    const bool tooMany = room.height > 0 && lines_.size() > most;
    if (tooMany)
      lines_.resize(most);
    for (Line& line : lines_)
      if ((room.width > 0 && line.width * typeSize > room.width + kSlack) || (tooMany && &line == &lines_.back()))
        cut(line, room.width > 0 ? room.width / typeSize : INFINITY);
  }
  place(style, room);
}

void TextLayout::read(std::string_view text, const TextStyle& style, bool markup) {
  const auto parts = markup ? readMarkup(text) : std::vector{MarkedPart{text, {}}};
  signs_.reserve(text.size());
  length_ = text.size();
  for (const auto& part : parts) {
    if (part.colour)
      colours.push_back(*part.colour);
    const Font* font = part.bold && style.bold ? style.bold : style.font;
    for (std::size_t at = 0; at < part.text.size();) {
      // Counted from the start of the whole text, markup included, so that the caret uses the
      // caller's own bytes. This needs parts that are views into text, not copies.
      const std::size_t byte = static_cast<std::size_t>(part.text.data() - text.data()) + at;
      const char32_t code = readSign(part.text, at);
      // Control signs, soft hyphens and zero-width signs are not looked up in the font but stay in
      // the list: breakLines() needs the line break, and the caret needs their bytes.
      const bool unseen =
          code < 32 || code == 0xad || (code >= 0x200b && code <= 0x200f) || code == 0x2060 || code == 0xfeff;
      signs_.push_back({unseen ? Font::Sign() : font->sign(code), code, byte, font,
                        part.colour ? static_cast<int>(colours.size()) - 1 : -1, 0});
    }
  }
}

bool TextLayout::breakLines(float width, bool wraps) {
  lines_.clear();
  bool fits = true;
  std::size_t first = 0, word = 0;  // where the line and its last word begin
  // x is the pen, inked the right edge of the last sign that is no space, and beforeWord that edge
  // before the last word. Spaces at the end of a line thus add nothing to its width.
  float x = 0, inked = 0, beforeWord = 0;
  const auto endLine = [&](std::size_t end, std::size_t next, float wide) {
    lines_.push_back({first, end, wide});
    fits &= width <= 0 || wide <= width + kSlack;
    first = word = next;
    x = inked = beforeWord = 0;
  };
  for (std::size_t i = 0; i < signs_.size(); ++i) {
    Sign& sign = signs_[i];
    if (sign.code == '\n') {
      endLine(i, i + 1, inked);
      continue;
    }
    if (i > first)
      x += spacing_;
    // Glyph numbers of different font files have nothing to do with each other, so there is no
    // kerning between them.
    if (i > first && sign.drawn.file && sign.drawn.file == signs_[i - 1].drawn.file)
      x += sign.drawn.file->kerning(signs_[i - 1].drawn.glyph, sign.drawn.glyph);
    sign.x = x;
    x += sign.drawn.advance;
    if (sign.code == ' ') {
      word = i + 1;
      beforeWord = inked;
      continue;
    }
    // If the d of "ab cd" juts out, word is 3: the line ends at 2, without the space, and the next
    // begins at 3. A word that fills the line alone is broken before the sign that juts out. i >
    // first leaves at least one sign on the line; without it the loop would not get on.
    if (wraps && width > 0 && x > width + kSlack && i > first) {
      const bool wholeWord = word > first;
      endLine(wholeWord ? word - 1 : i, wholeWord ? word : i, wholeWord ? beforeWord : inked);
      // One less, because the loop adds 1; first is at least 1 here. The signs moved down need an
      // x that counts from their new line.
      i = first - 1;  // the rest is set anew
      continue;
    }
    inked = x;
  }
  // Adds a line even for an empty text or after a final line break, so lines_ is not empty
  // afterwards.
  endLine(signs_.size(), signs_.size(), inked);
  return fits;
}

void TextLayout::balance(float width) {
  const std::size_t count = lines_.size();
  const auto breaksAWord = [&](const Line& line) {
    return line.end < signs_.size() && signs_[line.end].code != ' ' && signs_[line.end].code != '\n';
  };
  float tooNarrow = 0;
  // Halves the span between a width that keeps the number of lines and one that does not: from 10
  // it tries 5, then 2.5 if that was enough or 7.5 if not, until a quarter of the type size is
  // left.
  while (width - tooNarrow > 0.25f) {
    const float tried = (width + tooNarrow) / 2;
    breakLines(tried, true);
    const bool keeps = lines_.size() == count && std::ranges::none_of(lines_, breaksAWord);
    (keeps ? width : tooNarrow) = tried;
  }
  // The last try may have failed and left its own lines and x behind; this sets those of the
  // narrowest width that worked.
  breakLines(width, true);
}

void TextLayout::cut(Line& line, float width) {
  // Takes signs away until the dots fit and do not follow a space. At the first sign it stops even
  // if they are too wide, which ends the loop.
  for (std::size_t end = line.end;; --end) {
    const bool isEmpty = end == line.first;
    const Sign& last = signs_[isEmpty ? end : end - 1];  // the dots look like this one
    const float x = isEmpty ? 0 : last.x + last.drawn.advance;
    const Font::Sign dots = last.font->sign(U'…');
    if (!isEmpty && (x + dots.advance > width || last.code == ' '))
      continue;
    const std::size_t byte = end < signs_.size() ? signs_[end].byte : 0;
    // signs_ stays whole for the caret, so the dots wait in ends_ with the number of their line.
    // The new width includes them, because place() aligns by it.
    ends_.push_back({static_cast<std::size_t>(&line - lines_.data()), {dots, U'…', byte, last.font, last.colour, x}});
    line = {line.first, end, x + dots.advance};
    isCut = true;
    return;
  }
}

void TextLayout::place(const TextStyle& style, const TextRoom& room) {
  const float ascent = std::round(style.font->ascent() * typeSize),
              descent = std::round(style.font->descent() * typeSize);
  // Half of the spare height goes above: a line of 24 with ascent 15 and descent 4 has its base at
  // floor(5 / 2) + 15 = 17.
  const float base = std::floor((lineHeight_ - ascent - descent) / 2) + ascent;
  for (const Line& line : lines_)
    size.x = std::max(size.x, line.width * typeSize);
  size.y = lineHeight_ * static_cast<float>(lines_.size());
  const float wide = room.width > 0 ? room.width : size.x;
  glyphs.reserve(signs_.size());
  for (std::size_t i = 0; i < lines_.size(); ++i) {
    const Line& line = lines_[i];
    // Negative for a line wider than the room that was not cut: in the middle it juts out equally
    // on both sides, at the end only to the left.
    const float free = wide - line.width * typeSize;
    const float start = room.align == Align::Start ? 0 : room.align == Align::End ? free : free / 2;
    starts_.push_back(start);
    const auto put = [&](const Sign& sign) {
      if (sign.drawn.file)
        glyphs.push_back({sign.drawn.file,
                          sign.drawn.glyph,
                          sign.colour,
                          {start + sign.x * typeSize, -base - lineHeight_ * static_cast<float>(i)}});
    };
    for (std::size_t k = line.first; k < line.end; ++k)
      put(signs_[k]);
    for (const auto& [at, sign] : ends_)
      if (at == i)
        put(sign);
  }
}

// ---- the caret
Vec2 TextLayout::caretAt(std::size_t byte) const {
  std::size_t i = 0;
  // An empty last line begins at the length of the text, so a caret behind a final line break
  // lands there.
  const auto beginOf = [&](const Line& line) { return line.first < signs_.size() ? signs_[line.first].byte : length_; };
  while (i + 1 < lines_.size() && beginOf(lines_[i + 1]) <= byte)
    ++i;
  if (lines_.empty())
    return {};
  const Line& line = lines_[i];
  float x = 0;
  for (std::size_t k = line.first; k < line.end && signs_[k].byte < byte; ++k)
    x = signs_[k].x + signs_[k].drawn.advance;
  return {starts_[i] + x * typeSize, -lineHeight_ * static_cast<float>(i)};
}
std::size_t TextLayout::byteAt(Vec2 point) const {
  if (lines_.empty() || signs_.empty())
    return 0;
  const auto last = static_cast<float>(lines_.size() - 1);
  // A point above or below the text counts for the first or last line.
  const auto i = static_cast<std::size_t>(std::clamp(std::floor(-point.y / lineHeight_), 0.f, last));
  const Line& line = lines_[i];
  const float x = (point.x - starts_[i]) / typeSize;
  std::size_t k = line.first;
  // The middle of a sign decides whether the point means the place before or behind it. Past a
  // line that ended at a space or line break, k is that sign, so the caret stays on this line.
  while (k < line.end && signs_[k].x + signs_[k].drawn.advance / 2 < x)
    ++k;
  return k < signs_.size() ? signs_[k].byte : length_;
}
}  // namespace eng
