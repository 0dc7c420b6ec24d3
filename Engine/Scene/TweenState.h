// The insides of tweens. Everybody else uses Engine/Scene/Tween.h.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>
#include "Engine/Base/Colour.h"
#include "Engine/Base/Geometry.h"
#include "Engine/Scene/Ease.h"
#include "Engine/Tasks/Task.h"

namespace eng {
inline float between(float a, float b, float t) { return a + (b - a) * t; }
inline double between(double a, double b, float t) { return a + (b - a) * static_cast<double>(t); }
inline Vec2 between(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 between(const Vec3& a, const Vec3& b, float t) { return a + (b - a) * t; }
Colour between(Colour a, Colour b, float t);

class TweenState {
 public:
  explicit TweenState(double length) : length(length) {}
  TweenState(const TweenState&) = delete;
  virtual ~TweenState() = default;

  void seek(double elapsed);  // since its beginning, over all repetitions; calls back when it has reached the end
  void complete();
  void end(bool complete);
  void restart() {  // for the next run of its sequence; it starts from the same value again
    ended = false;
    run_ = 0;
    rewind();
  }
  double wholeLength() const;

  double length;  // of one run, in seconds
  double start = 0;
  int times = 1;  // 0: for ever
  bool returns = false, relative = false, real = false, owned = false, ended = false;
  std::function<float(float)> curve;
  std::vector<std::function<void()>> callbacks;
  std::optional<Completion<void>> done;  // for those who wait

 protected:
  virtual void begin() {}
  virtual void place(double at) = 0;  // within one run; a smaller one than before: it plays backwards
  virtual void rewind() {}            // for the next run

 private:
  bool begun_ = false;
  int run_ = 0;
};

template <class Target, class V, class Get, class Set>
class ValueState final : public TweenState {
 public:
  ValueState(Target target, Get get, Set set, V to, double seconds)
      : TweenState(seconds), target_(target), get_(std::move(get)), set_(std::move(set)), to_(std::move(to)) {}

 private:
  void begin() override {
    auto* target = target_.get();
    if (!target)
      return;
    from_ = std::invoke(get_, *target);
    if constexpr (requires { from_ + to_; })
      if (relative)
        to_ = from_ + to_;
  }
  void place(double at) override {
    const float t = length > 0 ? static_cast<float>(at / length) : 1;
    if (auto* target = target_.get())
      std::invoke(set_, *target, between(from_, to_, curve ? curve(t) : eased(Ease::SlowDown, t)));
  }
  Target target_;
  Get get_;
  Set set_;
  V from_{}, to_;
};

class SequenceState final : public TweenState {
 public:
  struct Step {
    double at;
    std::shared_ptr<TweenState> tween;  // or a callback
    std::function<void()> callback;
    bool done = false;
  };
  SequenceState() : TweenState(0) {}
  void add(Step step);
  double lastStart = 0;  // of what was appended last

 private:
  void place(double at) override;
  void rewind() override;
  std::vector<Step> steps_;  // by their beginning
  double at_ = 0;
};

// A field that wraps its value has a type `Value`.
template <class F>
struct UnwrappedType {
  using Type = F;
};
template <class F>
  requires requires { typename F::Value; }
struct UnwrappedType<F> {
  using Type = typename F::Value;
};
template <class F>
using Unwrapped = typename UnwrappedType<F>::Type;
}  // namespace eng
