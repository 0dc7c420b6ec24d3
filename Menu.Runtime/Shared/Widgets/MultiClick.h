// Clicks that follow one another fast, and presses that last.
#pragma once
#include "Engine/Ui/HitArea.h"

namespace Quarnel::Menu {
// Calls `handler` once a run of clicks, each less than `interval` seconds after the one before, has reached `count`.
void OnClicks(eng::Subscriptions& owner, eng::Widget& widget, int count, double interval,
              std::function<void()> handler);
// The same for presses, whether or not they become clicks.
void OnPresses(eng::Subscriptions& owner, eng::Widget& widget, int count, double interval,
               std::function<void()> handler);
// Calls `handler` when a press has lasted for `seconds`.
void OnLongTap(eng::Subscriptions& owner, eng::Widget& widget, double seconds,
               std::function<void(const eng::PointerEvent&)> handler);
}  // namespace Quarnel::Menu
