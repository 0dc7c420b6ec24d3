/*
 * Splits the whole seconds left until a stored moment into six digits, each shown by a view of its
 * own. SetDelay stores the moment, then each update shows what is left until that is zero.
 */
#include "Menu.Runtime/Shared/Widgets/UITimer.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(UITimer, eng::Component) {}

static double Now() { return eng::Context::current().clock.realTime; }

void UITimer::SetDelay(double seconds, bool animated) {
  _end = Now() + std::max(0., seconds);
  Show(static_cast<int>(std::max(0., seconds)), animated);
}
void UITimer::update() {
  // Does nothing before the first SetDelay, while `_shown` is -1, nor once zero is reached.
  if (_shown > 0)
    Show(static_cast<int>(std::max(0., _end - Now())), true);
}
void UITimer::Show(int seconds, bool animated) {
  if (std::exchange(_shown, seconds) == seconds)
    return;
  // 3725 seconds give 1, 2 and 5, shown as 01:02:05.
  const int hours = seconds / 3600, minutes = seconds / 60 % 60, rest = seconds % 60;
  const std::pair<TextSwapView*, int> digits[] = {
      {_hours1View.get(), hours / 10},     {_hours2View.get(), hours % 10},  {_minutes1View.get(), minutes / 10},
      {_minutes2View.get(), minutes % 10}, {_seconds1View.get(), rest / 10}, {_seconds2View.get(), rest % 10}};
  for (const auto& [view, digit] : digits)
    view->SetText(std::to_string(digit), animated);
}
}  // namespace Quarnel::Menu
