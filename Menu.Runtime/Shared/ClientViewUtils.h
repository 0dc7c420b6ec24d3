// How numbers are written on all screens, and small helpers of views.
#pragma once
#include <algorithm>
#include "Api/Records/Tank.h"
#include "Api/Records/User.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/DropDown.h"

namespace Quarnel::Menu {
// ---- texts of numbers: groups of three digits with a blank between them
std::string ToStringFormat(int value);             // "1 234 567"
std::string TrimTrailingZeros(std::string value);  // "1.50" to "1.5", "2.00" to "2"
// Money. `minDigits` below 0: as many digits after the point as it has, up to 6, and `maxDigits` does not count; 0: a
// whole number; else between the two.
std::string FormatCurrencyValue(const eng::Decimal& value, int minDigits = -1, int maxDigits = 6);
// As the top bar shows it, and as the store counts what is missing: rounded down, since nobody has more than is shown.
eng::Decimal BalanceInHundredths(const eng::Decimal& balance);
std::string NormalizeStat(int rawStatValue, bool percent = false);  // of a tank, in thousandths: 1250 is "1.25"

// ---- tanks
std::string RarityName(int rarity);  // "rare": its colour, its sign "rarity-rare" and its frame "frame-rare"
struct TankDtoComparer {  // bought tanks come before free ones, then the rarer, then by their ids; none comes last
  bool operator()(const eng::Shared<Api::TankDto>& x, const eng::Shared<Api::TankDto>& y) const;
};
// Those of the garage, for a list: SortedTanks(garage.Tanks), or only some: SortedTanks(garage.Tanks,
// NotFreeTankFilter)
template <class Tanks, class F>
std::vector<eng::Shared<Api::TankDto>> SortedTanks(const Tanks& byId, F passes) {
  std::vector<eng::Shared<Api::TankDto>> tanks;
  for (const auto& [id, tank] : byId)
    if (passes(tank))
      tanks.push_back(tank);
  std::ranges::sort(tanks, TankDtoComparer());
  return tanks;
}
template <class Tanks>
std::vector<eng::Shared<Api::TankDto>> SortedTanks(const Tanks& byId) {
  return SortedTanks(byId, [](const auto&) { return true; });
}

// ---- views
// Replaces the texts of a list to choose from; the choice stays when they are those that it has.
inline void SyncOptions(eng::DropDown& dropdown, std::vector<std::string> options) {
  dropdown.setOptions(std::move(options));
}

// A button, or a group of widgets, can't be used until the task has ended. Two locks on one widget don't count: the
// first to end unlocks it. Nothing else may write `interactable`, so purchases and screens with a display() use Busy.
template <class Widget, class T>
eng::Task<T> LockInteractableAsync(eng::Ref<Widget> widget, eng::Task<T> task) {
  widget->interactable = false;
  std::exception_ptr failure;
  std::optional<std::conditional_t<std::is_void_v<T>, bool, T>> result;
  try {
    if constexpr (std::is_void_v<T>)
      co_await std::move(task);
    else
      result = co_await std::move(task);
  } catch (...) {
    failure = std::current_exception();
  }
  if (widget)
    widget->interactable = true;
  if (failure)
    std::rethrow_exception(failure);
  if constexpr (!std::is_void_v<T>)
    co_return std::move(*result);
}

// Shows the first `count` of `items`, which grows when there are too few and never shrinks.
template <class T, class F>
void SetActiveComponentsCount(std::vector<eng::Ref<T>>& items, const eng::Template& of, eng::SceneObject& parent,
                              std::size_t count, F onItemCreate) {
  for (std::size_t i = count; i < items.size(); ++i)
    items[i]->object().setActive(false);
  while (items.size() < count) {
    items.emplace_back(eng::Engine::current().make(of, &parent).get<T>());
    onItemCreate(*items.back());
  }
  for (std::size_t i = 0; i < count; ++i)
    items[i]->object().setActive(true);
}
}  // namespace Quarnel::Menu
