// The hangar: all tanks of the player, and the chosen one with what it is, can do, has done and wears. A tank
// that is chosen here is also the one for the next battle.
#include <ranges>
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/Rarity.h"
#include "Menu.Runtime/Economy/Hangar/TankCharacteristicsView.h"
#include "Menu.Runtime/Economy/Hangar/TankInfoView.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsEditView.h"
#include "Menu.Runtime/Economy/Hangar/TankStatistics.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
class TankCard : public eng::Component {
  DESCRIBED(TankCard)
 public:
  void show(const eng::Shared<Api::TankDto>& tank);

 private:
  eng::Part<RemotePicture> _icon{this, "tank"};
  eng::Part<eng::Label> _level{this, "level"}, _durability{this, "durability"}, _fuelText{this, "fuel"};
  eng::Part<eng::Image> _wrench{this, "wrench"};
  eng::Part<eng::SceneObject> _paid{this, "paid"}, _free{this, "free"};
};

class HangarView : public TabbedFrameViewBase {
  DESCRIBED(HangarView)
 protected:
  void created() override;
  void display() override;

 private:
  eng::Shared<Api::TankDto> ShownTank() const;
  void SelectTank(int index);
  std::vector<eng::Shared<Api::TankDto>> _tanks;  // as they are seen
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::ItemList> _allTanksView{this, "tanks"};
  eng::Part<TankInfoView> _tankInfo{this, "info"};
  eng::Part<TankCharacteristicsView> _tankCharacteristics{this, "parts-page"};
  eng::Part<TankStatistics> _tankStatistics{this, "record-page"};
  eng::Part<TankStarsEditView> _tankStarsEditView{this, "stars-page"};
  eng::Part<eng::SceneObject> _hangar{this, "hangar"}, _noTanks{this, "no-tanks"};
};

using Tank = eng::Shared<Api::TankDto>;
static Client::GarageSystem& TheGarage() { return *Client::Game::Get<Client::GarageSystem>(); }

CLASS(TankCard, eng::Component) {}
CLASS(HangarView, TabbedFrameViewBase) { c.operation<&Self::SelectTank>("SelectTank"); }

void TankCard::show(const Tank& tank) {
  get<eng::Button>()->look = eng::lookOf("frame-" + RarityName(tank->Rarity));
  _icon->Show(*tank);
  _level->text = tank->IsFree ? "" : std::to_string(tank->Level);
  _durability->text = fmt::format("{}/100", tank->Durability);
  _durability->colour = DurabilityColour(tank->Durability, "text");
  _wrench->colour = DurabilityColour(tank->Durability, "quiet");
  _fuelText->text = std::to_string(tank->Fuel);
  _paid->setActive(!tank->IsFree);
  _free->setActive(tank->IsFree);
}

Tank HangarView::ShownTank() const { return TheGarage().ChosenOf(TheGarage().Tanks | std::views::values); }
void HangarView::created() {
  on(_allTanksView->selected, [this](int index) {
    if (index >= 0)
      _allTanksView->reveal(static_cast<std::size_t>(index));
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
  TheGarage().SelectShown(tank);
  _tanks = SortedTanks(TheGarage().Tanks);
  _allTanksView->show<TankCard>(_tanks, [&](const Tank& one) { return one->UniqueId == tank->UniqueId; });
  _tankInfo->Setup(tank);
  _tankCharacteristics->Setup(tank);
  _tankStatistics->Setup(*tank);
  _tankStarsEditView->Setup(*tank);
}
void HangarView::SelectTank(int index) { TheGarage().SelectTank(_tanks[static_cast<std::size_t>(index)]->UniqueId); }
}  // namespace Quarnel::Menu
