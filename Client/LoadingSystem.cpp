#include "Client/LoadingSystem.h"

namespace Quarnel::Client {
void LoadingSystem::Refresh() {
  if (Loaded().kind == LoadState::Failed)
    Loaded = LoadState();
  _load = LoadAsync();
}
Task<> LoadingSystem::LoadAsync() {
  try {
    co_await RefreshAsync();
  } catch (const std::exception&) {
    TellFailure(std::current_exception());
    throw;
  }
  Loaded = LoadState{LoadState::Here};
}
void LoadingSystem::TellFailure(std::exception_ptr failure) {
  if (Loaded().kind != LoadState::Here)
    Loaded = LoadState{LoadState::Failed, failure};
}
void LoadingSystem::Forget() {
  _load.cancel();
  Loaded = LoadState();
}
}  // namespace Quarnel::Client
