#pragma once
#include "Engine/Scene/Tween.h"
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
  eng::Part<KillLogView> _view{this, "kill-card"};
  std::string _weaponBomb, _weaponAirStrike;    // pictures; these two lines: set by the template
  std::string _deathZoneImage, _deathZoneName;  // the killer, when nobody shot
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu
