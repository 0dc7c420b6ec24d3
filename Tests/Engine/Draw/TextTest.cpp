/*
 * Lays out strings with real fonts and checks the sizes, glyphs and caret places that come back.
 * Nearly all tests go through lay, which combines the fixture's style with the room a test gives.
 * Expected widths are mostly measured by laying out a part of the same text, while heights follow
 * from the line height of 32. Places are counted from the upper left with y falling, so the second
 * line lies at -32.
 */
#include "Engine/Application/Files.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Draw/TextLayout.h"
#include "Tests/Engine/Draw/DrawFixture.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

using namespace eng;

struct TextTest : DrawTest {
  TextLayout lay(std::string_view text, const TextRoom& room = {}) const { return {text, style, room}; }
  // Holds only while the lines keep the style's height of 32: a height of 64 gives 2.
  static int linesOf(const TextLayout& text) { return static_cast<int>(text.size.y / 32); }
  // Declared before style, whose initializer takes its address.
  const Font& font = the<Fonts>().named("regular");
  const TextStyle style{.font = &font, .size = 24, .line = 32, .bold = &the<Fonts>().named("bold")};
};

// The ranges include both ends, and a sign whose glyph is 0 counts as missing.
TEST_F(TextTest, AllLatinAndCyrillicLettersHaveTheirSign) {
  for (const char* name : {"regular", "bold"})
    for (const auto [first, last] :
         {std::pair{0x21, 0x7e}, {0xa1, 0x24f}, {0x400, 0x52f}, {0x1e00, 0x1eff}, {0x2010, 0x2026}, {0x20ac, 0x20bd}})
      for (int code = first; code <= last; ++code)
        if (code != 0xad && code != 0x20b8)
          EXPECT_TRUE(the<Fonts>().named(name).sign(static_cast<char32_t>(code)).glyph)
              << name << " " << std::hex << code;
  const Font& bold = the<Fonts>().named("bold");
  EXPECT_NE(bold.sign(U'№').file, bold.sign(U'N').file);  // its own is broken
  // One font name can draw on several files, so a glyph number means something only together with
  // its file.
  EXPECT_NE(font.sign(U'į').file, font.sign(U'i').file);
  EXPECT_THROW(the<Fonts>().named("italic"), std::runtime_error);
}

TEST_F(TextTest, ADamagedFontIsNamed) {
  const TemplateFolder files;
  const std::string whole = *readFile(besideProgram("Fonts/Play-Bold.ttf"));
  files.write("fonts.txt", "regular a.ttf");
  std::string changed = whole;
  // One flipped bit in the middle leaves the length and the beginning as they were, so neither can
  // give the damage away.
  changed[changed.size() / 2] ^= 1;
  for (const std::string& content : {std::string(), whole.substr(0, whole.size() / 2), changed}) {
    files.write("a.ttf", content);
    EXPECT_THROW(Fonts(files.folder), std::runtime_error);
  }
  // The same list loads once the file is whole, so the errors above came from its content and not
  // from fonts.txt.
  files.write("a.ttf", whole);
  EXPECT_TRUE(Fonts(files.folder).named("regular").sign('a').glyph);
}

TEST_F(TextTest, LettersMoveTogetherWhereTheirFontSaysSo) {
  // The width of both texts apart minus their width together. At size 24 a gain of 2.4 gives 2.4 *
  // 1000 / 24 = 100; rounding absorbs the float error.
  const auto gained = [&](const std::string& first, const std::string& second) {  // in thousandths of the type size
    return std::lround((lay(first).size.x + lay(second).size.x - lay(first + second).size.x) * 1000 / style.size);
  };
  EXPECT_EQ(gained("T", "a"), 100);
  EXPECT_EQ(gained("Г", "р"), 100);  // in another list of the font
  EXPECT_EQ(gained("1", "1"), 0);    // figures stand in columns
}

