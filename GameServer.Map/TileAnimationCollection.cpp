#include "GameServer.Map/TileAnimationCollection.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
ASSET(TileAnimationsFrames) {
  c.field("nameAnimation", &Self::nameAnimation).field("delay", &Self::delay);
  c.field("framesAnimation", &Self::framesAnimation);
}
ASSET(TileAnimationCollection) { c.field("animations", &Self::animations); }
const TileAnimationsFrames::Sprites* TileAnimationsFrames::GetSubFrames(int index) const {
  const auto found = _subFrames.find(index);
  return found == _subFrames.end() ? nullptr : &found->second;
}
const TileAnimationsFrames* TileAnimationCollection::GetAnimationsFrames(std::string_view nameAnimation) const {
  const auto found = std::find_if(animations.rbegin(), animations.rend(),
                                  [&](const auto* animation) { return animation->nameAnimation == nameAnimation; });
  return found == animations.rend() ? nullptr : *found;
}
}  // namespace Quarnel::GameServer
