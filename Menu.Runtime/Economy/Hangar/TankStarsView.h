#pragma once
#include "Api/Records/TankParts.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class StarRepository {  // pictures and names of stars by their levels; 0 is an empty place
  DESCRIBED(StarRepository)
 public:
  std::string GetStarSprite(int level) const;
  std::string GetStarName(int level) const;

 private:
  std::vector<std::string> sprites, names;
};

int StarLevel(const Api::List<Api::Optional<Api::TankStar>>& stars, std::size_t slot);

class TankStarsView : public eng::Component {  // fills the images in its object, one for each place
  DESCRIBED(TankStarsView)
 public:
  void Setup(const Api::List<Api::Optional<Api::TankStar>>& stars);

 private:
  eng::Asset<StarRepository> starRepository{this, "ui/stars.xml"};
};
}  // namespace Quarnel::Menu
