#include "Menu.Runtime/Match/Hud/Timer.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(Timer, eng::Component) {
  c.beside<eng::Label>().field("_matchTime", &Self::_matchTime).field("_timerStopTime", &Self::_timerStopTime);
  c.field("_secondsPerMinute", &Self::_secondsPerMinute).field("_timeFormat", &Self::_timeFormat);
  c.operation<&Self::StartTimer>("StartTimer").operation<&Self::ResetTimer>("ResetTimer");
  c.operation<&Self::PauseTimer>("PauseTimer").operation<&Self::ResumeTimer>("ResumeTimer");
}
void Timer::StartTimer() {
  ResetTimer();
  ResumeTimer();
}
void Timer::ResetTimer() {
  PauseTimer();
  _remainingTime = static_cast<float>(_matchTime);
  Show(0);
}
void Timer::update() {
  if (!_needTimer || _remainingTime < static_cast<float>(_timerStopTime))
    return;
  _remainingTime -= static_cast<float>(eng::Context::current().clock.frameTime);
  Show(std::max(0.f, _remainingTime));
}
void Timer::Show(float seconds) {
  const int whole = static_cast<int>(seconds);
  get<eng::Label>()->text =
      "Timer " + fmt::format(fmt::runtime(_timeFormat), whole / _secondsPerMinute, whole % _secondsPerMinute);
}
}  // namespace Quarnel::Menu
