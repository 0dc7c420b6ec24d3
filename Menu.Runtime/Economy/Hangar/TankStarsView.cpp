#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"
#include "Common/ListExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(StarRepository) { c.field("sprites", &Self::sprites).field("names", &Self::names); }
CLASS(TankStarsView, eng::Component) {}

std::string StarRepository::GetStarSprite(int level) const {
  return Common::GetOrDefault(sprites, level, std::string());
}
std::string StarRepository::GetStarName(int level) const { return Common::GetOrDefault(names, level, std::string()); }

int StarLevel(const Api::List<Api::Optional<Api::TankStar>>& stars, std::size_t slot) {
  return stars && slot < stars->size() && (*stars)[slot] ? (*stars)[slot]->Level : 0;
}
void TankStarsView::Setup(const Api::List<Api::Optional<Api::TankStar>>& stars) {
  std::size_t slot = 0;
  for (eng::Image* image : object().allBelow<eng::Image>())
    image->picture = starRepository->GetStarSprite(StarLevel(stars, slot++));
}
}  // namespace Quarnel::Menu
