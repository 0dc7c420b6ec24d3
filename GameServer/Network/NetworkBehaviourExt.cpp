#include "GameServer/Network/NetworkBehaviourExt.h"
#include "Engine/Net/Describe.h"
#include "GameServer/Network/NetworkClientManager.h"

namespace Quarnel::GameServer {
CLASS(NetworkBehaviourExt, eng::NetComponent) {}

void NetworkBehaviourExt::startedOnClient() {
  _startClient.cancel();
  if (!tryToStart())
    _startClient = untilDestroyed(waitForStart());
}
bool NetworkBehaviourExt::tryToStart() {
  if (!IsReadyStartClient())
    return false;
  OnStartClientExt();
  return true;
}
eng::Task<> NetworkBehaviourExt::waitForStart() {
  do
    co_await eng::networkRead();
  while (!IsReadyStartClient());
  _startClient = eng::Task<>();  // from here on it has started: a stop runs the stop hook
  OnStartClientExt();
}
void NetworkBehaviourExt::stoppedOnClient() {
  if (_startClient.running()) {
    _startClient.cancel();
    _onClientStartActions.clear();
  } else
    OnStopClientExt();
}
void NetworkBehaviourExt::OnStartClientExt() {
  eng::the<NetworkClientManager>().OnStartClient(*this);
  for (auto& action : std::exchange(_onClientStartActions, {}))
    action();
  _clientStarted = true;
}
void NetworkBehaviourExt::OnStopClientExt() {
  _clientStarted = false;
  eng::the<NetworkClientManager>().OnStopClient(*this);
  _onClientStartActions.clear();
}
void NetworkBehaviourExt::InvokeActionAfterClientStart(std::function<void()> action) {
  if (_startClient.running())
    _onClientStartActions.push_back(std::move(action));
  else if (action)
    action();
}
}  // namespace Quarnel::GameServer
