/*
 * Checks Decimal, a number that keeps its decimal digits: reading, arithmetic, comparison, the way
 * from floats, and rounding for display. Results are mostly compared as texts, because equality
 * ignores the zeros at the end that the texts must show.
 */
#include <gtest/gtest.h>
#include "Engine/Data/Decimal.h"

using namespace eng;

static std::string readBack(std::string_view text) {
  const auto value = Decimal::parse(text);
  return value ? value->text() : "none";
}
static Decimal d(std::string_view text) { return Decimal::parse(text).value(); }

TEST(Decimal, ReadsAndKeepsItsDigits) {
  // The greatest value is 2^96 - 1, the 29 digits ending in 335; whatever is greater can't be
  // read. There are at most 28 places, and what lies beyond is rounded, a half to the even digit:
  // ...67885 becomes ...6788, but any digit above zero further on makes it ...6789.
  const std::pair<const char*, const char*> cases[] = {
      {"1.50", "1.50"},
      {"-0.050", "-0.050"},
      {"-0", "0"},
      {"+7.", "7"},
      {".5", "0.5"},
      {"1.5e3", "1500"},
      {"25E-3", "0.025"},
      {"1e-2000", "0.0000000000000000000000000000"},
      {"0e900", "0"},
      {"79228162514264337593543950335", "79228162514264337593543950335"},
      {"79228162514264337593543950336", "none"},
      {"1e29", "none"},
      {"0.12345678901234567890123456785", "0.1234567890123456789012345678"},  // half, to even
      {"0.12345678901234567890123456775", "0.1234567890123456789012345678"},
      {"0.123456789012345678901234567850000000000000000000000000000000000000000000000000000000000000000001",
       "0.1234567890123456789012345679"},
      {"99999999999999999999999999999.5", "none"},
  };
  for (const auto& [text, result] : cases)
    EXPECT_EQ(readBack(text), result) << text;
  for (const char* bad : {"", "-", ".", "1.2.3", "1,5", " 1", "1e", "1e+-1", "--1", "0x1", "nan"})
    EXPECT_EQ(readBack(bad), "none") << bad;
}
TEST(Decimal, ReckonsExactly) {
  EXPECT_EQ((d("0.1") + d("0.2")).text(), "0.3");
  // A sum keeps the greater number of places, while a product adds them up: one and two give the
  // three of 0.450. A quotient has no needless zeros.
  EXPECT_EQ((d("1.00") - 3).text(), "-2.00");
  EXPECT_EQ((d("-1.5") * d("-0.30")).text(), "0.450");
  EXPECT_EQ((Decimal(100) / 20).text(), "5");
  EXPECT_EQ((Decimal(1) / 8).text(), "0.125");
  EXPECT_EQ((Decimal(-2) / 3).text(), "-0.6666666666666666666666666667");
  EXPECT_EQ((d("6.0") / d("0.050")).text(), "120");
  // The exact result ends in 334.9 and would need 30 digits, so it is rounded back to where it
  // began.
  EXPECT_EQ((d("79228162514264337593543950335") - d("0.1")).text(), "79228162514264337593543950335");
  EXPECT_EQ((d("7922816251426433759354395033.5") * d("0.1")).text(), "792281625142643375935439503.35");
  EXPECT_EQ((Decimal(INT64_MIN) + 0).text(), "-9223372036854775808");
  EXPECT_THROW(d("79228162514264337593543950335") + 1, std::overflow_error);
  EXPECT_THROW(d("1e20") * d("1e20"), std::overflow_error);
  EXPECT_THROW(Decimal(1) / d("0.00"), std::domain_error);
  const Decimal a = d("-123456.789"), b = d("0.00321");
  // The quotient is rounded, but multiplying by the small b shrinks the error until rounding the
  // product removes it.
  EXPECT_EQ(a / b * b, a);
}
TEST(Decimal, ComparesByValue) {
  EXPECT_EQ(d("1.5"), d("1.500"));
  // Equal values need equal hashes, however many places they were written with.
  EXPECT_EQ(d("1.5").hash(), d("1.500").hash());
  EXPECT_EQ(d("-0.0"), Decimal());
  EXPECT_LT(d("-2"), d("-1.99"));
  EXPECT_LT(d("9.99"), Decimal(10));
  EXPECT_GT(d("0.1"), d("-5"));
}
TEST(Decimal, ComesFromFloatsThroughSevenDigits) {
  // The float nearest to 0.05 is slightly off, and seven digits hide that.
  EXPECT_EQ((1 - Decimal::ofFloat(0.05f)).text(), "0.95");
  EXPECT_EQ(Decimal::ofFloat(10.f / 3).text(), "3.333333");
  EXPECT_EQ(Decimal::ofFloat(1e8f).text(), "100000000");
  EXPECT_EQ(Decimal::ofFloat(0).text(), "0");
  EXPECT_THROW(Decimal::ofFloat(1e30f), std::overflow_error);
  EXPECT_THROW(Decimal::ofFloat(0.f / 0.f), std::overflow_error);
}
TEST(Decimal, IsRoundedAndShown) {
  // Here a half goes to the even digit, so one of these goes down and the next one up. Places are
  // only taken away: 1.5 stays 1.5.
  EXPECT_EQ(d("1.0000005").rounded(6).text(), "1.000000");
  EXPECT_EQ(d("1.0000015").rounded(6).text(), "1.000002");
  EXPECT_EQ(d("99.96").rounded(1).text(), "100.0");
  EXPECT_EQ(d("1.5").rounded(3).text(), "1.5");
  EXPECT_EQ(d("100.00").shortest().text(), "100");
  const std::tuple<const char*, int, const char*> cases[] = {
      {"1234567.5", 2, "1 234 567.50"}, {"-1234.5", 6, "-1 234.500000"}, {"2.5", 0, "3"},  {"999", 0, "999"},
      {"-123456", 0, "-123 456"},       {"-0.001", 2, "0.00"},           {"0.1", 1, "0.1"}};
  // For display a half goes up, so 2.5 is shown as 3. Missing places are filled with zeros, and a
  // value that rounds to zero loses its minus.
  for (const auto& [text, places, result] : cases)
    EXPECT_EQ(d(text).grouped(places), result) << text;
  EXPECT_EQ(d("-12.25").toDouble(), -12.25);
}
