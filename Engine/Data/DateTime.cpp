/*
 * Turns instants into clock faces and back, and reads and writes them as ISO 8601 text. A DateTime
 * counts the ticks of the face it shows and keeps the offset beside them, which instant() takes
 * off again. utc, local and parse all build their result through shown, which holds the face
 * within years 1 to 9999. While parsing, the Scanner gathers errors in one flag, so several steps
 * can run before it is looked at.
 */
#include "Engine/Data/DateTime.h"
#include <fmt/format.h>
#include <algorithm>
#include <ctime>
#include "Engine/Base/Context.h"

namespace eng {
using namespace std::chrono;

static constexpr Instant firstInstant = sys_days(year{1} / 1 / 1);
static constexpr Instant lastInstant = Instant(sys_days(year{10000} / 1 / 1)) - Ticks(1);

Instant now() {
  const Context* context = Context::currentOrNone();
  return floor<Ticks>(context ? context->clock.wall : system_clock::now());
}
static minutes localOffset(Instant instant) {
  // floor goes down before 1970 too, where a cast would round towards zero.
  const std::time_t seconds = floor<std::chrono::seconds>(instant).time_since_epoch().count();
  std::tm parts{};
  localtime_r(&seconds, &parts);
  return minutes(parts.tm_gmtoff / 60);
}
static DateTime shown(Instant instant, DateTime::Zone zone, minutes offset) {
  // Near either end of the range the offset could push the face out of it. Where the clamp cuts,
  // instant() no longer gives back the same instant.
  return {(std::clamp(instant + offset, firstInstant, lastInstant) - firstInstant).count(), zone,
          static_cast<std::int16_t>(offset.count())};
}
DateTime DateTime::utc(Instant instant) { return shown(instant, Zone::Utc, minutes(0)); }
DateTime DateTime::local(Instant instant) { return shown(instant, Zone::Local, localOffset(instant)); }
std::optional<Instant> DateTime::instant() const {
  return zone == Zone::Unknown ? std::nullopt : std::optional(firstInstant + Ticks(ticks) - minutes(offset));
}

namespace {
struct Scanner {  // takes a text apart from its start
  std::string_view text;
  bool good = true;
  bool take(char wanted) {
    const bool found = text.starts_with(wanted);
    text.remove_prefix(found);
    return found;
  }
  void need(char wanted) { good &= take(wanted); }
  // Takes exactly `count` digits. After a failure it returns 0 and parsing runs on, so values
  // count only while `good` holds.
  int digits(std::size_t count, int most) {
    int value = 0;
    for (; count > 0; --count) {
      if (text.empty() || text[0] < '0' || text[0] > '9') {
        good = false;
        return 0;
      }
      value = value * 10 + text[0] - '0';
      text.remove_prefix(1);
    }
    good &= value <= most;
    return value;
  }
};
}  // namespace

std::optional<DateTime> DateTime::parse(std::string_view text) {
  Scanner s{text};
  const year y(s.digits(4, 9999));
  s.need('-');
  const month m(static_cast<unsigned>(s.digits(2, 12)));
  s.need('-');
  const year_month_day date = y / m / day(static_cast<unsigned>(s.digits(2, 31)));
  s.need('T');
  const hours hour(s.digits(2, 23));
  s.need(':');
  const minutes minute(s.digits(2, 59));
  const seconds second(s.take(':') ? s.digits(2, 59) : 0);
  // digits checks upper bounds only; month 0, day 0 and 30 February are caught by date.ok().
  if (!s.good || !date.ok() || y < year(1))
    return std::nullopt;
  Instant time = sys_days(date) + hour + minute + second;
  if (s.take('.')) {
    // A point needs a digit after it, and the first one sets `good` again. This hides no earlier
    // error, since those have returned above.
    s.good = false;
    // ".25" adds 2 * 1000000 + 5 * 100000 = 2500000 ticks. From the eighth digit on `unit` is 0,
    // so further digits are accepted but add nothing.
    for (std::int64_t unit = Ticks::period::den / 10; !s.text.empty() && s.text[0] >= '0' && s.text[0] <= '9';
         unit /= 10) {
      time += Ticks(unit * (s.text[0] - '0'));
      s.text.remove_prefix(1);
      s.good = true;
    }
  }
  Zone zone = Zone::Unknown;
  minutes offset(0);
  if (s.take('Z')) {
    zone = Zone::Utc;
  } else if (const bool ahead = s.take('+'); ahead || s.take('-')) {
    zone = Zone::Local;
    offset = hours(s.digits(2, 23));
    // Reads +02:30, +0230 and +02 alike, but not a colon without minutes.
    if (s.take(':') || !s.text.empty())
      offset += minutes(s.digits(2, 59));
    // A clock ahead of UTC shows a later hour than UTC does: 12:00+02:00 is 10:00 UTC.
    time -= ahead ? offset : -offset;
  }
  if (!s.good || !s.text.empty())
    return std::nullopt;
  // The offset read from the text is used up by now; local() sets the one that holds here at that
  // instant.
  return zone == Zone::Local ? local(time) : shown(time, zone, minutes(0));
}
std::string DateTime::text() const {
  const Parts p = parts();
  std::string text =
      fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", p.year, p.month, p.day, p.hour, p.minute, p.second);
  if (const auto fraction = ticks % Ticks::period::den) {
    // 2500000 ticks give ".2500000", then ".25". The fraction isn't 0, so a digit always stays
    // after the point.
    text += fmt::format(".{:07}", fraction);
    text.resize(text.find_last_not_of('0') + 1);
  }
  if (zone == Zone::Utc)
    text += 'Z';
  else if (zone == Zone::Local)
    text += fmt::format("{}{:02}:{:02}", offset < 0 ? '-' : '+', std::abs(offset) / 60, std::abs(offset) % 60);
  return text;
}
DateTime::Parts DateTime::parts() const {
  const Instant time = firstInstant + Ticks(ticks);
  const auto midnight = floor<days>(time);
  const year_month_day date(midnight);
  const hh_mm_ss clock(floor<seconds>(time - midnight));
  return {static_cast<int>(date.year()),
          static_cast<int>(static_cast<unsigned>(date.month())),
          static_cast<int>(static_cast<unsigned>(date.day())),
          static_cast<int>(clock.hours().count()),
          static_cast<int>(clock.minutes().count()),
          static_cast<int>(clock.seconds().count())};
}
}  // namespace eng
