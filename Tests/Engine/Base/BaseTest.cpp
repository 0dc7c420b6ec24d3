/*
 * Checks the small tools the engine rests on: text hashing and UTF-8, Guid, Random and the
 * services of a Context. The tests share nothing.
 */
#include <gtest/gtest.h>
#include "Engine/Base/Context.h"
#include "Engine/Base/Guid.h"
#include "Engine/Base/Text.h"

using namespace eng;

TEST(Text, HashesUtf16Units) {
  EXPECT_EQ(textHash(""), 23u);
  // The hash starts at 23 and takes each unit as hash * 31 + unit: 810 after "a", 25208 after "b",
  // 781547 after "c".
  EXPECT_EQ(textHash("abc"), 781547u);
  // A character beyond 16 bits counts as its two surrogates.
  EXPECT_EQ(textHash("\U0001F600"), (23u * 31 + 0xD83D) * 31 + 0xDE00);
}
TEST(Text, KnowsWhatIsUtf8) {
  for (const char* good : {"", "Жук", "€", "\U0010FFFF"})
    EXPECT_TRUE(isUtf8(good)) << good;
  // In turn: an overlong zero, a sequence cut short, a surrogate, a value above U+10FFFF and a
  // byte that UTF-8 never uses.
  for (const char* bad : {"\xC0\x80", "\xE2\x82", "\xED\xA0\x80", "\xF4\x90\x80\x80", "a\xFF"})
    EXPECT_FALSE(isUtf8(bad));
}
TEST(Text, FitsIntoOneLine) {
  EXPECT_EQ(oneLine("Жук\n\tof\x7F", 99), "Жук  of ");
  EXPECT_EQ(oneLine("Жук", 4), "Жу");
  // The limit counts bytes. Each of these letters takes two, so the fifth byte would split the
  // third letter and is left unused.
  EXPECT_EQ(oneLine("Жук", 5), "Жу");
  EXPECT_EQ(oneLine("\x80\x80\x80", 1), "");
}
TEST(Guid, ReadsItsOwnText) {
  Random random(7);
  const Guid g = Guid::fresh(random);
  EXPECT_EQ(Guid::parse(g.text()), g);
  // The first group is stored with its last byte in front, so 00010203 begins with 3.
  EXPECT_EQ(Guid::parse("00010203-0405-0607-0809-0a0b0c0d0e0f")->bytes[0], 3);
  for (const char* bad : {"", "00010203-0405-0607-0809-0a0b0c0d0e0", "00010203x0405-0607-0809-0a0b0c0d0e0f",
                          "g0010203-0405-0607-0809-0a0b0c0d0e0f"})
    EXPECT_FALSE(Guid::parse(bad)) << bad;
}
TEST(Random, StaysInItsBoundsAndRepeatsWithItsSeed) {
  Random a(5), b(5);
  bool lowest = false, highest = false;
  for (int i = 0; i < 1000; ++i) {
    // The upper bound is left out: the results are -2 to 2, and equal bounds simply give that
    // bound.
    const int n = a.between(-2, 3);
    EXPECT_EQ(n, b.between(-2, 3));
    EXPECT_TRUE(n >= -2 && n < 3);
    lowest |= n == -2;
    highest |= n == 2;
  }
  EXPECT_TRUE(lowest && highest);
  EXPECT_EQ(a.between(4, 4), 4);
}
TEST(Context, ServicesBelongToOneContextAndEndInReverseOrder) {
  struct Named {
    std::vector<int>* ended;
    int id;
    Named(std::vector<int>& ended, int id) : ended(&ended), id(id) {}
    ~Named() { ended->push_back(id); }
  };
  // A type of its own, since services are found by type: the<Named>() must still give the first.
  struct Other : Named {
    using Named::Named;
  };
  std::vector<int> ended;
  {
    Context one, two;
    one.provide(std::make_unique<Named>(ended, 1));
    one.provide(std::make_unique<Other>(ended, 2));
    Context::Scope scope(one);
    EXPECT_EQ(the<Named>().id, 1);
    EXPECT_FALSE(two.serviceOrNone<Named>());
    EXPECT_THROW(two.service<Named>(), std::logic_error);
  }
  EXPECT_EQ(ended, (std::vector{2, 1}));
  EXPECT_THROW(Context::current(), std::logic_error);
}
