// The line to the other side, as acknowledgements tell it: how long a round trip takes, and whether datagrams queue up
// somewhere. All times are in milliseconds.
#pragma once
#include <cstdint>

namespace eng {
class KcpRoundTrips {
 public:
  // A round has at least `samples` measurements.
  KcpRoundTrips(std::uint32_t samples, std::uint32_t now)
      : wantedSamples_(samples), shortestAt_(now), roundAt_(now), crowdedUntil_(now), crowdedEnd_(now) {}

  // A round trip has been measured. True when with it a whole round has passed, which `queue` then describes.
  bool measured(std::uint32_t roundTrip, std::uint32_t now);

  bool known() const { return roundTrip_ > 0; }
  double roundTrip() const { return roundTrip_; }
  double deviation() const { return deviation_; }
  std::uint32_t resendTime() const;               // after which something unacknowledged counts as lost
  bool crowded(std::uint32_t now) const;          // repeating things would only make the queue longer
  std::uint32_t queue() const { return queue_; }  // how much longer than the shortest way the last round took

 private:
  void judge(std::uint32_t now);
  std::uint32_t wantedSamples_;
  double roundTrip_ = 0, deviation_ = 0;
  double unevenness_ = 0;                                                  // the deviation over some seconds
  std::uint32_t shortest_ = ~0u, shortestAt_;                              // in the last minute
  std::uint32_t roundAt_, roundShortest_ = ~0u, samples_ = 0, queue_ = 0;  // the present round
  std::uint32_t crowdedUntil_, crowdedEnd_, hold_ = 4000;
  bool wasCrowded_ = false, everCrowded_ = false;
};
}  // namespace eng
