// The tank for the next battle: a card of it, and arrows to the others. What is chosen here counts for the whole
// client.
#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Economy/Hangar/TankInfoCopyTags.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"

namespace Quarnel::Menu {
class TankInfoCardView : public eng::Component {
  DESCRIBED(TankInfoCardView)
 public:
  void Setup(const Api::TankDto& tank);

 private:
  eng::Part<RemotePicture> _tankIcon{this, "tank"}, _flag{this, "flag"};
  eng::Part<eng::Image> _rarity{this, "rarity"};
  eng::Part<eng::Label> _rarityText{this, "rarity-name"}, _name{this, "name"}, _armor{this, "armour"},
      _damage{this, "damage"}, _speed{this, "speed"}, _durabilityText{this, "durability"},
      _expPerDayText{this, "experience"};
  eng::Part<eng::Bar> _durabilitySlider{this, "durability-bar"}, _expPerDaySlider{this, "experience-bar"};
  eng::Part<TankInfoCopyTags> _copy{this, "copy"};
};

class TankSelectView : public eng::Component {
  DESCRIBED(TankSelectView)
 public:
  // Reactive. None when no tank may take part.
  eng::Shared<Api::TankDto> OnTankSelect() const;
  Api::Text SelectedTankId() const;
  int TankCount() const { return static_cast<int>(Tanks().size()); }
  void SetSelectFilter(bool onlyPaid) { _onlyPaid = onlyPaid; }

  void PreviousTank() { Step(-1); }
  void NextTank() { Step(1); }

 protected:
  void display() override;

 private:
  std::vector<eng::Shared<Api::TankDto>> Tanks() const;
  void Step(int by);
  void ShowHelp();
  eng::Property<bool> _onlyPaid;
  eng::TweenSlot _moveTween;
  eng::Part<TankInfoCardView> _selectedTankView{this, "card"};
  eng::Part<eng::SceneObject> _noSelectedTankView{this, "no-tank"}, _previous{this, "previous"}, _next{this, "next"};
};
}  // namespace Quarnel::Menu
