#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class BattleTimerLabel : public BattleDataModelViewBase {  // the clock of the match
  DESCRIBED(BattleTimerLabel)
 public:
  static std::string TextOf(int seconds);  // "02:05"
  // Each of the last ten seconds, and each full minute on the way down.
  static bool IsAlarming(int previous, int current);

 protected:
  void becameActive() override;
  void becameInactive() override { _tween.stop(); }

 private:
  void FlashTimer();
  eng::Part<eng::Label> timerLabel{this, "time"};
  eng::Part<eng::SceneObject> _extraTime{this, "extra-time"};  // tells that the main period is over
  std::optional<int> _seconds;
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu
