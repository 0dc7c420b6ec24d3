#include "Menu.Runtime/Match/Tanks/GamePlayerNamesManager.h"
#include "Common/ClientUtils.h"
#include "Common/DictionaryViews.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "Menu.Runtime/Match/Map/OnScreen.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
using Tank = BattleDataModel::Tank;

CLASS(GamePlayerNamesManager, eng::Component) {
  c.field("_template", &Self::_nameTemplate);
  c.field("_offset", &Self::_offset);
}

static constexpr float kFaint = 0.35f, kUsual = 0.85f;  // alpha of plates

bool GamePlayerNamesManager::IsShowPlayerName(Seen tank, bool showPlayerNames, bool alwaysShowPlayerNames) {
  return !tank.isDead && !tank.isLocalPlayer && (showPlayerNames || tank.isSameTeam) &&
         (!tank.isOverlapped || alwaysShowPlayerNames || tank.isSameTeam);
}
bool GamePlayerNamesManager::IsShown(const Tank& tank) const {
  const auto& settings = GlobalSettings::Instance();
  const bool show = settings.ShowPlayerNames(), always = settings.AlwaysShowPlayerNames();
  if (!tank)
    return false;
  const Tank mine = eng::the<BattleDataModel>().LocalPlayer();
  const Seen seen{.isDead = tank->TankStatus().onIsDead(),
                  .isLocalPlayer = tank->IsLocalPlayerReactive(),
                  .isOverlapped = tank->TankMoving().IsOverlapped(),
                  .isSameTeam = mine && Common::IsSameTeam(mine->TeamId(), tank->TeamId())};
  return IsShowPlayerName(seen, show, always);
}

// ---- plates
void GamePlayerNamesManager::becameActive() {
  Common::WithReactiveFilter(
      _show, eng::the<BattleDataModel>().Players, [this](const Tank& tank) { return IsShown(tank); }, _shown);
  _shown.each(
      _show, [this](const std::string&, const Tank& tank) { CreateView(tank); },
      [this](const std::string&, const Tank& tank) { DeleteView(tank); });
}
void GamePlayerNamesManager::becameInactive() {
  _show.clear();
  _shown.clear();
  while (!_plates.empty())
    DeleteView(_plates.back().tank);
}
void GamePlayerNamesManager::CreateView(const Tank& tank) {
  auto& view = *_pool->Get<InGamePlayerNameView>(*_nameTemplate);
  view.object().setParent(*_parent);
  view.SetName(tank->TankStatus().tankName());
  view.SetTeam(tank->TeamId(), _teamViewSettings->TintOf(tank->TeamId()));
  _plates.push_back({tank, &view});
  UpdatePosition(_plates.back());
}
void GamePlayerNamesManager::DeleteView(const Tank& tank) {
  const auto found = std::ranges::find(_plates, tank, &Plate::tank);
  if (found == _plates.end())
    return;
  const auto view = found->view;
  _plates.erase(found);
  if (view && _pool)
    _pool->Release(view->object());
}

void GamePlayerNamesManager::lateUpdate() {
  constexpr float kSeconds = 0.2f;  // from plain to faint
  const float most = static_cast<float>(eng::Context::current().clock.frameTime) * (kUsual - kFaint) / kSeconds;
  for (const Plate& plate : _plates)
    if (plate.tank && plate.view) {
      UpdatePosition(plate);
      eng::Group& group = eng::Group::of(plate.view->object());
      const float change = (CoversATank(plate) ? kFaint : kUsual) - group.alpha;
      group.alpha = group.alpha + std::clamp(change, -most, most);
    }
}
// Above the tank and the flag that it carries, or below it where the field ends.
void GamePlayerNamesManager::UpdatePosition(const Plate& plate) const {
  constexpr float kFlag = 18;  // units by which one stands higher than a tank's plate
  eng::Layout& mark = eng::Layout::of(plate.view->object());
  const eng::Vec3 tank = plate.tank->object().worldPosition();
  const float raised = plate.tank->TankStatus().HasFlag() ? kFlag : 0;
  const float top = _camera->toScreen(tank + _offset).y + (mark.size().y + raised) * eng::the<eng::Screen>().scale();
  const bool isAbove = top <= std::min(eng::the<eng::Screen>().size().y, _camera->toScreen({}).y);
  const float aside = ShiftIntoField(*_camera, tank, mark.size().x);
  plate.view->ShowPointer(isAbove, -aside);
  if (isAbove)
    PlaceOnScreen(mark, *_camera, tank + _offset, {aside, raised});
  else
    PlaceOnScreen(mark, *_camera, tank + _offset * -1, {aside, -mark.size().y});
}
bool GamePlayerNamesManager::CoversATank(const Plate& plate) const {
  const auto corners = eng::Layout::of(plate.view->object()).corners();
  const eng::Vec2 low = _camera->toWorld(corners[0]), high = _camera->toWorld(corners[2]);
  constexpr float kHalf = 1.8f;  // of a tank's picture
  for (const auto& [id, other] : eng::the<BattleDataModel>().Players) {
    if (!other || other == plate.tank || other->TankStatus().isDead())
      continue;
    const eng::Vec2 at = other->object().worldPosition();
    if (at.x + kHalf > low.x && at.x - kHalf < high.x && at.y + kHalf > low.y && at.y - kHalf < high.y)
      return true;
  }
  return false;
}
}  // namespace Quarnel::Menu
