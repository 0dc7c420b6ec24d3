// The parts of a tank, and points to place on them: <object use="menu/economy/tank-parts.xml"/>. Points count once they
// are applied. Those that are not go when another tank is shown, or when its points have changed.
#pragma once
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/TankStats.h"
#include "Menu.Runtime/Shell/Windows/WaitingSign.h"

namespace Quarnel::Menu {
class TankStatEditRowView : public eng::Component {
  DESCRIBED(TankStatEditRowView)
 public:
  // `prepared` points are placed, but not applied.
  void Setup(const Api::TankDto& tank, int prepared);
  void SetButtons(bool anywhere, bool plus, bool minus);  // `anywhere`: some row has one, so all leave room for them

  TankPartType Part = TankPartType::Body;  // set by the template

 private:
  void created() override;
  eng::Part<eng::Label> _pointsUsedText{this, "points"}, _stat1ValueText{this, "value1"},
      _stat2ValueText{this, "value2"}, _statPerPoint1ValueText{this, "per-point1"},
      _statPerPoint2ValueText{this, "per-point2"};
  eng::Part<eng::Button> _plusButton{this, "plus"}, _minusButton{this, "minus"};
  eng::Part<eng::SceneObject> _room{this, "room"};
};

class TankCharacteristicsView : public eng::Component {
  DESCRIBED(TankCharacteristicsView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank);
  void Place(TankPartType part, int points);  // or takes them back

 protected:
  void display() override;

 private:
  using Points = std::array<int, 4>;  // by part
  int PointsLeft() const;
  bool CanPlace(TankPartType part) const;
  void Apply();
  void LevelUp();
  eng::Property<eng::Shared<Api::TankDto>> _data;
  eng::Property<Points> _prepared;
  eng::Part<eng::Label> _pointsAvailableText{this, "points-left"}, _availableForUpdateText{this, "levels"};
  eng::Part<eng::Button> _applyPointsButton{this, "apply"};
  eng::Part<eng::SceneObject> _upgradeBlock{this, "upgrade"}, _freeTankBlock{this, "free"},
      _noFreeTankBlock{this, "paid"}, _room{this, "points-room"};
};
}  // namespace Quarnel::Menu
