#include "Menu.Runtime/Match/Tanks/TrackSpriteRenderer.h"
#include <algorithm>
#include "Engine/Base/Context.h"
#include "Engine/Scene/Describe.h"
#include "GameServer.Map.Core/MapUtils.h"

namespace Quarnel::Menu {
CLASS(TrackSpriteRenderer, eng::Component) {
  c.field("maxAlpha", &Self::maxAlpha);
  c.field("timeLive", &Self::timeLive).field("showDuration", &Self::showDuration);
  c.field("hideDuration", &Self::hideDuration);
}

void TrackSpriteRenderer::Show() { begin(Course::Shows, 0); }
void TrackSpriteRenderer::Hide() { begin(Course::Waits, maxAlpha); }
void TrackSpriteRenderer::begin(Course course, float alpha) {
  _spriteRenderer->colour = eng::Colour().withAlpha(alpha);
  _course = course;
  _elapsed = 0;
  _from = alpha;
  setEnabled(true);
}
void TrackSpriteRenderer::SetRotation(GameServer::Direction direction) {
  object().setWorldAngle(direction == GameServer::Direction::None
                             ? 0
                             : GameServer::MapUtils::ToAngle(direction) + 90);  // it drives up at rest
}

void TrackSpriteRenderer::update() {
  _elapsed += static_cast<float>(eng::Context::current().clock.frameTime);
  if (_course == Course::Shows)
    fade(maxAlpha, showDuration);
  else if (_course == Course::Hides)
    fade(0, hideDuration);
  else if (_elapsed >= timeLive) {
    _course = Course::Hides;
    _elapsed = 0;
  }
}
void TrackSpriteRenderer::fade(float to, float duration) {
  const float share = duration > 0 ? std::min(1.f, _elapsed / duration) : 1;
  _spriteRenderer->colour = _spriteRenderer->colour.withAlpha(_from + (to - _from) * share);
  if (share < 1)
    return;
  setEnabled(false);
  if (std::exchange(_course, Course::None) == Course::Hides && onRelease)
    onRelease(*this);
}
}  // namespace Quarnel::Menu
