// A screen is a frame on a stack and fills the place of that stack. `Menu.Runtime/README.md` shows one.
#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
// Something in a frame that can be open, such as a form. The escape key closes it before it leaves the frame.
class IClosedByEscape {
 public:
  virtual ~IClosedByEscape() = default;
  virtual bool CloseLatest() = 0;  // what was opened last; false: nothing is open
};

class FrameViewBase : public eng::Component, public IClosedByEscape {
  DESCRIBED(FrameViewBase)
 public:
  // Set by the template:
  bool stays = false;         // "back" does not leave it, since nothing lies below it
  bool leavesToLeft = false;  // slides out of sight when it is left
  bool takesNotices = true;   // else what opens by itself waits until it is left

  eng::Stream<> OnCloseRequested, OnClosed;
  void Close() { OnCloseRequested(); }  // its stack removes it

  // The rest of the route that opened it: "anna" of "profile/anna". Here that is the name of a tab,
  // as in "options/account". Comes before the frame is shown for the first time, and again when it is on top already.
  virtual void HandleRoute(const std::string& rest);

  // Told by the stack.
  virtual void OnActivate() {}    // it is on top now
  virtual void OnDeactivate() {}  // another one is, or it leaves
  virtual void OnDetach() { OnClosed(); }
  bool CloseLatest() override;  // here: asks the parts of the frame that are in sight

  eng::Layout& layout() const { return eng::Layout::of(object()); }
};

// One that lies below the top bar, which shows its title.
class TabbedFrameViewBase : public FrameViewBase {
  DESCRIBED(TabbedFrameViewBase)
 public:
  std::string term;  // "store": finds "store_title" and "store_help"; set by the template

  // Read by the top bar, also when they change. Without a help text there is no button for it.
  virtual std::string Title() const;
  virtual std::string Help() const;
};
}  // namespace Quarnel::Menu
