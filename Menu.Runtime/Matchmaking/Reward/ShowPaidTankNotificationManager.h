#pragma once
#include "Common/Singleton.h"

namespace Quarnel::Menu {
// Reminds a player who owns only free tanks to buy one, each time after so many battles; the backend tells how many.
class ShowPaidTankNotificationManager : public Common::Singleton<ShowPaidTankNotificationManager> {
  DESCRIBED(ShowPaidTankNotificationManager)
 public:
  static constexpr const char* PREFS_KEY = "free_battle_number";  // the battles since the last time
  void Process();                                                 // after a battle

 private:
  eng::Task<> ShowNotificationAsync();
};
}  // namespace Quarnel::Menu
