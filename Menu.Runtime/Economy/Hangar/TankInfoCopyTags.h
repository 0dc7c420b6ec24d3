#pragma once
#include "Menu.Runtime/Shell/Windows/CopyToClipboardBase.h"

namespace Quarnel::Menu {
class TankInfoCopyTags : public CopyToClipboardBase {  // on a button beside the tags of a tank
  DESCRIBED(TankInfoCopyTags)
 public:
  Api::Text Tags;

 protected:
  Api::Text Text() const override { return Tags; }
  std::string Description() const override { return "tags"; }
};
}  // namespace Quarnel::Menu
