// A panel that slides out of the right edge, over the screens, and in again: by its button, a press elsewhere, the
// escape key, or what is chosen in it.
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class SideMenuView : public eng::Component {
  DESCRIBED(SideMenuView)
 public:
  eng::Property<bool> Showed;
  void SwitchSideMenu() { Show(!Showed()); }
  void Hide();

 protected:
  void created() override;
  void becameInactive() override;  // at the latest with the screens over which it lies

 private:
  void Show(bool shows);
  eng::Part<eng::HitArea> _back{this, "back"};
  eng::Part<eng::Layout> _content{this, "content"};
  eng::TweenSlot _moving;
  eng::Subscriptions _whileShown;
};
}  // namespace Quarnel::Menu
