/*
 * Picks a placement index from the size of its own object and passes it to the targets. The size
 * is checked on activation and at each resize, and the targets hear of it only when the index
 * differs from the one applied last. The specialisation at the end reads conditions from template
 * text.
 */
#include "Menu.Runtime/Shared/Widgets/LayoutChangeByScreenRatio.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(LayoutChangeByScreenRatio, eng::Component) {
  c.field("targets", &Self::targets).field("conditions", &Self::conditions);
  c.field("defaultIndex", &Self::defaultIndex);
}
int LayoutChangeByScreenRatio::IndexFor(eng::Vec2 size, const std::vector<Condition>& conditions, int defaultIndex) {
  for (const Condition& c : conditions) {
    const float measured = c.what == What::Width ? size.x : size.y, limit = static_cast<float>(c.value);
    // Both comparisons are strict: "width < 800: 1" holds at 799 but not at 800.
    if (c.op == Op::GT ? measured > limit : measured < limit)
      return c.applyIndex;
  }
  return defaultIndex;
}
void LayoutChangeByScreenRatio::becameActive() {
  eng::Layout& layout = eng::Layout::of(object());
  // Reports only later changes, so the present size is applied separately below.
  on(layout.resized, [this](eng::Vec2 size) { Apply(size); });
  Apply(layout.size());
}
void LayoutChangeByScreenRatio::Apply(eng::Vec2 size) {
  _latestIndex = IndexFor(size, conditions, defaultIndex);
  // A nested call just leaves its index in _latestIndex and returns.
  if (std::exchange(_applies, true))  // a target that moves may settle the size of this: the loop below goes on
    return;
  // Each round notes the index it applies and runs again if a target has caused another one
  // meanwhile.
  while (std::exchange(_applied, _latestIndex) != _latestIndex)
    for (const auto& target : targets)
      if (target)
        target->ApplyState(_applied);
  _applies = false;
}
}  // namespace Quarnel::Menu

using Condition = Quarnel::Menu::LayoutChangeByScreenRatio::Condition;
bool eng::TextOf<Condition>::read(const Reading&, std::string_view text, Condition& value) {
  const auto words = split(text, ' ');
  // Exactly four words with single spaces, the colon attached to the limit.
  if (words.size() != 4 || !words[2].ends_with(':'))
    return false;
  const auto limit = numberIn<int>(words[2].substr(0, words[2].size() - 1)), index = numberIn<int>(words[3]);
  const bool isWidth = words[0] == "width", isBelow = words[1] == "<";
  if (!limit || !index || (!isWidth && words[0] != "height") || (!isBelow && words[1] != ">"))
    return false;
  using Menu = Quarnel::Menu::LayoutChangeByScreenRatio;
  // Written only once everything has been checked, so a failed read leaves value as it was.
  value = {isWidth ? Menu::What::Width : Menu::What::Height, isBelow ? Menu::Op::LT : Menu::Op::GT, *limit, *index};
  return true;
}
