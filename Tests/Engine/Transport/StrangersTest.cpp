/*
 * Fills a table of strangers from made-up addresses and checks whom a full table gives up and
 * which addresses share one limit. Arrivals are numbered from 1 by come, so a test can later let
 * one leave by its number.
 */
#include <gtest/gtest.h>
#include "Engine/Transport/Strangers.h"

namespace eng {
class StrangersTest : public testing::Test {
 protected:
  std::optional<Stranger> come(const std::string& host) {
    return all.enter({++last, numericEndpoint(host, 1).value()});
  }
  bool mustWait(const std::string& host) const { return all.full(numericEndpoint(host, 1).value()); }
  Strangers all;
  std::uint32_t last = 0;
};

TEST_F(StrangersTest, AFloodPushesOutItself) {
  const auto flood = [&](int times, std::uint32_t spares) {
    for (int i = 0; i < times; ++i)
      if (const std::string host = "10.0.0." + std::to_string(i % 63); !mustWait(host))
        if (const auto gone = come(host)) {
          ASSERT_NE(gone->connection, spares);
        }
  };
  flood(10'000, 0);
  EXPECT_EQ(all.size(), Strangers::kPlaces);
  EXPECT_TRUE(come("10.1.1.1"));
  flood(10'000, last);
  all.leave(last + 1);  // nobody
  EXPECT_EQ(all.size(), Strangers::kPlaces);
}
TEST_F(StrangersTest, AnIpv6NeighbourhoodCountsAsOneAddress) {
  for (int i = 0; i < Strangers::kMost; ++i)
    come("2001:db8:7:" + std::to_string(i) + "::1");
  EXPECT_TRUE(mustWait("2001:db8:7:ffff::1"));
  EXPECT_FALSE(mustWait("2001:db8:8::1") || mustWait("10.0.0.1"));
  all.leave(1);
  EXPECT_FALSE(mustWait("2001:db8:7:ffff::1"));
}
}  // namespace eng
