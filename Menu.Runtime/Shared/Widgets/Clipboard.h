#pragma once
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class Clipboard : public Common::Singleton<Clipboard> {  // of the system: Clipboard::Instance().CopyToClipboard(text)
  DESCRIBED(Clipboard)
 public:
  void CopyToClipboard(const std::string& text);
};
}  // namespace Quarnel::Menu
