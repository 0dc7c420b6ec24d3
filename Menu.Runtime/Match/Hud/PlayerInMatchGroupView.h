#pragma once
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Plate.h"

namespace Quarnel::Menu {
class PlayerInMatchGroupView : public eng::Component {  // the players of one team, while there are any
  DESCRIBED(PlayerInMatchGroupView)
 public:
  eng::SceneObject& Parent() const { return *_parent; }  // of the rows
  void SetTeam(const std::shared_ptr<const eng::Sprite>& flag, eng::Colour colour);
  void CountRows(int more) { object().setActive((_count += more) > 0); }

 private:
  eng::Part<eng::SceneObject> _parent{this, "rows"}, _haveTeamBlock{this, "team"};
  eng::Part<eng::Image> _teamFlagImage{this, "flag"};
  eng::Part<eng::Plate> _line{this, "line"};
  int _count = 0;
};
}  // namespace Quarnel::Menu
