#pragma once
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class CrashReportManager : public Common::Singleton<CrashReportManager> {  // crash reports tell who was playing
  DESCRIBED(CrashReportManager)
 protected:
  void display() override;
};
}  // namespace Quarnel::Menu
