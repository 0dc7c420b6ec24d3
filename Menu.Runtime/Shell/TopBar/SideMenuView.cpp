/*
 * Slides a panel in and out through Show(). The object is active from the start of sliding in to
 * the end of sliding out, while Showed changes at once.
 */
#include "Menu.Runtime/Shell/TopBar/SideMenuView.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"

namespace Quarnel::Menu {
CLASS(SideMenuView, eng::Component) { c.operation<&Self::SwitchSideMenu>("SwitchSideMenu"); }

void SideMenuView::created() {
  on(_back->down, [this](const eng::PointerEvent&) { Hide(); });
  object().setActive(false);
}
// Ends a slide halfway too, so the panel is closed when its screens return.
void SideMenuView::becameInactive() {
  _whileShown.clear();
  _moving.stop();
  Showed = false;
  object().setActive(false);
}
void SideMenuView::Hide() {
  if (Showed())
    Show(false);
}
void SideMenuView::Show(bool shows) {
  constexpr double kSeconds = 0.2;
  eng::Group& back = eng::Group::of(_back->object());
  const float outside = _content->wantedSize().x;
  // Only a hidden panel is put at its start, one content width aside; one turned round midway goes
  // on from where it is.
  if (shows && !object().active()) {
    back.alpha = 0;
    _content->setX(outside);
  }
  Showed = shows;
  object().setActive(true);
  _whileShown.clear();
  if (shows)
    eng::the<eng::Focus>().onEscape(_whileShown, [this] { Hide(); });
  eng::Sequence move;
  move.append(eng::tween(_content.get(), &eng::Layout::x, &eng::Layout::setX, shows ? 0 : outside, kSeconds))
      .join(eng::tween(&back, &eng::Group::alpha, shows ? 1 : 0, kSeconds));
  if (!shows)
    move.call([this] { object().setActive(false); });
  move.inRealTime();
  _moving = move;
}
}  // namespace Quarnel::Menu
