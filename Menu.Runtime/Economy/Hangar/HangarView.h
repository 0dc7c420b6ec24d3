// The hangar: all tanks of the player, and the chosen one with what it is, can do, has done and wears. Who chooses a
// tank here chooses it for the next battle.
#pragma once
#include "Menu.Runtime/Economy/Hangar/TankCharacteristicsView.h"
#include "Menu.Runtime/Economy/Hangar/TankInfoView.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsEditView.h"
#include "Menu.Runtime/Economy/Hangar/TankStatistics.h"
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
  void becameActive() override;
  void display() override;

 private:
  eng::Shared<Api::TankDto> ShownTank() const;
  void SelectTank(int index);
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::ItemList> _allTanksView{this, "tanks"};
  eng::Part<TankInfoView> _tankInfo{this, "info"};
  eng::Part<TankCharacteristicsView> _tankCharacteristics{this, "parts-page"};
  eng::Part<TankStatistics> _tankStatistics{this, "record-page"};
  eng::Part<TankStarsEditView> _tankStarsEditView{this, "stars-page"};
  eng::Part<eng::SceneObject> _hangar{this, "hangar"}, _noTanks{this, "no-tanks"};
};
}  // namespace Quarnel::Menu
