#include "Menu.Runtime/Economy/Hangar/HangarView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
using Tank = eng::Shared<Api::TankDto>;
static Client::GarageSystem& TheGarage() { return *Client::Game::Get<Client::GarageSystem>(); }

CLASS(TankCard, eng::Component) {}
CLASS(HangarView, TabbedFrameViewBase) { c.operation<&Self::SelectTank>("SelectTank"); }

void TankCard::show(const Tank& tank) {
  constexpr const char* kFrames[] = {"frame-common", "frame-rare", "frame-legendary"};
  get<eng::Button>()->look = eng::lookOf(kFrames[std::clamp(tank->Rarity, 0, 2)]);
  _icon->Show(*tank);
  _level->text = tank->IsFree ? "" : std::to_string(tank->Level);
  _durability->text = fmt::format("{}/100", tank->Durability);
  _durability->colour = DurabilityColour(tank->Durability, "text");
  _wrench->colour = DurabilityColour(tank->Durability, "quiet");
  _fuelText->text = std::to_string(tank->Fuel);
  _paid->setActive(!tank->IsFree);
  _free->setActive(tank->IsFree);
}

Tank HangarView::ShownTank() const {
  const auto& garage = TheGarage();
  const Tank chosen = garage.GetTank(garage.SelectedTank());
  return chosen || garage.Tanks.size() == 0 ? chosen : garage.Tanks.begin()->second;
}
void HangarView::becameActive() {
  on([this] { return ShownTank() ? ShownTank()->UniqueId : Api::Text(); },
     [](const Api::Text& id) {
       if (id)
         TheGarage().SelectTank(id);
     });
}
void HangarView::display() {
  if (!_states->Show(TheGarage()))
    return;
  const Tank tank = ShownTank();
  _hangar->setActive(bool(tank));
  _noTanks->setActive(!tank);
  if (!tank)
    return;
  _allTanksView->show<TankCard>(SortedTanks(TheGarage().Tanks),
                                [&](const Tank& one) { return one->UniqueId == tank->UniqueId; });
  _tankInfo->Setup(tank);
  _tankCharacteristics->Setup(tank);
  _tankStatistics->Setup(*tank);
  _tankStarsEditView->Setup(*tank);
}
void HangarView::SelectTank(int index) {
  TheGarage().SelectTank(SortedTanks(TheGarage().Tanks)[static_cast<std::size_t>(index)]->UniqueId);
}
}  // namespace Quarnel::Menu
