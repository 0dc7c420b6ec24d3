// Values that move by themselves. A tween starts when it is made:
//
//   tween(group, &Group::alpha, 0, 0.5);                    // from what it is to 0, in half a second
//   tween(tank, xOf, 3, 1).ease(Ease::Linear);              // xOf: any function that gives a reference into the target
//   tween(this, &Self::volume, &Self::setVolume, 0, 2);     // or one that reads and one that writes
//
//   Sequence flash;
//   flash.append(tween(mark, &SpriteRenderer::colour, kRed, 0.2)).wait(1).call([this] { release(); });
//   flash_ = flash;                                         // a TweenSlot: stops the one before
//
// A step whose target is gone does nothing, but its sequence and the callbacks run on. To stop a tween early, keep it
// in a TweenSlot. When several tweens move the same value, the latest wins.
#pragma once
#include "Engine/Scene/Object.h"
#include "Engine/Scene/TweenState.h"

namespace eng {
class Tween {  // a handle: copies mean the same tween
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<TweenState> state) : state_(std::move(state)) {}
  bool operator==(const Tween&) const = default;

  const Tween& ease(Ease ease) const;  // SlowDown, if nothing else is said; a sequence has none
  const Tween& ease(std::function<float(float)> curve) const;
  const Tween& relative() const;                   // the end is counted from where the value stands at the start
  const Tween& repeat(int times = 0) const;        // 0: for ever
  const Tween& backAndForth(int times = 0) const;  // each way counts
  const Tween& inRealTime() const;                 // moves on while the game's time stands still
  const Tween& then(std::function<void()> callback) const;  // when it is complete, not when it is stopped

  bool running() const;
  void stop() const;        // leaves everything where it stands and calls nobody
  void complete() const;    // jumps to the end, with all callbacks on the way
  Task<> finished() const;  // if the wait is cancelled, the tween stops, and the other way round

 protected:
  friend class Sequence;
  std::shared_ptr<TweenState> state_;
};

class Sequence : public Tween {
 public:
  Sequence();
  // A tween that comes into a sequence no longer runs by itself.
  Sequence& append(const Tween& tween);  // after everything else
  Sequence& join(const Tween& tween);    // together with what was appended last
  Sequence& insert(double at, const Tween& tween);
  Sequence& wait(double seconds);
  Sequence& call(std::function<void()> callback);  // after everything else
  Sequence& callAt(double at, std::function<void()> callback);

 private:
  SequenceState& steps() const { return static_cast<SequenceState&>(*state_); }
};

// The running tween of some purpose: a new one stops the one before, and the end of the slot stops the last.
class TweenSlot {
 public:
  TweenSlot() = default;
  TweenSlot(const TweenSlot&) = delete;
  ~TweenSlot() { tween_.stop(); }
  void operator=(Tween tween) {
    if (tween != tween_)
      std::exchange(tween_, std::move(tween)).stop();
  }
  const Tween* operator->() const { return &tween_; }
  void stop() { *this = Tween(); }

 private:
  Tween tween_;
};

Tween started(std::shared_ptr<TweenState> state);

template <class Target, class Get, class Set, class Value>
Tween tween(const Target& target, Get get, Set set, Value to, double seconds) {
  using T = std::remove_reference_t<decltype(*target)>;
  using V = std::decay_t<std::invoke_result_t<Get&, T&>>;
  return started(std::make_shared<ValueState<Ref<T>, V, Get, Set>>(Ref<T>(target), std::move(get), std::move(set),
                                                                   static_cast<V>(to), seconds));
}
template <class Target, class Field, class Value>
Tween tween(const Target& target, Field field, Value to, double seconds) {
  using T = std::remove_reference_t<decltype(*target)>;
  using V = Unwrapped<std::decay_t<std::invoke_result_t<Field&, T&>>>;
  return tween(
      target, [field](T& t) -> V { return std::invoke(field, t); },
      [field](T& t, const V& value) { std::invoke(field, t) = value; }, to, seconds);
}

// Swings about the value and ends where it was.
template <class Target, class Field, class Value>
Tween punch(const Target& target, Field field, Value strength, double seconds, int vibrations = 10,
            float elasticity = 1) {
  return tween(target, std::move(field), strength, seconds).relative().ease([=](float t) {
    return punched(t, vibrations, elasticity);
  });
}
}  // namespace eng
