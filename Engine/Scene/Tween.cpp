/*
 * Runs tweens on the engine's animate event and lets sequences play other tweens as steps.
 * Tweens::step passes the elapsed time to TweenState::seek, which works out the run and the
 * position in it and hands that to place(). A sequence is itself a tween whose place() calls seek
 * on its steps, so these take their time from the sequence and leave the Tweens list. Tween is a
 * handle to a shared state.
 */
#include "Engine/Scene/Tween.h"
#include <algorithm>
#include "Engine/Scene/Engine.h"

namespace eng {
static constexpr double kSameTime = 1e-6;  // sums of frame times are not exact

// The tweens that run by themselves, in the order in which they were made.
class Tweens {
 public:
  Tweens() {
    subscriptions_.on(Engine::current().animate, [this] { step(); });
  }
  void add(std::shared_ptr<TweenState> state) { all_.push_back(std::move(state)); }

 private:
  void step() {
    const Clock& clock = Context::current().clock;
    const std::size_t end = all_.size();  // those that callbacks start begin in the next frame
    for (std::size_t i = 0; i < end; ++i) {
      // The pointer is copied because a callback may start a tween, which can move the contents of
      // all_.
      const std::shared_ptr<TweenState> state = all_[i];
      if (!state->ended && !state->owned)
        state->seek((state->real ? clock.realTime : clock.time) - state->start);
    }
    std::erase_if(all_, [](auto& state) { return state->ended || state->owned; });
  }
  std::vector<std::shared_ptr<TweenState>> all_;
  Subscriptions subscriptions_;
};

Colour between(Colour a, Colour b, float t) {
  const auto channel = [t](std::uint8_t from, std::uint8_t to) {
    const float value = between(static_cast<float>(from), static_cast<float>(to), t);
    // A t outside 0 to 1 can push a channel out of range, so it is clamped before the cast. Adding
    // 0.5 makes the cast round: 127.6 becomes 128.
    return static_cast<std::uint8_t>(std::clamp(value, 0.f, 255.f) + 0.5f);
  };
  return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

// Exceptions stop here, so that one callback can't keep the other tweens from their step.
// Cancelled is not logged.
static void call(const std::function<void()>& callback) {
  try {
    callback();
  } catch (const Cancelled&) {
  } catch (...) {
    logError("In a tween's callback: {}", textOf(std::current_exception()));
  }
}

// ---- one tween
double TweenState::wholeLength() const { return times > 0 ? length * times : std::numeric_limits<double>::infinity(); }
// With length 2 and times 3, an elapsed time of 2.5 is run 1 at 0.5; if the tween returns, that
// run is placed at 1.5 instead.
void TweenState::seek(double elapsed) {
  if (!std::exchange(begun_, true))
    begin();
  const bool over = elapsed + kSameTime >= wholeLength();
  const int run = over ? times - 1 : length > 0 ? static_cast<int>((elapsed + kSameTime) / length) : 0;
  // Runs that a long frame jumped over are still placed at their end, so a sequence doesn't miss
  // its callbacks. Such a callback may end this tween, hence the checks of ended.
  for (; run_ < run && !ended; ++run_) {
    place(returns && run_ % 2 ? 0 : length);
    if (!returns)
      rewind();
  }
  run_ = run;
  // The tolerance can choose a run slightly early, which makes the difference negative; the clamp
  // turns that into 0.
  const double at = over ? length : std::clamp(elapsed - run * length, 0.0, length);
  if (!ended)
    place(returns && run % 2 ? length - at : at);
  if (over && !ended)
    end(true);
}
void TweenState::complete() {
  // An endless tween has no end to seek, so the current run becomes its last.
  if (times == 0)
    times = run_ + 1;
  if (!ended)
    seek(wholeLength());
}
void TweenState::end(bool complete) {
  // ended is set before the callbacks run, so a callback that stops or completes this tween
  // changes nothing.
  if (std::exchange(ended, true))
    return;
  if (complete)
    for (std::size_t i = 0; i < callbacks.size(); ++i)
      call(callbacks[i]);
  if (done)
    complete ? done->set() : done->fail(std::make_exception_ptr(Cancelled()));
}

const Tween& Tween::ease(Ease ease) const {
  return this->ease([ease](float t) { return eased(ease, t); });
}
const Tween& Tween::ease(std::function<float(float)> curve) const {
  state_->curve = std::move(curve);
  return *this;
}
const Tween& Tween::relative() const {
  state_->relative = true;
  return *this;
}
const Tween& Tween::repeat(int times) const {
  state_->times = times;
  return *this;
}
const Tween& Tween::backAndForth(int times) const {
  state_->returns = true;
  return repeat(times);
}
const Tween& Tween::inRealTime() const {
  // Only the first call moves the start to the other clock; a second one must not restart the
  // time.
  if (!std::exchange(state_->real, true))
    state_->start = Context::current().clock.realTime;
  return *this;
}
const Tween& Tween::then(std::function<void()> callback) const {
  state_->callbacks.push_back(std::move(callback));
  return *this;
}
bool Tween::running() const { return state_ && !state_->ended; }
void Tween::stop() const {
  // The copy keeps the state alive if ending it destroys this handle.
  if (const auto kept = state_)
    kept->end(false);
}
void Tween::complete() const {
  if (const auto kept = state_)
    kept->complete();
}
static Task<> wait(std::shared_ptr<TweenState> state) {
  struct End {
    TweenState& state;
    // If the waiting coroutine is destroyed, the tween stops with it; after a normal end this does
    // nothing.
    ~End() { state.end(false); }
  } end{*state};
  if (!state->done)
    state->done.emplace();
  co_await state->done->task();
}
Task<> Tween::finished() const {
  return running() ? wait(state_) : []() -> Task<> { co_return; }();
}

Tween started(std::shared_ptr<TweenState> state) {
  state->start = Context::current().clock.time;
  the<Tweens>().add(state);
  return Tween(std::move(state));
}

// ---- sequences
Sequence::Sequence() : Tween(started(std::make_shared<SequenceState>())) {}
Sequence& Sequence::append(const Tween& tween) {
  // Appending A of 2 seconds to an empty sequence, joining B of 3 and appending C starts A and B
  // at 0 and C at 3.
  steps().lastStart = steps().length;
  return join(tween);
}
Sequence& Sequence::join(const Tween& tween) { return insert(steps().lastStart, tween); }
Sequence& Sequence::insert(double at, const Tween& tween) {
  if (tween.state_) {
    // Tweens::step no longer advances an owned tween and drops it from its list.
    tween.state_->owned = true;
    steps().add({at, tween.state_, {}});
  }
  return *this;
}
Sequence& Sequence::wait(double seconds) {
  steps().lastStart = steps().length;
  steps().length += seconds;
  return *this;
}
Sequence& Sequence::call(std::function<void()> callback) {
  steps().lastStart = steps().length;
  return callAt(steps().length, std::move(callback));
}
Sequence& Sequence::callAt(double at, std::function<void()> callback) {
  steps().add({at, nullptr, std::move(callback)});
  return *this;
}

void SequenceState::add(Step step) {
  length = std::max(length, step.at + (step.tween ? step.tween->wholeLength() : 0));
  // upper_bound keeps steps with the same time in the order in which they were added.
  steps_.insert(std::ranges::upper_bound(steps_, step.at, {}, &Step::at), std::move(step));
}
void SequenceState::place(double at) {
  const bool back = at < std::exchange(at_, at);
  // Going back, steps are undone from last to first, so the earliest has the final word on what
  // several change. Those that ended by this time stay done; one that starts later is put at its
  // beginning, and callbacks can run again.
  if (back)
    for (std::size_t i = steps_.size(); i-- > 0;) {
      const auto tween = steps_[i].tween;
      if (at >= steps_[i].at + (tween ? tween->wholeLength() : kSameTime))
        continue;
      steps_[i].done = false;
      if (tween) {
        tween->ended = false;
        tween->seek(std::max(0.0, at - steps_[i].at));
      }
    }
  for (std::size_t i = 0; !back && !ended && i < steps_.size() && steps_[i].at <= at + kSameTime; ++i) {
    if (steps_[i].done)
      continue;
    if (const auto tween = steps_[i].tween) {
      if (!tween->ended)
        tween->seek(at - steps_[i].at);
      steps_[i].done = tween->ended;
    } else {
      steps_[i].done = true;
      // The callback is copied because it may add steps, which can move the one that holds it.
      call(std::function(steps_[i].callback));
    }
  }
}
void SequenceState::rewind() {
  // Without this, the next place() would seem to go back and would not run the steps forward.
  at_ = 0;
  for (Step& step : steps_) {
    step.done = false;
    if (step.tween)
      step.tween->restart();
  }
}
}  // namespace eng
