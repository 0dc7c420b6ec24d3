#include "Client/LoadingSystem.h"
#include "Client/UntilAnswered.h"

namespace Quarnel::Client {
void LoadingSystem::Refresh() {
  if (Loaded().kind == LoadState::Failed)
    Loaded = LoadState();
  _load = LoadAsync();
}
static Task<> Fail(std::exception_ptr failure) {
  std::rethrow_exception(failure);
  co_return;
}
Task<> LoadingSystem::LoadAsync() {
  try {
    co_await UntilAnswered([this] { return RefreshAsync(); },
                           [this](const std::exception_ptr& failure) {
                             TellFailure(failure);
                             if (_failures++ == 0)
                               Fail(failure).forget();  // the player hears of the first one
                           });
  } catch (const std::exception&) {
    TellFailure(std::current_exception());
    throw;
  }
  _failures = 0;
  Loaded = LoadState{LoadState::Here};
}
void LoadingSystem::StopLoading() {
  _failures += _load.running();  // counts as failed: else a line that keeps breaking would start it at once each time
  _load.cancel();
}
void LoadingSystem::TellFailure(std::exception_ptr failure) {
  if (Loaded().kind != LoadState::Here)
    Loaded = LoadState{LoadState::Failed, failure};
}
void LoadingSystem::Forget() {
  _load.cancel();
  _failures = 0;
  Loaded = LoadState();
}
}  // namespace Quarnel::Client
