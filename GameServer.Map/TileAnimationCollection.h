// The animations of tiles, by the names that maps know.
#pragma once
#include <map>
#include "Engine/Scene/ClassInfo.h"
#include "Engine/Scene/Sprite.h"

namespace Quarnel::GameServer {
class TileAnimationsFrames {
  DESCRIBED(TileAnimationsFrames)
 public:
  using Sprites = std::vector<std::shared_ptr<const eng::Sprite>>;
  std::string nameAnimation;
  float delay = 0;  // seconds a frame
  Sprites framesAnimation;
  // Parts of all frames, by the number of the part alone: whoever cuts a part first decides on its size.
  const Sprites* GetSubFrames(int index) const;
  const Sprites& AddSubFrames(int index, Sprites sprites) const { return _subFrames[index] = std::move(sprites); }

 private:
  mutable std::map<int, Sprites> _subFrames;
};

class TileAnimationCollection {
  DESCRIBED(TileAnimationCollection)
 public:
  std::vector<const TileAnimationsFrames*> animations;
  const TileAnimationsFrames* GetAnimationsFrames(std::string_view nameAnimation) const;  // the last one of that name
};
}  // namespace Quarnel::GameServer
