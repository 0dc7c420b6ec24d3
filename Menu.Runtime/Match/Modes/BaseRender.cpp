#include "Menu.Runtime/Match/Modes/BaseRender.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkBaseRoomObject.h"
#include "GameServer/Tanks/NetworkRoomTeam.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
CLASS(BaseRender, eng::Component) {
  c.beside<GameServer::NetworkBaseRoomObject>();
  c.field("firstTeamBaseSet", &Self::firstTeamBaseSet).field("secondTeamBaseSet", &Self::secondTeamBaseSet);
  c.field("thirdTeamBaseSet", &Self::thirdTeamBaseSet);
}
static int MostHealth() {  // of the teams' bases
  int most = 0;
  if (const auto room = eng::the<BattleDataModel>().Room())
    for (const auto& [id, team] : room->teams)
      most = std::max(most, team ? team->countBaseLive() : 0);
  return most;
}
void BaseRender::becameActive() {
  const auto& base = *get<GameServer::NetworkBaseRoomObject>();
  _live.reset();  // it may be of an earlier match, and so may what it began with
  _atFirst = 0;
  on(MostHealth, [this](int health) {  // all begin alike, so whoever joins late learns it from the best one
    _atFirst = std::max(_atFirst, health);
    UpdateImageIndex();
  });
  on(base.onTeamIdChanged, [this](int teamId) { SetTeam(teamId); });
  on(base.onLiveChanged, [this](int live) { SetLive(live); });
}
void BaseRender::SetTeam(int teamId) {
  const SpriteFrames* sets[] = {&firstTeamBaseSet, &secondTeamBaseSet, &thirdTeamBaseSet};
  if (teamId >= 1 && teamId <= 3)
    _currentBaseSet = sets[teamId - 1];
  UpdateImageIndex();
}
void BaseRender::SetLive(int live) {
  const bool isHit = _live && live < *_live;
  _live = live;
  _atFirst = std::max(_atFirst, live);
  UpdateImageIndex();
  if (isHit)
    _hitFlash->Play();
  if (isHit && live <= 0) {
    Common::Show(_explosion);
    _explosion->Play([this] { Common::Hide(_explosion); });
  }
}
void BaseRender::UpdateImageIndex() {
  const int live = _live.value_or(_atFirst);
  const int image = live <= 0 ? 2 : 5 * live < 4 * _atFirst ? 1 : 0;  // damaged below four fifths
  if (_currentBaseSet && image < _currentBaseSet->size())
    _baseSpriteInMap->sprite = (*_currentBaseSet)[image];
}
}  // namespace Quarnel::Menu
