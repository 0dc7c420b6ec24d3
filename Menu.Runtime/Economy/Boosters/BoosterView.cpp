#include "Menu.Runtime/Economy/Boosters/BoosterView.h"
#include "Api/Records/User.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(BoosterView, eng::Component) { c.field("kind", &Self::kind); }

void BoosterView::created() {
  _boosterType = Api::FromWireText<Api::BoosterType>(kind);
  if (const auto bullet = _bulletRepository->GetBulletByType(_boosterType)) {
    _icon->picture = bullet->icon;
    _name->text = bullet->name;
  }
}
int BoosterView::Count() const {
  const auto user = Client::Game::Get<Client::GarageSystem>()->User();
  return user ? GetBoostersCount(*user, _boosterType) : 0;
}
void BoosterView::display() { _count->text = ToStringFormat(Count()); }
}  // namespace Quarnel::Menu
