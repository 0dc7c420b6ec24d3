#pragma once
#include <vector>
#include "Engine/Base/Colour.h"
#include "Engine/Scene/ClassInfo.h"
#include "Engine/Scene/Sprite.h"

namespace Quarnel::Menu {
class GameTeamViewSettings {  // how teams are told apart, by their ids; 0 is no team
  DESCRIBED(GameTeamViewSettings)
 public:
  eng::Colour GetTeamColor(int team) const;                                                 // clear for an unknown one
  eng::Colour TintOf(int team) const { return team ? GetTeamColor(team) : eng::Colour(); }  // white without a team
  std::shared_ptr<const eng::Sprite> GetTeamFlag(int team) const;
  std::shared_ptr<const eng::Sprite> GetTeamBase(int team) const;
  std::shared_ptr<const eng::Sprite> GetTeamMark(int team) const;  // on the ground below its tanks

 private:
  std::vector<eng::Colour> _teamColors{{0, 0, 0, 0}, {255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
  std::vector<std::shared_ptr<const eng::Sprite>> _teamFlags, _teamBases, _teamMarks;
};
}  // namespace Quarnel::Menu
