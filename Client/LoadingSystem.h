// A system that loads its data from the backend, again and again until there is an answer, tells how far that is, and
// can be asked at once:
//
//   if (_states->Show(*Game::Get<StoreSystem>(), isEmpty)) ...   // loading, "Try again", or the contents
#pragma once
#include "Client/AbstractSystem.h"
#include "Client/LoadState.h"

namespace Quarnel::Client {
class LoadingSystem : public AbstractSystem {
 public:
  eng::Owned<eng::PropertyView<LoadState>, LoadingSystem> Loaded;  // stays Here while the data is loaded anew
  virtual void Refresh();                                          // in place of a load that is running

 protected:
  virtual Task<> RefreshAsync() = 0;
  void TellFailure(std::exception_ptr failure);  // unless the data is here, if only an older one
  void StopLoading();
  bool IsLoading() const { return _load.running(); }     // also while it waits for the next attempt
  bool HasOftenFailed() const { return _failures > 2; }  // since the last answer, or since failures were forgotten
  void ForgetFailures() { _failures = 0; }
  void Forget();  // the data belonged to a player who has signed out

 private:
  Task<> LoadAsync();
  int _failures = 0;
  eng::Latest _load;
};
}  // namespace Quarnel::Client
