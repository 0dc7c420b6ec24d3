// The places for stars of a tank: <object use="menu/economy/tank-stars.xml"/>.
#pragma once
#include "Api/Records/Tank.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"

namespace Quarnel::Menu {
std::string StarDescription(const eng::Decimal& gold, int minDigits);  // what a star of that price gives

class StarRowView : public eng::Component {
  DESCRIBED(StarRowView)
 public:
  enum class Upgrade { Never, Can, Next };  // Next: the first that is empty
  void Setup(const StarRepository& stars, int level, const eng::Decimal& gold, Upgrade upgrade);
  eng::Part<eng::Button> AddButton{this, "add"}, EditButton{this, "edit"};

 private:
  eng::Part<eng::Image> _starImage{this, "star"};
  eng::Part<eng::Label> _starNameText{this, "name"}, _starDescriptionText{this, "description"};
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
  const StarRepository* _starRepository = nullptr;  // set by the template
  eng::Part<eng::Label> _summaryValueText{this, "total"};
  eng::Part<eng::SceneObject> _summaryBlock{this, "summary"}, _lockedBlock{this, "locked"};
};
}  // namespace Quarnel::Menu
