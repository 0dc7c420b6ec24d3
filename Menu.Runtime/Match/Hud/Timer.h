#pragma once
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class Timer : public eng::Component {  // beside a label: a countdown by itself, which buttons of a template can work
  DESCRIBED(Timer)
 public:
  void SetTimerTime(int seconds) { _matchTime = seconds; }  // from the next reset on
  void StartTimer();
  void ResetTimer();
  void PauseTimer() { _needTimer = false; }
  void ResumeTimer() { _needTimer = true; }
  float TimerTime() const { return _remainingTime; }  // what is left, in seconds
 protected:
  void update() override;

 private:
  void Show(float seconds);
  // Set by the template:
  int _matchTime = 180, _timerStopTime = 0, _secondsPerMinute = 60;  // seconds
  std::string _timeFormat = "{:02}:{:02}";                           // of minutes and seconds
  float _remainingTime = 0;
  bool _needTimer = false;
};
}  // namespace Quarnel::Menu
