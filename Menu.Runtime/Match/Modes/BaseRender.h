// Shows a team's base, whole, damaged or destroyed. Stands beside its NetworkBaseRoomObject.
#pragma once
#include <optional>
#include "Menu.Runtime/Match/Effects/AnimationSpriteFrames.h"
#include "Menu.Runtime/Match/Effects/HitFlash.h"

namespace Quarnel::Menu {
class BaseRender : public eng::Component {
  DESCRIBED(BaseRender)
 public:
  void SetTeam(int teamId);
  void SetLive(int live);

 protected:
  void becameActive() override;

 private:
  void UpdateImageIndex();
  SpriteFrames firstTeamBaseSet, secondTeamBaseSet, thirdTeamBaseSet;  // set by the template
  eng::Part<eng::SpriteRenderer> _baseSpriteInMap{this, "Picture"};
  eng::Part<HitFlash> _hitFlash{this, "Picture"};
  eng::Part<AnimationSpriteFrames> _explosion{this, "Explosion"};
  const SpriteFrames* _currentBaseSet = nullptr;
  std::optional<int> _live;  // that is shown
  int _atFirst = 0;          // the health that all bases began with, as far as this client has seen
};
}  // namespace Quarnel::Menu
