#include <gtest/gtest.h>
#include <algorithm>
#include "Engine/Draw/Markup.h"
#include "Engine/Draw/TextLayout.h"
#include "Engine/Scene/Engine.h"

using namespace eng;

struct TextTest : testing::Test {
  // What stands on each line, read back from the carets of its bytes.
  std::string linesOf(const std::string& text, const TextRoom& room) const {
    const TextLayout layout(text, style, room);
    std::string lines;
    float y = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
      if (const float now = layout.caretAt(i).y; now != y)
        lines += '|', y = now;
      lines += text[i];
    }
    return lines;
  }
  Engine engine;
  Context::Scope scope{engine};
  TextStyle style{&the<Fonts>().named("regular"), 24, 32};
};

TEST_F(TextTest, TheSizeIsThatOfTheSigns) {
  const TextLayout one("Tank", style), two("Tank\nTank", style), twice("Tank", {style.font, 48, 64});
  EXPECT_GT(one.size.x, 30);
  EXPECT_EQ(one.size.y, 32);
  EXPECT_EQ(two.size, (Vec2{one.size.x, 64}));
  EXPECT_FLOAT_EQ(twice.size.x, 2 * one.size.x);
  EXPECT_EQ(TextLayout("", style).size, (Vec2{0, 32}));
  EXPECT_EQ(TextLayout("Tank ", style).size, one.size);
}

TEST_F(TextTest, AllLatinAndCyrillicLettersAreThere) {
  for (const char* name : {"regular", "bold"}) {
    const Font& font = the<Fonts>().named(name);
    for (const auto& [first, last] : {std::pair(U'A', U'Z'), {U'a', U'z'}, {0xc0, 0x24f}, {0x400, 0x52f}})
      for (char32_t code = first; code <= last; ++code)
        EXPECT_TRUE(font.sign(code).file) << name << " lacks " << static_cast<unsigned>(code);
    EXPECT_FALSE(font.sign(0x10ffff).file);
  }
  EXPECT_NE(style.font->sign(U'→').file, style.font->sign(U'A').file);  // another font stands in
  EXPECT_EQ(TextLayout("a\U0010ffff", style).glyphs.size(), 1u);
  EXPECT_EQ(TextLayout("\xd0", style).glyphs.size(), 1u);  // half a letter
}

TEST_F(TextTest, WrapsBetweenWordsAndInsideLongOnes) {
  const float wide = TextLayout("one two", style).size.x;
  const TextRoom room{.width = wide + 1, .wraps = true};
  EXPECT_EQ(linesOf("one two six", room), "one two |six");
  EXPECT_EQ(linesOf("one two   six", room), "one two   |six");
  EXPECT_EQ(linesOf("one\ntwo six", room), "one\n|two six");
  EXPECT_EQ(linesOf("one twoo", room), "one |twoo");
  const TextLayout cut("oooooooooooooooooooooo", style, room);
  EXPECT_LE(cut.size.x, wide + 1);
  EXPECT_GT(cut.size.y, 64);
  EXPECT_EQ(cut.glyphs.size(), 22u);
  EXPECT_EQ(TextLayout("word", style, {.width = 1, .wraps = true}).size.y, 4 * 32);
}

TEST_F(TextTest, TooLongTextsAreSetSmallerThenCut) {
  const float wide = TextLayout("Hornbeam", style).size.x;
  const TextLayout smaller("Hornbeam", style, {.width = wide * 0.9f, .smallest = 18});
  EXPECT_FALSE(smaller.isCut);
  EXPECT_LT(smaller.typeSize, 24);
  EXPECT_LE(smaller.size.x, wide * 0.9f + 0.01f);
  const TextLayout cut("Hornbeam", style, {.width = wide / 2, .smallest = 18});
  EXPECT_TRUE(cut.isCut);
  EXPECT_EQ(cut.typeSize, 18);
  EXPECT_LE(cut.size.x, wide / 2);
  EXPECT_EQ(cut.glyphs.back().id, style.font->sign(U'…').glyph);
  const TextLayout two("one two six ten", style, {.width = wide, .height = 64, .wraps = true});
  EXPECT_LE(two.size.y, 64);
  EXPECT_FALSE(TextLayout("Hornbeam", style, {.width = wide / 2, .cuts = false}).isCut);
}

TEST_F(TextTest, LinesAreAligned) {
  const float wide = TextLayout("ab", style).size.x;
  const auto start = [&](Align align) { return TextLayout("ab", style, {.width = 200, .align = align}).caretAt(0).x; };
  EXPECT_FLOAT_EQ(start(Align::Start), 0);
  EXPECT_FLOAT_EQ(start(Align::Middle), (200 - wide) / 2);
  EXPECT_FLOAT_EQ(start(Align::End), 200 - wide);
}

TEST_F(TextTest, ThePointOfACaretLeadsBackToIt) {
  const std::string text = "Ёлка one\ntwo\n";
  const TextLayout layout(text, style);
  for (const std::size_t byte : {0, 2, 4, 6, 8, 9, 11, 12, 13, 16, 17})
    EXPECT_EQ(layout.byteAt(layout.caretAt(byte) + Vec2{0, -5}), byte);
  EXPECT_EQ(layout.caretAt(text.size()), (Vec2{0, -64}));  // on the empty last line
  EXPECT_EQ(layout.byteAt({1000, -5}), text.find('\n'));
  EXPECT_EQ(layout.byteAt({-10, 1000}), 0u);
}

TEST_F(TextTest, ColoursAreReadOnlyWhereTheyAreMeant) {
  const std::string green = "<color=green>", end = "</color>";
  constexpr std::size_t none = 0;
  struct Case {
    std::string text, seen;
    std::size_t coloured;  // signs
  };
  for (const auto& [text, seen, coloured] :
       {Case{"a" + green + "bc" + end + "d", "abcd", 2}, Case{green + "a<color=#ff0000>b" + end + "c", "abc", 3},
        Case{green + "open", "open", 4}, Case{end + "a", end + "a", none},
        Case{"<color=plaid>a", "<color=plaid>a", none}, Case{"<color=#ff00>a", "<color=#ff00>a", none},
        Case{"<color=>", "<color=>", none}, Case{"1 < 2 <b>", "1 < 2 <b>", none},
        Case{"<color=green", "<color=green", none}}) {
    std::string read;
    std::size_t signs = 0;
    const std::unique_ptr<char[]> bytes(new char[text.size()]);  // without an end sign behind it
    std::ranges::copy(text, bytes.get());
    for (const auto& part : readMarkup({bytes.get(), text.size()})) {
      read += part.text;
      signs += part.colour ? part.text.size() : 0;
    }
    EXPECT_EQ(read, seen);
    EXPECT_EQ(signs, coloured) << text;
    const TextLayout escaped(escapeMarkup(text), style, {.markup = true}), plain(text, style);
    EXPECT_TRUE(escaped.colours.empty()) << text;
    EXPECT_FLOAT_EQ(escaped.size.x, plain.size.x) << text;
  }
}
