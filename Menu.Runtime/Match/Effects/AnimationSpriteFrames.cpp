#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"
#include <algorithm>
#include <cmath>
#include "Engine/Base/Context.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(AnimationSpriteFrames, eng::Component) {
  c.field("frames", &Self::frames).field("delay", &Self::delay).field("loop", &Self::loop);
  c.field("renderingMode", &Self::renderingMode);
}

void AnimationSpriteFrames::created() {
  _spriteRenderer2->sortingOrder = _spriteRenderer1->sortingOrder + 1;
  SetPosition(0);
}
void AnimationSpriteFrames::Play(std::function<void()> runOnComplete) {
  _runOnComplete = std::move(runOnComplete);
  SetPosition(0);
  setEnabled(true);
}
float AnimationSpriteFrames::Duration() const {
  const int steps = frames.size() == 1 ? 0 : frames.size() - (loop ? 0 : 1);
  return delay * static_cast<float>(std::max(0, steps));
}
void AnimationSpriteFrames::SetColour(eng::Colour colour) {
  for (auto* renderer : {_spriteRenderer1.get(), _spriteRenderer2.get()})
    renderer->colour = colour;
  SetPosition(_position);
}

void AnimationSpriteFrames::SetPosition(float seconds) {
  _position = seconds;
  if (frames.size() == 0)
    return;
  const int last = frames.size() - 1;
  const int index = delay > 0 ? std::clamp(static_cast<int>(seconds / delay), 0, last) : 0;
  const float blend =
      renderingMode == RenderingMode::FirstOnly || delay <= 0 ? 0 : std::fmod(std::max(0.f, seconds), delay) / delay;
  const auto show = [&](eng::SpriteRenderer& renderer, int frame, float alpha) {
    renderer.sprite = frames[frame];
    renderer.colour = renderer.colour.withAlpha(alpha);
  };
  show(*_spriteRenderer1, index, renderingMode == RenderingMode::FirstFadeSecondFade ? 1 - blend : 1);
  show(*_spriteRenderer2, index == last ? 0 : index + 1, blend);
}

void AnimationSpriteFrames::update() { AddPosition(static_cast<float>(eng::Context::current().clock.frameTime)); }

// The last picture is there before anybody hears of the end: a listener may start the animation anew.
void AnimationSpriteFrames::AddPosition(float seconds) {
  const float next = _position + seconds, duration = Duration();
  if (next <= duration)
    return SetPosition(next);
  SetPosition(!loop ? duration : duration > 0 ? std::fmod(next, duration) : 0);
  if (!loop)
    setEnabled(false);
  complete();
}
void AnimationSpriteFrames::complete() {
  onComplete(this);
  if (const auto callback = std::exchange(_runOnComplete, {}))
    callback();
}
}  // namespace Quarnel::Menu
