// Windows that tell what a battle has done to a tank.
#pragma once
#include "Api/Records/Tank.h"
#include "Menu.Runtime/Economy/Hangar/TankShortInfoView.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class TankNoticeWindow : public ModalWindow {  // its title and the tank; by itself for new levels
  DESCRIBED(TankNoticeWindow)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title);

 private:
  eng::Part<eng::Label> _title{this, "info/title"};
  eng::Part<TankShortInfoView> _tankShortInfoView{this, "info"};
};
class TankRankDialogView : public TankNoticeWindow {  // the old rank turns into the new one
  DESCRIBED(TankRankDialogView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title, int fromRank, int toRank);

 private:
  eng::Task<> SwapAsync();
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
  eng::Part<eng::Image> _fromRankImage{this, "from"}, _toRankImage{this, "to"};
  eng::Part<ItemSwapView> _rankSwapView{this, "ranks"};
};
class TankDurabilityDialogView : public TankNoticeWindow {
  DESCRIBED(TankDurabilityDialogView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank, const std::string& title);

 private:
  eng::Part<eng::Bar> _durabilitySliderImage{this, "durability-bar"};
  eng::Part<eng::Label> _durabilityText{this, "durability"};
};
}  // namespace Quarnel::Menu
