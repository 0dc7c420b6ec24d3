#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Layout.h"
#include "Menu.Runtime/Match/Hud/GameKillViewManager.h"
#include "Menu.Runtime/Match/Hud/KillLogView.h"

namespace Quarnel::Menu {
class WhoKillMeView : public GameKillViewManager {  // tells who has destroyed the own tank, until it comes back
  DESCRIBED(WhoKillMeView)
 protected:
  void becameActive() override;
  void becameInactive() override { _tween.stop(); }
  void OnDeathEvent(const GameServer::NetworkTank& tank, const GameServer::TankDeathEvent& death) override;

 private:
  std::optional<KillLogView::Target> GetTarget(const GameServer::NetworkTank* tank) const;
  std::string GetWeaponSprite(GameServer::WeaponType type) const;
  void ShowBeauty();
  void HideBeauty();
  // Set by the template:
  std::string _weaponBomb, _weaponAirStrike;    // pictures
  std::string _deathZoneImage, _deathZoneName;  // the killer, when nobody shot

  eng::Part<KillLogView> _view{this, "kill-card"};
  eng::TweenSlot _tween;
};

using GameServer::NetworkTank;
using GameServer::WeaponType;

CLASS(WhoKillMeView, GameKillViewManager) {
  c.field("_weaponBomb", &Self::_weaponBomb).field("_weaponAirStrike", &Self::_weaponAirStrike);
  c.field("_deathZoneImage", &Self::_deathZoneImage).field("_deathZoneName", &Self::_deathZoneName);
}
static constexpr double kSeconds = 0.5;
static eng::Sequence ZoomAndFade(KillLogView& card, float to) {
  eng::Sequence both;
  both.append(eng::tween(&eng::Layout::of(card.object()), &eng::Layout::scale, eng::Vec2{to, to}, kSeconds));
  both.join(eng::tween(&eng::Group::of(card.object()), &eng::Group::alpha, to, kSeconds));
  return both;
}

void WhoKillMeView::becameActive() {
  GameKillViewManager::becameActive();
  on(battleDataModel().LocalPlayer, [this](const BattleDataModel::Tank&) {  // also when a new match begins
    _tween.stop();
    _view->object().setActive(false);
  });
  on(battleDataModel().GameEvents, [this](const GameServer::TankGameEvent& event) {
    if (event.Tank && event.Tank->isOwned() && std::holds_alternative<GameServer::ResurrectEvent>(event.Data))
      HideBeauty();
  });
}
void WhoKillMeView::OnDeathEvent(const NetworkTank& tank, const GameServer::TankDeathEvent& death) {
  if (!tank.isOwned())
    return;
  const auto killer = GetTarget(death.attacker.get()), victim = GetTarget(&tank);
  if (!killer || !victim)
    return;
  _view->Setup(*killer, *victim, GetWeaponSprite(death.weaponType));
  ShowBeauty();
}
std::optional<KillLogView::Target> WhoKillMeView::GetTarget(const NetworkTank* tank) const {
  if (!tank)
    return KillLogView::Target{.Name = _deathZoneName, .picture = _deathZoneImage};
  if (!tank->alive())
    return {};
  return KillLogView::Target{.Name = tank->TankStatus().tankName(), .imageUrl = tank->TankStatus().urlToTankSprite()};
}
std::string WhoKillMeView::GetWeaponSprite(WeaponType type) const {
  return type == WeaponType::Bomb ? _weaponBomb : type == WeaponType::AirStrike ? _weaponAirStrike : std::string();
}

void WhoKillMeView::ShowBeauty() {
  constexpr float kFrom = 10;
  _view->object().setActive(true);
  eng::Layout::of(_view->object()).scale = {kFrom, kFrom};
  eng::Group::of(_view->object()).alpha = 0;
  _tween = ZoomAndFade(*_view, 1);
}
void WhoKillMeView::HideBeauty() {
  _tween = ZoomAndFade(*_view, 0).call([card = eng::Ref<KillLogView>(_view)] { Common::Hide(card); });
}
}  // namespace Quarnel::Menu
