/*
 * Checks a buffer of fixed capacity that drops its oldest elements, and a binary search in it
 * whose indexes count from the oldest element left.
 */
#include <gtest/gtest.h>
#include <cmath>
#include "Common/CyclicBuffer.h"

using Quarnel::Common::CyclicBuffer;

TEST(CyclicBuffer, KeepsTheLatestElements) {
  CyclicBuffer<int> buffer(4);
  EXPECT_EQ(buffer.BinarySearch(1), -1);
  for (int i = 1; i <= 7; ++i)
    buffer.Add(i);
  EXPECT_EQ(buffer.ToArray(), (std::vector{4, 5, 6, 7}));
  buffer.Clear();
  buffer.Add(9);
  EXPECT_EQ(buffer.ToArray(), std::vector{9});
}
TEST(CyclicBuffer, FindsAKeyOrWhereItWouldStand) {
  struct Snapshot {
    double time;
  };
  CyclicBuffer<Snapshot> buffer(30);
  for (int i = 1; i <= 40; ++i)
    buffer.Add({i * 0.5});  // from 5.5 to 20
  EXPECT_EQ(buffer.BinarySearch(8.0, &Snapshot::time), 5);
  // A missing key gives the complement of the index where it would be inserted: 8.0 stands at 5
  // and 8.5 at 6, so 8.2 gives ~6.
  EXPECT_EQ(buffer.BinarySearch(8.2, &Snapshot::time), ~6);
  EXPECT_EQ(buffer.BinarySearch(0.1, &Snapshot::time), ~0);
  EXPECT_EQ(buffer.BinarySearch(99.0, &Snapshot::time), ~30);
  const auto inTenths = [](double a, double b) { return std::llround(a * 10) <=> std::llround(b * 10); };
  EXPECT_EQ(buffer.BinarySearch(8.01, &Snapshot::time, inTenths), 5);
}
