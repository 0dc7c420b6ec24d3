// A system that loads its data from the backend, tells how far that is, and can be asked again:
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
  void StopLoading() { _load.cancel(); }
  bool IsLoading() const { return _load.running(); }
  void Forget();  // the data belonged to a player who has signed out

 private:
  Task<> LoadAsync();
  eng::Latest _load;
};
}  // namespace Quarnel::Client
