// Copies a text at a double click on its object, or at one if that is a button, and says so. In templates
// <object name="tag"><UserCopyNickname/>...
#pragma once
#include "Api/Records/User.h"
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class CopyToClipboardBase : public eng::Component {
  DESCRIBED(CopyToClipboardBase)
 protected:
  void created() override;
  virtual Api::Text Text() const = 0;           // nothing happens when there is none
  virtual std::string Description() const = 0;  // "Copy ... to clipboard"

 private:
  void Copy() const;
};

class UserCopyNickname : public CopyToClipboardBase {
  DESCRIBED(UserCopyNickname)
 protected:
  Api::Text Text() const override;
  std::string Description() const override { return "username"; }
};
}  // namespace Quarnel::Menu
