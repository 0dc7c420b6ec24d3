// Plays pictures one after another. Two renderers at the same place let each one blend into the next.
#pragma once
#include <functional>
#include "Engine/Reactive/Reactive.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Menu.Runtime/Match/Effects/SpriteFrames.h"

namespace Quarnel::Menu {
class AnimationSpriteFrames : public eng::Component {
  DESCRIBED(AnimationSpriteFrames)
 public:
  enum class RenderingMode { FirstOnly, FirstFadeSecondFade, FirstOpaqueSecondFade };
  friend constexpr const char* names(RenderingMode) { return "first-only both-fade second-fades"; }

  // Set by the template:
  SpriteFrames frames;
  float delay = 0.3f;  // seconds a frame
  bool loop = false;
  RenderingMode renderingMode = RenderingMode::FirstFadeSecondFade;

  void Play(std::function<void()> runOnComplete = {});  // from the first frame; the callback runs once
  void Stop() { setEnabled(false); }                    // on the frame that is shown
  float Duration() const;
  void SetColour(eng::Colour colour);
  void SetPosition(float seconds);
  void AddPosition(float seconds);
  eng::Event<eng::Ref<AnimationSpriteFrames>> onComplete;  // also at the end of each round of a loop
  void Clear() { onComplete.clear(); }

 protected:
  void created() override;
  void update() override;

 private:
  void complete();
  eng::Part<eng::SpriteRenderer> _spriteRenderer1{this, "."}, _spriteRenderer2{this, "Next"};
  std::function<void()> _runOnComplete;
  float _position = 0;
};
}  // namespace Quarnel::Menu
