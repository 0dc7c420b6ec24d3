#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
CLASS(NotificationQueueManager, eng::Component) {}

void NotificationQueueManager::Rest(bool yes) {
  _rests = yes;
  EnsureInitialized();
}
void NotificationQueueManager::Forget() {
  const auto gone = std::exchange(_queue, {});  // whoever waits for one may add another
}
void NotificationQueueManager::EnsureInitialized() {
  if (!_inProgress)
    run(RunAsync());
}
eng::Task<> NotificationQueueManager::RunAsync() {
  _inProgress = true;
  while (!_rests && !_queue.empty() && alive()) {
    if (ModalWindow::AnyOpen()) {  // such as the offer of a group, which runs out
      co_await eng::until([] { return !ModalWindow::AnyOpen(); });
      continue;
    }
    const Entry entry = std::move(_queue.front());
    _queue.pop_front();
    co_await entry();
  }
  _inProgress = false;
}
}  // namespace Quarnel::Menu
