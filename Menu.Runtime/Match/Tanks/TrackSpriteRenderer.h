// One mark that a track leaves on the ground: it fades in, stays, fades out, and then belongs to its pool again.
#pragma once
#include <functional>
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer.Map.Core/Direction.h"

namespace Quarnel::Menu {
class TrackSpriteRenderer : public eng::Component {
  DESCRIBED(TrackSpriteRenderer)
 public:
  float maxAlpha = 0.6f, timeLive = 2, showDuration = 0.5f, hideDuration = 0.5f;  // seconds; set by the template
  void Show();
  void Hide();  // after `timeLive`; a Show before that keeps it
  void SetRotation(GameServer::Direction direction);
  std::function<void(TrackSpriteRenderer&)> onRelease;  // of its pool
 protected:
  void update() override;

 private:
  enum class Course { None, Shows, Waits, Hides };
  void begin(Course course, float alpha);
  void fade(float to, float duration);
  eng::Part<eng::SpriteRenderer> _spriteRenderer{this, "."};
  Course _course = Course::None;
  float _elapsed = 0, _from = 0;
};
}  // namespace Quarnel::Menu
