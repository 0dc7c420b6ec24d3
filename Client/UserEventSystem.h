// The live events of the signed-in player. The stream opens again 5 s after it has broken, and at once when the player
// comes back to the program.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class UserEventSystem final : public AbstractSystem, Publishes<UserEventSystem> {
 public:
  Stream<UserEvent> Events;
  Property<bool> Connected;  // from the first event of a connection until its end

  Stream<std::exception_ptr> CannotConnect;  // each time it has tried in vain, or the connection has broken

  void Dispose();  // the program ends

 private:
  void OnInit() override;
  void Restart();
  Task<> SubscribeToEventsAsync();
  Task<> ReadEventsAsync();  // of one connection
  eng::Latest _stream;
  bool _failureTold = false;  // a connection that can't be made is logged once
};
}  // namespace Quarnel::Client
