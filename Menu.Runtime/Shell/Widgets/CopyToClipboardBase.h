#pragma once
#include "Menu.Runtime/Shared/Widgets/MultiClick.h"

namespace Quarnel::Menu {
// What the player copies by a double tap on this object, or by one click if it is a button. A toast tells it.
class CopyToClipboardBase : public eng::Component {
  DESCRIBED(CopyToClipboardBase)
 public:
  virtual std::optional<std::string> Text() = 0;  // none: there is nothing to copy yet
  virtual std::string Description() = 0;          // what it is, for the toast

 protected:
  void created() override;  // whoever overrides it calls this one

 private:
  void Copy();
};

class UserCopyNickname : public CopyToClipboardBase {  // of who is signed in
  DESCRIBED(UserCopyNickname)
 public:
  std::optional<std::string> Text() override;
  std::string Description() override { return "username"; }
};
}  // namespace Quarnel::Menu
