/*
 * Finds the picture name of a rank in one of two lists that the asset fills, normal or small. A
 * rank without an entry gets the default of the same size.
 */
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Common/ListExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(RankViewRepository) {
  c.field("sprites", &Self::sprites).field("smallSprites", &Self::smallSprites);
  c.field("defaultSprite", &Self::defaultSprite).field("defaultSmallSprite", &Self::defaultSmallSprite);
}
std::string RankViewRepository::GetRankSprite(int rank) const {
  return Common::GetOrDefault(sprites, rank, defaultSprite);
}
std::string RankViewRepository::GetSmallRankSprite(int rank) const {
  return Common::GetOrDefault(smallSprites, rank, defaultSmallSprite);
}
}  // namespace Quarnel::Menu