TEST_F(TextTest, BreaksBetweenWordsAndInsideLongOnes) {
  const float wide = lay("one two").size.x;
  // One unit more than "one two" needs, so the third word must wrap. The blank at the break does
  // not count towards the width.
  const TextLayout two = lay("one two three", {.width = wide + 1, .wraps = true});
  EXPECT_EQ(linesOf(two), 2);
  EXPECT_FLOAT_EQ(two.size.x, wide);
  EXPECT_EQ(linesOf(lay("one two three")), 1);
  // An empty line counts, and so does the one after a final line break: one, nothing, two,
  // nothing.
  EXPECT_EQ(linesOf(lay("one\n\ntwo\n")), 4);
  const TextLayout broken = lay("0123456789012345678901234567890123456789", {.width = 100, .wraps = true});
  EXPECT_GT(linesOf(broken), 4);
  EXPECT_LE(broken.size.x, 100);
  // Breaking inside a word neither drops a digit nor adds a hyphen.
  EXPECT_EQ(broken.glyphs.size(), 40u);
  // A line takes at least one glyph even when the room is narrower than that, otherwise wrapping
  // could not get ahead.
  EXPECT_EQ(linesOf(lay("WW", {.width = 1, .wraps = true})), 2);
}

TEST_F(TextTest, CentredLinesAreAboutAsLongAsEachOther) {
  const auto widthOf = [&](const char* text, float width) {
    return lay(text, {.width = width, .align = Align::Middle, .wraps = true}).size;
  };
  const float wide = lay("one two three").size.x;
  // Filling each line as far as it goes would give "one two three" and "four"; the break after
  // "two" makes the longer line shorter.
  const Vec2 even = widthOf("one two three four", wide + 1);
  EXPECT_FLOAT_EQ(even.x, std::max(lay("one two").size.x, lay("three four").size.x));
  EXPECT_EQ(even.y, 64);
  // Here "a" would still fit on the first line, but moves down to join "b".
  EXPECT_FLOAT_EQ(widthOf("extraordinarily a b", lay("extraordinarily a").size.x + 1).x, lay("extraordinarily").size.x);
  // A line break in the text stays where it is, and no word moves across it to even out the lines.
  EXPECT_FLOAT_EQ(widthOf("one two three\nfour", wide + 1).x, wide);
}

TEST_F(TextTest, WhatIsTooLongGetsSmallerThenEndsInDots) {
  const std::string text = "A rather long label";
  const float wide = lay(text).size.x;
  EXPECT_FALSE(lay(text, {.width = wide}).isCut);
  // 24 * 0.8 is 19.2, and the largest whole size that fits is 19, still above the smallest of 18.
  const TextLayout smaller = lay(text, {.width = wide * 0.8f, .smallest = 18});
  EXPECT_EQ(smaller.typeSize, 19);
  EXPECT_FALSE(smaller.isCut);
  // Even at size 18 the label is wider than 100, so it is cut there. The dots are part of the
  // measured width.
  const TextLayout cut = lay(text, {.width = 100, .smallest = 18});
  EXPECT_TRUE(cut.isCut);
  EXPECT_EQ(cut.typeSize, 18);
  EXPECT_LE(cut.size.x, 100);
  EXPECT_EQ(cut.glyphs.back().id, font.sign(U'…').glyph);
  // A height of 64 has room for two lines of 32, and the words need more.
  const TextLayout lines = lay("one two three four five", {.width = 80, .height = 64, .wraps = true});
  EXPECT_EQ(linesOf(lines), 2);
  EXPECT_TRUE(lines.isCut);
  EXPECT_FALSE(lay(text, {.width = 100, .cuts = false}).isCut);
}

TEST_F(TextTest, LinesAreAlignedWithinTheirRoom) {
  const float wide = lay("word").size.x;
  EXPECT_FLOAT_EQ(lay("word", {.width = 300, .align = Align::End}).glyphs[0].at.x, 300 - wide);
  EXPECT_FLOAT_EQ(lay("word", {.width = 300, .align = Align::Middle}).glyphs[0].at.x, (300 - wide) / 2);
  // Without a width the longest line serves as the room, so the short one moves by the difference.
  EXPECT_FLOAT_EQ(lay("word\nlonger word", {.align = Align::End}).glyphs[0].at.x, lay("longer word").size.x - wide);
}

