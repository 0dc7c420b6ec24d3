#pragma once
#include <string>
#include <vector>
#include "Engine/Scene/ClassInfo.h"

namespace Quarnel::Menu {
class RankViewRepository {  // the pictures of ranks, by their names
  DESCRIBED(RankViewRepository)
 public:
  std::string GetRankSprite(int rank) const;
  std::string GetSmallRankSprite(int rank) const;

 private:
  std::vector<std::string> sprites, smallSprites;
  std::string defaultSprite, defaultSmallSprite;  // for any other rank
};
}  // namespace Quarnel::Menu
