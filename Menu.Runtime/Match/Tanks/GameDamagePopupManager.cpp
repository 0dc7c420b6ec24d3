#include <algorithm>
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Map/OnScreen.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Tanks/GameDamagePopupView.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
class GameDamagePopupManager : public eng::Component {  // a number for each damage that a tank takes
  DESCRIBED(GameDamagePopupManager)
 protected:
  void becameActive() override;

 private:
  void OnDamageEvent(GameServer::NetworkTank& tank, const GameServer::TankDamageEvent& damage);
  eng::Vec2 OffsetFor(GameServer::NetworkTank& tank) const;  // beside it, clear of other tanks and numbers
  // Set by the template:
  const eng::Template* _popupTemplate = nullptr;
  eng::Vec2 _offset{64, 0};  // from the tank's middle, if there is room
  float _lineHeight = 34;

  eng::Part<GenericViewPool> _pool{this, "/"};
  eng::Part<eng::SceneObject> _root{this, "/Marks/damage"};
  eng::Part<eng::Camera> _camera{this, "/Camera"};
};

CLASS(GameDamagePopupManager, eng::Component) {
  c.field("_template", &Self::_popupTemplate).field("_offset", &Self::_offset).field("_lineHeight", &Self::_lineHeight);
}
void GameDamagePopupManager::becameActive() {
  on(eng::the<BattleDataModel>().GameEvents, [this](const GameServer::TankGameEvent& event) {
    if (const auto* damage = std::get_if<GameServer::TankDamageEvent>(&event.Data); damage && event.Tank)
      OnDamageEvent(*event.Tank, *damage);
  });
  on(eng::the<BattleDataModel>().Room, [this](const BattleDataModel::Room_&) {
    for (GameDamagePopupView* popup : _root->allBelow<GameDamagePopupView>())
      popup->End();
  });
}
void GameDamagePopupManager::OnDamageEvent(GameServer::NetworkTank& tank, const GameServer::TankDamageEvent& damage) {
  if (!GlobalSettings::Instance().ShowDamage())
    return;
  const eng::Vec2 offset = OffsetFor(tank);
  auto& popup = *_pool->Get<GameDamagePopupView>(*_popupTemplate);
  const auto end = [release = _pool->Releasing(popup.object()), &popup] {
    popup.Clear();
    release();
  };
  popup.object().setParent(*_root);
  if (!PlaceOnScreen(eng::Layout::of(popup.object()), *_camera, tank.object().worldPosition(), offset))
    return end();
  popup.of = &tank;
  popup.offset = offset;
  popup.SetValue(damage.damage, damage.crit);
  popup.Play(end);
}
eng::Vec2 GameDamagePopupManager::OffsetFor(GameServer::NetworkTank& tank) const {
  constexpr float kNumber = 80, kTank = 60;  // the widths of most
  const float scale = _camera->pixelsPerUnit / kUsualPixelsPerUnit, aside = _offset.x * scale;
  const auto place = [this](const GameServer::NetworkTank& of, eng::Vec2 from) {
    return _camera->toScreen(of.object().worldPosition()) * (1 / eng::the<eng::Screen>().scale()) + from;
  };
  const auto coversATank = [&](eng::Vec2 offset) {
    return std::ranges::any_of(eng::the<BattleDataModel>().Players, [&](const auto& player) {
      const BattleDataModel::Tank& other = player.second;
      if (!other || other.get() == &tank || other->TankStatus().isDead())
        return false;
      const eng::Vec2 apart = place(*other, {}) - place(tank, offset);
      return std::abs(apart.x) < (kNumber + kTank * scale) / 2 && std::abs(apart.y) < (_lineHeight + kTank * scale) / 2;
    });
  };
  const float shift = ShiftIntoField(*_camera, tank.object().worldPosition(), 2 * aside + kNumber);
  const eng::Vec2 right{aside, _offset.y}, left{-aside, _offset.y}, below{0, _offset.y - aside};
  eng::Vec2 offset = shift < 0 ? left : right;
  if (coversATank(offset))
    offset = shift == 0 && !coversATank(left) ? left : below;

  const auto shown = _root->allBelow<GameDamagePopupView>();
  const auto isTaken = [&](const GameDamagePopupView* view) {
    if (!view->of)
      return false;
    const eng::Vec2 apart = place(*view->of, view->offset) - place(tank, offset);
    return std::abs(apart.x) < kNumber && std::abs(apart.y) < _lineHeight;
  };
  for (std::size_t line = 0; line < shown.size() && std::ranges::any_of(shown, isTaken); ++line)
    offset.y -= _lineHeight;
  return offset;
}
}  // namespace Quarnel::Menu
