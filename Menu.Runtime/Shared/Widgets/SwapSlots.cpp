/*
 * Changes which of several layouts at one place is seen, with a sequence that collapses, fades or
 * rolls the old and the new one. Show stops the running swap, sets the slots up anew, builds the
 * sequence and keeps it in `_tween` for the next call to stop. Init has to come first, as there
 * are no slots before it.
 */
#include "Menu.Runtime/Shared/Widgets/SwapSlots.h"
#include "Common/ListExtensions.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Ui/Group.h"

namespace Quarnel::Menu {
using eng::Layout;

static eng::Tween ScaleDown(Layout* slot, float to, double seconds) {
  return eng::tween(
      slot, [](Layout& l) { return l.scale().y; }, [](Layout& l, float y) { l.scale = {l.scale().x, y}; }, to, seconds);
}
static eng::Tween Fade(Layout* slot, float to, double seconds) {
  return eng::tween(&eng::Group::of(slot->object()), &eng::Group::alpha, to, seconds);
}
static eng::Tween Roll(Layout* slot, float to, double seconds) {
  return eng::tween(slot, &Layout::y, &Layout::setY, to, seconds);
}

void SwapSlots::Init(std::vector<eng::Ref<Layout>> slots) {
  if (!_slots.empty())
    return;
  _slots = std::move(slots);
  Common::HideAll(_slots);
}
Layout* SwapSlots::At(int index) const { return Common::GetOrDefault(_slots, index).get(); }

eng::Sequence SwapSlots::Show(int index, SwapAnimation animation, double seconds) {
  _tween.stop();
  // The exchange hands back the old index while storing the new one, so ActiveIndex tells the new
  // one while the move still runs. An index of -1 gives no slot, which hides the old one without a
  // successor.
  Layout *now = At(index), *before = At(std::exchange(_activeIndex, index));
  eng::Sequence course;
  for (const auto& slot : _slots)  // a swap that was stopped leaves its old one in sight
    if (slot != before)
      Common::Show(slot, slot == now);
  // Each slot begins as the kind of animation wants it; traces of another kind are undone.
  const auto begin = [&](Layout* slot, float scale, float alpha, float y) {
    if (!slot)
      return;
    slot->scale = {slot->scale().x, scale};
    eng::Group::of(slot->object()).alpha = alpha;
    if (slot->y() != y)
      slot->setY(y);
  };
  begin(before, 1, 1, 0);
  switch (animation) {
    case SwapAnimation::Collapse:
      begin(now, 0, 1, 0);
      // Appended, so the new slot opens only after the old one has closed: 0.5 seconds for each
      // make a move of 1 second. The other two kinds insert both halves at 0, where they run
      // together.
      if (before)
        course.append(ScaleDown(before, 0, seconds).ease(eng::Ease::Linear));
      if (now)
        course.append(ScaleDown(now, 1, seconds).ease(eng::Ease::Linear));
      break;
    case SwapAnimation::Fade:
      begin(now, 1, 0, 0);
      if (before)
        course.insert(0, Fade(before, 0, seconds).ease(eng::Ease::Linear));
      if (now)
        course.insert(0, Fade(now, 1, seconds).ease(eng::Ease::Linear));
      break;
    case SwapAnimation::Reel:
      begin(now, 1, 1, now ? now->size().y : 0);
      if (before)
        course.insert(0, Roll(before, -before->size().y, seconds));
      if (now)
        course.insert(0, Roll(now, 0, seconds));
      course.wait(seconds);
      break;
  }
  // Hidden only at the end, since it is still seen while it moves. Showing the same index again
  // must not hide it.
  if (before && before != now)
    course.call([slot = eng::Ref<Layout>(before)] { Common::Hide(slot); });
  _tween = course;
  if (seconds == 0)
    course.complete();
  return course;
}
}  // namespace Quarnel::Menu
