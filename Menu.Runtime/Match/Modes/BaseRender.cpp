#include "Menu.Runtime/Match/Modes/BaseRender.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkBaseRoomObject.h"

namespace Quarnel::Menu {
CLASS(BaseRender, eng::Component) {
  c.beside<GameServer::NetworkBaseRoomObject>();
  c.field("firstTeamBaseSet", &Self::firstTeamBaseSet).field("secondTeamBaseSet", &Self::secondTeamBaseSet);
  c.field("thirdTeamBaseSet", &Self::thirdTeamBaseSet);
}
void BaseRender::becameActive() {
  const auto& base = *get<GameServer::NetworkBaseRoomObject>();
  _live.reset();  // that of an earlier match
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
  _image = live >= 4 ? 0 : live <= 0 ? 2 : 1;
  UpdateImageIndex();
  const bool isHit = _live && live < *_live;
  _live = live;
  if (isHit)
    _hitFlash->Play();
  if (isHit && live <= 0) {
    Common::Show(_explosion);
    _explosion->Play([this] { Common::Hide(_explosion); });
  }
}
void BaseRender::UpdateImageIndex() {
  if (_currentBaseSet && _image < _currentBaseSet->size())
    _baseSpriteInMap->sprite = (*_currentBaseSet)[_image];
}
}  // namespace Quarnel::Menu
