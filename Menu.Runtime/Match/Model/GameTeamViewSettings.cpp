#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
ASSET(GameTeamViewSettings) {
  c.field("_teamColors", &Self::_teamColors)
      .field("_teamFlags", &Self::_teamFlags)
      .field("_teamBases", &Self::_teamBases)
      .field("_teamMarks", &Self::_teamMarks);
}
template <class T>
static T orNone(const std::vector<T>& all, int team, T none) {
  return team >= 0 && team < std::ssize(all) ? all[static_cast<std::size_t>(team)] : none;
}
eng::Colour GameTeamViewSettings::GetTeamColor(int team) const { return orNone(_teamColors, team, {0, 0, 0, 0}); }
std::shared_ptr<const eng::Sprite> GameTeamViewSettings::GetTeamFlag(int team) const {
  return orNone(_teamFlags, team, {});
}
std::shared_ptr<const eng::Sprite> GameTeamViewSettings::GetTeamBase(int team) const {
  return orNone(_teamBases, team, {});
}
std::shared_ptr<const eng::Sprite> GameTeamViewSettings::GetTeamMark(int team) const {
  return orNone(_teamMarks, team, {});
}
}  // namespace Quarnel::Menu
