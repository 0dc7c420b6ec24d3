#include "Engine/Tasks/Waits.h"
#include <algorithm>
#include "Engine/Tasks/Workers.h"

namespace eng {
Task<> nextFrame() { return Waits::add(the<Waits>().frame_); }
Task<> networkRead() { return Waits::add(the<Waits>().early_); }
Task<> endOfFrame() { return Waits::add(the<Waits>().end_); }
Task<> delay(double seconds) {
  auto& waits = the<Waits>();
  return waits.add(waits.game_, Context::current().clock.time, seconds);
}
Task<> realDelay(double seconds) {
  auto& waits = the<Waits>();
  return waits.add(waits.real_, Context::current().clock.realTime, seconds);
}

Waits::~Waits() {
  for (auto* turn : {&early_, &frame_, &end_})
    while (!turn->empty())
      std::exchange(*turn, {}).clear();
  for (auto* timers : {&game_, &real_})
    while (!timers->empty())
      std::exchange(*timers, {}).clear();
}
void Waits::runEarly() {
  the<Workers>().deliver();
  finish(early_);
}
void Waits::run() {
  const Clock& clock = Context::current().clock;
  finish(frame_, clock.frame);
  finish(game_, clock.time);
  finish(real_, clock.realTime);
}
void Waits::runEndOfFrame() { finish(end_); }

Task<> Waits::add(Turn& turn) {
  turn.push_back({Context::current().clock.frame, Completion<void>()});
  return turn.back().done.task();
}
Task<> Waits::add(Timers& timers, double now, double seconds) {
  const double at = now + seconds;
  if (!(at > now))  // also for less than the clock can tell apart
    return add(frame_);
  if (timers.size() >= 64 && timers.size() == timers.capacity()) {  // cancelled ones must not pile up
    std::erase_if(timers, [](const Timer& t) { return !t.done.task().running(); });
    std::ranges::make_heap(timers, Timer::later);
  }
  timers.push_back(Timer{at, ++count_, Completion<void>()});
  Task<> task = timers.back().done.task();
  std::ranges::push_heap(timers, Timer::later);
  return task;
}
void Waits::finish(Turn& turn, std::uint64_t before) {
  Turn now = std::exchange(turn, std::exchange(spare_, {}));
  const auto fresh = std::ranges::lower_bound(now, before, {}, &Wait::begun);
  std::move(fresh, now.end(), std::back_inserter(turn));
  now.erase(fresh, now.end());
  for (const Wait& wait : now)
    wait.done.set();
  now.clear();
  spare_ = std::move(now);
}
void Waits::finish(Timers& timers, double now) {
  while (!timers.empty() && timers.front().at <= now) {
    std::ranges::pop_heap(timers, Timer::later);
    Completion<void> done = std::move(timers.back().done);
    timers.pop_back();
    done.set();
  }
}
}  // namespace eng
