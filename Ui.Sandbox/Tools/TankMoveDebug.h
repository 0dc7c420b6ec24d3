#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class TankMoveDebug : public eng::Component {  // drives the tank on whose object it stands in a square
  DESCRIBED(TankMoveDebug)
 public:
  int delay = 1000;  // milliseconds for each side; set by the template

 protected:
  void started() override { run(drive()); }

 private:
  eng::Task<> drive();
};
}  // namespace Quarnel::Menu
