// The base of all replicated behaviours of a match that refer to others. On a client its own start work waits until
// what it refers to has arrived there.
#pragma once
#include <functional>
#include "Engine/Net/NetComponent.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::GameServer {
inline double now() { return eng::Context::current().clock.time; }  // seconds

class NetworkBehaviourExt : public eng::NetComponent {
  DESCRIBED(NetworkBehaviourExt)
 public:
  bool ClientStarted() const { return _clientStarted; }
  // Runs the action at the end of a client start that is still waiting, else at once. A stop forgets it.
  void InvokeActionAfterClientStart(std::function<void()> action);
  // Called between two uses of a pooled instance: drops listeners and whatever belongs to one use. Overrides call it
  // first.
  virtual void Clear() {}

 protected:
  // Asked every frame while it waits: cheap tests of references only.
  virtual bool IsReadyStartClient() { return true; }
  virtual void OnStartClientExt();  // overrides call it first
  virtual void OnStopClientExt();
  void startedOnClient() override;
  void stoppedOnClient() override;

 private:
  eng::Task<> waitForStart();
  bool tryToStart();
  std::vector<std::function<void()>> _onClientStartActions;
  eng::Latest _startClient;  // runs while a client start waits
  bool _clientStarted = false;
};
}  // namespace Quarnel::GameServer