TEST_F(TextTest, OnlyColoursAreMarkupAndStrangersHaveNone) {
  // One character for each glyph: a dot without a colour, otherwise a letter for the colour's
  // index. Tags that are understood leave no glyphs and so no characters.
  const auto coloursOf = [&](const std::string& text) {
    const TextLayout laid = lay(text, {.markup = true});
    std::string result;
    for (const auto& glyph : laid.glyphs)
      result += glyph.colour < 0 ? '.' : static_cast<char>('a' + glyph.colour);
    return result;
  };
  EXPECT_EQ(coloursOf("1<color=red>23</color>4"), ".aa.");
  // The digit after the inner closing tag gets an index of its own instead of sharing that of the
  // first, though the outer tag is still open.
  EXPECT_EQ(coloursOf("<color=red>1<color=#00ff00>2</color>3"), "abc");
  // What is not a complete, known colour tag stays visible as text, with a glyph for each of its
  // characters.
  EXPECT_EQ(coloursOf("<b></color>"), "...........");
  EXPECT_EQ(coloursOf("<color=plaid>"), ".............");
  EXPECT_EQ(coloursOf("<color=red"), "..........");
  const std::string stranger = "<color=red>x</color><";
  EXPECT_EQ(coloursOf(escapeMarkup(stranger)), std::string(stranger.size(), '.'));
  EXPECT_EQ(lay(escapeMarkup(stranger)).size, lay(stranger).size);
  EXPECT_EQ(lay(stranger).glyphs.size(), stranger.size());  // nobody asked for markup
}

TEST_F(TextTest, NamesAreBoldAndBreakAndEndAsSuch) {
  const std::string name = "<color=yellow>Rusty Kettle</color>";
  const float plain = lay("Rusty Kettle").size.x, bold = lay(name, {.markup = true}).size.x;
  EXPECT_FLOAT_EQ(bold, TextLayout("Rusty Kettle", {.font = style.bold}).size.x);
  EXPECT_GT(bold, plain + 1);
  // The room fits the name in regular letters but not in bold ones, so wrapping must measure with
  // the bold font.
  EXPECT_EQ(linesOf(lay(name, {.width = plain, .wraps = true, .markup = true})), 2);
  const TextLayout cut = lay("by " + name, {.width = plain, .markup = true});
  // The cut falls inside the name, so the dots are bold too.
  EXPECT_EQ(cut.glyphs.back().file, style.bold->sign(U'…').file);
  EXPECT_LE(cut.size.x, plain);
}

TEST_F(TextTest, TheCaretFindsItsPlace) {
  // Offsets count bytes, and each Cyrillic letter has two: the blank is at 6, "a" at 7, the line
  // break at 8 and "b" at 9.
  const std::string text = "Дом a\nb";
  const TextLayout laid = lay(text);
  EXPECT_EQ(laid.caretAt(0), (Vec2{0, 0}));
  EXPECT_FLOAT_EQ(laid.caretAt(6).x, lay("Дом").size.x);
  EXPECT_GT(laid.caretAt(7).x, laid.caretAt(6).x);  // behind the blank
  EXPECT_EQ(laid.caretAt(9), (Vec2{0, -32}));
  // Five units below the caret's place is a point inside its line, which must lead back to the
  // same byte.
  for (const std::size_t byte : {0u, 2u, 4u, 6u, 7u, 9u, 10u})
    EXPECT_EQ(laid.byteAt(laid.caretAt(byte) - Vec2{0, 5}), byte);
  EXPECT_EQ(laid.byteAt({1000, -1000}), text.size());
  EXPECT_EQ(lay("a\n").caretAt(2), (Vec2{0, -32}));  // on the empty last line
  EXPECT_EQ(lay("").byteAt({5, 5}), 0u);
}

TEST_F(TextTest, BrokenTextsAreHarmless) {
  // Each of these is invalid UTF-8: it stops early, begins in the middle or has a forbidden form.
  // With a width of 1, wrapping has to deal with a break at each glyph.
  for (const char* bad : {"\xff", "a\xd0", "\xe2\x82", "\xf0\x9f\x98", "\x80\x80", "\xf8\x88\x80\x80\x80", "\xc0\xaf"})
    EXPECT_GT(lay(bad, {.width = 1, .wraps = true, .markup = true}).glyphs.size(), 0u);
  EXPECT_EQ(lay("\xf0\x93\x80\x80").size.x, 0);  // no font has it
}
