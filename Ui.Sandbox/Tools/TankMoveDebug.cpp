#include "Engine/Scene/Component.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer/Tanks/NetworkTankMoving.h"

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

CLASS(TankMoveDebug, eng::Component) { c.field("delay", &Self::delay); }
eng::Task<> TankMoveDebug::drive() {
  using enum GameServer::Direction;
  for (;;)
    for (const auto direction : {Up, Right, Down, Left}) {
      get<GameServer::NetworkTankMoving>()->SetDirectionMove(direction);
      co_await eng::delay(delay / 1000.0);
    }
}
}  // namespace Quarnel::Menu
