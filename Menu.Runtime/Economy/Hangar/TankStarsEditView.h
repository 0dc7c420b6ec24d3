// The places for stars of a tank: <object use="menu/economy/tank-stars.xml"/>.
#pragma once
#include "Api/Records/Tank.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"

namespace Quarnel::Menu {
std::string StarDescription(const eng::Decimal& gold, int minDigits);  // what a star of that price gives

class StarRowView : public eng::Component {
  DESCRIBED(StarRowView)
 public:
  // Whether it takes a better star. Next: and is the first that is empty.
  enum class Upgrade { Never, Can, Next };
  // `fromTankLevel`: when the tank will be ready for a better one; 0: it is, or there is none.
  void Setup(const StarRepository& stars, int level, const eng::Decimal& gold, Upgrade upgrade, int fromTankLevel);
  eng::Part<eng::Button> AddButton{this, "add"}, EditButton{this, "edit"};

 private:
  eng::Part<eng::Image> _starImage{this, "star"};
  eng::Part<eng::Label> _starNameText{this, "name"}, _starDescriptionText{this, "description"},
      _fromTankLevelText{this, "locked/level"};
  eng::Part<eng::SceneObject> _locked{this, "locked"};
};

class TankStarsEditView : public eng::Component {
  DESCRIBED(TankStarsEditView)
 public:
  void Setup(const Api::TankDto& tank);

 private:
  void created() override;
  void EditStar(std::size_t slot);
  void ShowHelp();
  std::string _tankId;
  eng::Asset<StarRepository> _starRepository{this, "ui/stars.xml"};
  eng::Part<eng::Label> _summaryValueText{this, "total"};
  eng::Part<eng::SceneObject> _summaryBlock{this, "summary"}, _lockedBlock{this, "locked"};
};
}  // namespace Quarnel::Menu
