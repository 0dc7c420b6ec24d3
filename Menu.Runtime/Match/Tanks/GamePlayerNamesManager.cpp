#include "Menu.Runtime/Match/Tanks/GamePlayerNamesManager.h"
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

static constexpr float kUsual = 0.85f;  // alpha of plates

bool GamePlayerNamesManager::IsShowPlayerName(Seen tank, bool showPlayerNames, bool alwaysShowPlayerNames) {
  return !tank.isDead && !tank.isLocalPlayer && (showPlayerNames || tank.isSameTeam) &&
         (!tank.isOverlapped || alwaysShowPlayerNames || tank.isSameTeam);
}
bool GamePlayerNamesManager::IsShown(const Tank& tank) const {
  const auto& settings = GlobalSettings::Instance();
  const bool show = settings.ShowPlayerNames(), always = settings.AlwaysShowPlayerNames();
  if (!tank)
    return false;
  const Seen seen{.isDead = tank->TankStatus().onIsDead(),
                  .isLocalPlayer = tank->IsLocalPlayerReactive(),
                  .isOverlapped = tank->TankMoving().IsOverlapped(),
                  .isSameTeam = eng::the<BattleDataModel>().IsFriend(*tank)};
  return IsShowPlayerName(seen, show, always);
}

static float FlagHeight(const GameServer::NetworkTank& tank) {  // by which one stands higher than a tank's plate
  return tank.TankStatus().HasFlag() ? 18 : 0;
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
  constexpr float kSeconds = 0.2f;  // from shown to hidden
  const float frameTime = static_cast<float>(eng::Context::current().clock.frameTime);
  const float most = frameTime * kUsual / kSeconds;
  LiftPlates(frameTime);
  for (const Plate& plate : _plates)
    if (plate.tank && plate.view) {
      UpdatePosition(plate);
      eng::Group& group = eng::Group::of(plate.view->object());
      const float change = AlphaOf(plate) - group.alpha;
      group.alpha = group.alpha + std::clamp(change, -most, most);
    }
}
// Where tanks stand side by side, each plate lies above those that were there before it.
void GamePlayerNamesManager::LiftPlates(float frameTime) {
  constexpr float kGap = 6, kSpeed = 250;  // units, and units a second
  constexpr float kPad = 8;                // beside a name: there one plate may cover another
  for (auto plate = _plates.begin(); plate != _plates.end(); ++plate) {
    if (!plate->tank || !plate->view)
      continue;
    const eng::Vec3 tank = plate->tank->object().worldPosition();
    const eng::Vec2 size = eng::Layout::of(plate->view->object()).size();
    const eng::Vec2 at = _camera->toScreen(tank + _offset) * (1 / eng::the<eng::Screen>().scale());
    const float usual = at.y + FlagHeight(*plate->tank);
    const float middle = at.x + ShiftIntoField(*_camera, tank, size.x), width = size.x - 2 * kPad;
    plate->place = {middle - width / 2, usual, width, size.y + kGap};
    const auto inTheWay = [&] {
      return std::find_if(_plates.begin(), plate, [&](const Plate& p) { return p.place.overlaps(plate->place); });
    };
    for (auto other = inTheWay(); other != plate; other = inTheWay())
      plate->place.y = other->place.top();
    plate->lift += std::clamp(plate->place.y - usual - plate->lift, -kSpeed * frameTime, kSpeed * frameTime);
  }
}
// Above the tank and the flag that it carries, or below it where the field ends.
void GamePlayerNamesManager::UpdatePosition(const Plate& plate) const {
  eng::Layout& mark = eng::Layout::of(plate.view->object());
  const eng::Vec3 tank = plate.tank->object().worldPosition();
  const float scale = eng::the<eng::Screen>().scale(), flag = FlagHeight(*plate.tank);
  const float room = std::min(eng::the<eng::Screen>().size().y, _camera->toScreen({}).y) -
                     _camera->toScreen(tank + _offset).y - (mark.size().y + flag) * scale;
  const float aside = ShiftIntoField(*_camera, tank, mark.size().x);
  const bool isAbove = room >= plate.lift * scale;
  plate.view->ShowPointer(isAbove, -aside);
  if (isAbove)
    PlaceOnScreen(mark, *_camera, tank + _offset, {aside, flag + plate.lift});
  else  // where all plates hang below their tanks, those side by side still lie one above the other
    PlaceOnScreen(mark, *_camera, tank + _offset * -1, {aside, -mark.size().y - (room < 0 ? plate.lift : 0)});
}
// A name goes while it would cover a tank; those of friends stay, faint.
float GamePlayerNamesManager::AlphaOf(const Plate& plate) const {
  constexpr float kFaint = 0.6f;  // one reads it, and sees the tank below
  if (!CoversATank(plate))
    return kUsual;
  return eng::the<BattleDataModel>().IsFriend(*plate.tank) ? kFaint : 0;
}
bool GamePlayerNamesManager::CoversATank(const Plate& plate) const {
  const auto corners = eng::Layout::of(plate.view->object()).corners();
  const eng::Vec2 low = _camera->toWorld(corners[0]), high = _camera->toWorld(corners[2]);
  constexpr float kHalf = 1.8f;  // of a tank's picture
  const auto& model = eng::the<BattleDataModel>();
  for (const auto& [id, other] : model.Players) {
    if (!other || other == plate.tank || !model.IsSeen(*other))  // or a name that goes would betray a hidden tank
      continue;
    const eng::Vec2 at = other->object().worldPosition();
    if (at.x + kHalf > low.x && at.x - kHalf < high.x && at.y + kHalf > low.y && at.y - kHalf < high.y)
      return true;
  }
  return false;
}
}  // namespace Quarnel::Menu
