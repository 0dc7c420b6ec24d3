/*
 * Recognises fast runs of clicks or presses, and presses that last, on the hit area of a widget.
 * Runs are counted by one kind of handler, subscribed to either event; long presses start a wait
 * for each pointer, which the release drops. The state lives in the handlers, so each subscription
 * counts on its own.
 */
#include "Menu.Runtime/Shared/Widgets/MultiClick.h"
#include <map>
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Menu {
using eng::PointerEvent;

static double Now() { return eng::Context::current().clock.realTime; }
static auto Counter(int count, double interval, std::function<void()> handler) {
  return [=, run = 1, last = Now()](const PointerEvent&) mutable {  // one right after the beginning is a second one
    run = Now() - std::exchange(last, Now()) < interval ? run + 1 : 1;
    // Equality calls the handler once in a run: with a count of 3, the fourth fast click makes the
    // run 4 and calls nothing, until a longer pause sets it back to 1.
    if (run == count)
      handler();
  };
}
void OnClicks(eng::Subscriptions& owner, eng::Widget& widget, int count, double interval,
              std::function<void()> handler) {
  owner.on(eng::HitArea::of(widget.object()).click, Counter(count, interval, std::move(handler)));
}
void OnPresses(eng::Subscriptions& owner, eng::Widget& widget, int count, double interval,
               std::function<void()> handler) {
  owner.on(eng::HitArea::of(widget.object()).down, Counter(count, interval, std::move(handler)));
}

using TapHandler = std::shared_ptr<std::function<void(const PointerEvent&)>>;
static eng::Task<> TellAfter(double seconds, PointerEvent press, TapHandler handler) {
  co_await eng::realDelay(seconds);
  (*handler)(press);
}
void OnLongTap(eng::Subscriptions& owner, eng::Widget& widget, double seconds,
               std::function<void(const PointerEvent&)> handler) {
  auto& area = eng::HitArea::of(widget.object());
  const auto shared = std::make_shared<std::function<void(const PointerEvent&)>>(std::move(handler));
  // Shared, since both handlers below must reach the same map: a release erases the wait that the
  // press has stored.
  const auto presses = std::make_shared<std::map<int, eng::Latest>>();  // by their pointers
  owner.on(area.down,
           [=](const PointerEvent& press) { (*presses)[press.pointer] = TellAfter(seconds, press, shared); });
  owner.on(area.up, [=](const PointerEvent& end) { presses->erase(end.pointer); });
}
}  // namespace Quarnel::Menu
