#include "Menu.Runtime/Match/Field/GameDamagePopupManager.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Field/OnScreen.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(GameDamagePopupManager, eng::Component, "Quarnel.Menu.Scripts.Runtime.Match.GameDamagePopupManager") {
  c.field("_pool", &Self::_pool).field("_root", &Self::_root).field("_camera", &Self::_camera);
  c.field("_template", &Self::_popupTemplate);
}
void GameDamagePopupManager::becameActive() {
  on(eng::the<BattleDataModel>().GameEvents, [this](const GameServer::TankGameEvent& event) {
    if (const auto* damage = std::get_if<GameServer::TankDamageEvent>(&event.Data); damage && event.Tank)
      OnDamageEvent(*event.Tank, *damage);
  });
}
void GameDamagePopupManager::OnDamageEvent(GameServer::NetworkTank& tank, const GameServer::TankDamageEvent& damage) {
  if (!GlobalSettings::Instance().ShowDamage())
    return;
  auto& popup = *_pool->Get<GameDamagePopupView>(*_popupTemplate);
  const auto end = [release = _pool->Releasing(popup.object()), &popup] {
    popup.Clear();
    release();
  };
  popup.object().setParent(*_root);
  if (!PlaceOnScreen(eng::Layout::of(popup.object()), *_camera, tank.object().worldPosition()))
    return end();
  popup.SetValue(damage.damage, damage.crit);
  popup.Play(end);
}
}  // namespace Quarnel::Menu
