// Dates as the backend writes them, and instants to reckon with.
#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace eng {
// A point of time, the same everywhere on earth. Intervals are differences of these, never of clock faces, which jump
// twice a year.
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using Instant = std::chrono::sys_time<Ticks>;
Instant now();  // of the running engine's clock; of the system's outside of every engine

// A date and time from year 1 to 9999, with its zone. Without a value it is the start of year 1.
struct DateTime {
  enum class Zone : std::uint8_t { Unknown, Utc, Local };
  std::int64_t ticks = 0;  // since the start of year 1
  Zone zone = Zone::Unknown;
  std::int16_t offset = 0;  // minutes that local time was ahead of UTC then

  static DateTime utc(Instant instant);
  static DateTime local(Instant instant);
  std::optional<Instant> instant() const;  // nothing when the zone is unknown

  // ISO 8601, as in "2024-05-01T12:00:00.25Z". A text with an offset becomes the local time of that instant.
  static std::optional<DateTime> parse(std::string_view text);
  std::string text() const;

  struct Parts {
    int year, month, day, hour, minute, second;
  };
  Parts parts() const;

  // Compares what is shown, whatever the zone.
  friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }
  friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }
};
}  // namespace eng
