// Tells after a match what has become of the tanks: worn, ready for a level, or of another rank. They are photographed
// while the search runs and when the match opens, and compared once the reward has gone.
//
// It stands on an object of its own and lives through both changes of scene.
#pragma once
#include "Api/Records/Tank.h"
#include "Common/Singleton.h"

namespace Quarnel::Menu {
class TankNotificationManager : public Common::Singleton<TankNotificationManager> {
  DESCRIBED(TankNotificationManager)
 public:
  void SaveSnapshots();
  void ProcessChanges();

  static constexpr int durabilityMarks[] = {0, 25, 50, 75};
  // The mark that it has fallen past; none if it has risen, or stayed between two.
  static std::optional<int> PassedMark(int before, int now);

 protected:
  void OnCreated() override;

 private:
  struct TankSnapshot {
    int durability = 0, levelAvailable = 0, rank = 0;
  };
  using Snapshots = std::map<std::string, TankSnapshot>;
  static Snapshots TakeSnapshots();
  Snapshots _snapshots;
  std::map<std::string, int> _rankNotifications;  // queued for each tank so far
};
}  // namespace Quarnel::Menu
