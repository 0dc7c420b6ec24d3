#include "Engine/Transport/Kcp/KcpRoundTrips.h"
#include <algorithm>
#include <cmath>
#include <utility>
#include "Engine/Transport/Kcp/KcpSegment.h"

namespace eng {
namespace {
constexpr double kSlack = 35;  // two frames, since both sides look once a frame; with less, a perfect line resends
constexpr double kLeast = 50, kMost = 1000, kUnknown = 200;
constexpr std::uint32_t kCrowd = 60, kHold = 4000, kMostHold = 60'000;
}  // namespace

std::uint32_t KcpRoundTrips::resendTime() const {
  if (!known())
    return kUnknown;
  return static_cast<std::uint32_t>(std::clamp(roundTrip_ + std::max(kSlack, 4 * deviation_), kLeast, kMost));
}
bool KcpRoundTrips::crowded(std::uint32_t now) const { return kcpAfter(crowdedUntil_, now) > 0; }

bool KcpRoundTrips::measured(std::uint32_t time, std::uint32_t now) {
  if (!known()) {
    roundTrip_ = std::max(1u, time);
    deviation_ = time / 2.0;
  } else {
    deviation_ += (std::abs(time - roundTrip_) - deviation_) / 4;
    unevenness_ += (std::abs(time - roundTrip_) - unevenness_) / 32;
    roundTrip_ = std::max(1.0, roundTrip_ + (time - roundTrip_) / 8);
  }
  if (time <= shortest_ || kcpAfter(now, shortestAt_) > 60'000) {
    shortest_ = time;
    shortestAt_ = now;
  }
  roundShortest_ = std::min(roundShortest_, time);
  if (++samples_ < wantedSamples_ || kcpAfter(now, roundAt_) < static_cast<std::int32_t>(roundTrip_))
    return false;
  judge(now);
  queue_ = roundShortest_ - std::min(shortest_, roundShortest_);
  roundAt_ = now;
  roundShortest_ = ~0u;
  samples_ = 0;
  return true;
}

// Even the fastest datagram of a round was slow, by more than the line is uneven: no copies for a while. If it is as
// slow after that, the queue was not ours (another route, a neighbour's download), and that is the line's time from now
// on. Crowded again soon: twice as long.
void KcpRoundTrips::judge(std::uint32_t now) {
  if (crowded(now))
    return;
  if (roundShortest_ <= shortest_ + kCrowd + 2.5 * unevenness_) {
    if (std::exchange(wasCrowded_, false))
      crowdedEnd_ = now;
  } else if (std::exchange(wasCrowded_, !wasCrowded_)) {
    shortest_ = roundShortest_;
    shortestAt_ = crowdedEnd_ = now;
  } else {
    const bool again = std::exchange(everCrowded_, true) && kcpAfter(now, crowdedEnd_) < 10'000;
    hold_ = again ? std::min(kMostHold, hold_ * 2) : kHold;
    crowdedUntil_ = now + hold_;
  }
}
}  // namespace eng
