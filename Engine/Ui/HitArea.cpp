/*
 * Hands each pointer event to the followers of its kind and returns whether there were any; on
 * false, Interaction::bubble() goes on to the parent.
 */
#include "Engine/Ui/HitArea.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(HitArea, Widget) {
  c.field("down", &Self::down).field("up", &Self::up).field("click", &Self::click).field("drag", &Self::drag);
}
HitArea& HitArea::of(SceneObject& object) {
  HitArea* found = object.get<HitArea>();
  return found ? *found : object.add<HitArea>();
}
bool HitArea::pointer(const PointerEvent& event) {
  const auto tell = [&](const Event<PointerEvent>& to) {
    const bool heard = to.hasFollowers();
    to(event);
    return heard;
  };
  switch (event.kind) {
    case PointerEvent::Enter: return tell(enters);
    case PointerEvent::Leave: return tell(leaves);
    case PointerEvent::Down: {
      // A click comes only after some layout has taken the press, so followers of the later events
      // claim it even when nobody follows down.
      const bool wanted = up.hasFollowers() || click.hasFollowers() || drag.hasFollowers();
      return tell(down) || wanted;
    }
    case PointerEvent::Drag: return tell(drag);
    case PointerEvent::Up:
    case PointerEvent::Cancel: return tell(up);
    case PointerEvent::Click: return tell(click);
    case PointerEvent::Wheel: return tell(wheel);
  }
  return false;
}
}  // namespace eng
