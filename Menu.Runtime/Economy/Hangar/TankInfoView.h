// The chosen tank with its state: <object use="menu/economy/tank-info.xml"/>.
#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Reactive/Shared.h"
#include "Menu.Runtime/Economy/Hangar/TankInfoCopyTags.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shared/Widgets/UITimer.h"

namespace Quarnel::Menu {
eng::Colour DurabilityColour(int percent, std::string_view whole);  // `whole` is the theme's colour above 75

class TankInfoView : public eng::Component {
  DESCRIBED(TankInfoView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank);

 private:
  void ShowFuel(const Api::TankDto& tank);
  void LevelUp();
  void Repair();
  void ShowEfficiencyHelp();
  void ShowRankHelp();
  eng::Shared<Api::TankDto> _data;
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
  eng::Part<RemotePicture> _iconImage{this, "tank"}, _flagImage{this, "flag"};
  eng::Part<eng::Image> _rarity{this, "rarity"}, _rankImage{this, "rank"}, _levelUpIcon{this, "level-up/icon"};
  eng::Part<eng::Label> _rarityText{this, "rarity-name"}, _nameText{this, "name"}, _tagsText{this, "tags"},
      _efficiencyText{this, "efficiency"}, _currentLevelText{this, "level"}, _experienceText{this, "experience"},
      _durabilityText{this, "durability"}, _fuelText{this, "fuel"};
  eng::Part<eng::Bar> _experienceSlider{this, "experience-bar"}, _durabilitySlider{this, "durability-bar"},
      _fuelSlider{this, "fuel-bar"};
  eng::Part<TankStarsView> _tankStarsView{this, "stars"};
  eng::Part<eng::Button> _levelUpButton{this, "level-up"}, _repairButton{this, "repair"};
  eng::Part<TankInfoCopyTags> _copy{this, "copy"};
  eng::Part<eng::SceneObject> _rankBlock{this, "rank-block"}, _fuelReset{this, "fuel-reset"};
  eng::Part<UITimer> _fuelResetTimer{this, "fuel-timer"};
};
}  // namespace Quarnel::Menu
