/*
 * Checks how DateTime reads and writes ISO texts, turns into instants and follows the engine's
 * clock. Local times depend on the zone of the process, so the tests that need one set it through
 * LocalZone for their own duration.
 */
#include <gtest/gtest.h>
#include <cstdlib>
#include "Engine/Base/Context.h"
#include "Engine/Data/DateTime.h"

using namespace eng;
using namespace std::chrono_literals;

namespace {
struct LocalZone {  // of this process, while it lives
  explicit LocalZone(const char* zone) {
    // The C library takes up a changed TZ only with tzset(), so both ends call it.
    setenv("TZ", zone, 1);
    tzset();
  }
  ~LocalZone() {
    unsetenv("TZ");
    tzset();
  }
};
}  // namespace

TEST(DateTime, ReadsAndWritesIsoTexts) {
  const LocalZone zone("UTC-3");  // three hours ahead
  // A text with Z stays in UTC and one without a zone stays without, but an offset is turned into
  // local time: 23:30 at +01:30 is 22:00 in UTC and 01:00 of the next day here. Fractions are cut
  // after seven digits and lose their last zeros.
  const std::pair<const char*, const char*> cases[] = {
      {"2024-05-01T12:00:00Z", "2024-05-01T12:00:00Z"},
      {"2024-05-01T12:00:00", "2024-05-01T12:00:00"},
      {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
      {"9999-12-31T23:59:59.9999999Z", "9999-12-31T23:59:59.9999999Z"},
      {"2024-02-29T23:59:59.1200000Z", "2024-02-29T23:59:59.12Z"},
      {"2024-05-01T12:00:00.123456789", "2024-05-01T12:00:00.1234567"},
      {"2024-05-01T23:30:00+01:30", "2024-05-02T01:00:00+03:00"},
      {"2024-05-01T12:00-0500", "2024-05-01T20:00:00+03:00"},
      {"2024-05-01T12:00+03", "2024-05-01T12:00:00+03:00"},
  };
  for (const auto& [text, result] : cases) {
    const auto date = DateTime::parse(text);
    ASSERT_TRUE(date) << text;
    EXPECT_EQ(date->text(), result);
    EXPECT_EQ(DateTime::parse(date->text())->text(), result);
  }
  for (const char* bad :
       {"", "2024-05-01", "2023-02-29T00:00:00", "0000-01-01T00:00:00", "2024-05-01T24:00:00", "2024-05-01 12:00:00",
        "2024-05-01T12:00:00.", "2024-05-01T12:00:00Zx", "2024-05-01T12:00:00+3", "2024-13-01T12:00:00"})
    EXPECT_FALSE(DateTime::parse(bad)) << bad;
}
TEST(DateTime, IntervalsIgnoreThatClocksAreChanged) {
  const LocalZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
  // Summer time ends here at 01:00 UTC. This instant is 2:30 in summer time, and an hour later it
  // is 2:30 again.
  const Instant before = *DateTime::parse("2024-10-27T00:30:00Z")->instant();
  const DateTime first = DateTime::local(before), second = DateTime::local(before + 1h);
  EXPECT_EQ(first, second);  // both clocks show 2:30
  // Though equal by their clocks, the two still know which 2:30 they mean.
  EXPECT_EQ(*second.instant() - *first.instant(), 1h);
  EXPECT_EQ(first.parts().hour, 2);
  EXPECT_FALSE(DateTime().instant());
}
TEST(DateTime, NowComesFromTheRunningEngine) {
  Context context;
  const Context::Scope scope(context);
  context.clock.wall = WallTime(90s);
  EXPECT_EQ(DateTime::utc(now()).text(), "1970-01-01T00:01:30Z");
}
