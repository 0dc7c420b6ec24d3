#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Plate.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class WaitPlayersWindow : public BattleDataModelViewBase {  // counts down to the start
  DESCRIBED(WaitPlayersWindow)
 public:
  static std::string TextOf(int seconds);

 protected:
  void becameActive() override;
  void display() override;
  void becameInactive() override { _fade.stop(); }

 private:
  eng::Part<eng::SceneObject> rootContent{this, "countdown"};
  eng::Part<eng::Label> timerLabel{this, "seconds-left"};
  eng::Part<eng::Plate> _backGraphic{this, "countdown-back"};
  eng::TweenSlot _fade;
  int _lastTimeToSoundTick = 0;
};
}  // namespace Quarnel::Menu
