// Shows contents, or why there are none: they are loading, have failed to load, or are empty.
//
//   <states name="states" fill="0" empty="No servers now" picture="hourglass" again="yes"> ... </states>
//
// All signs stand in the middle, or `rise` above it: below tabs that reads as the middle of the screen.
#pragma once
#include "Client/LoadingSystem.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Requests/Fetched.h"

namespace Quarnel::Menu {
class StatesView : public eng::Component {
  DESCRIBED(StatesView)
 public:
  // True when the contents are in sight, and worth filling.
  template <class T>
  bool Show(const Fetched<T>& of, bool isEmpty = false) {
    return Show(of.State(), isEmpty, [of] { of.AskAgain(); });
  }
  bool Show(Client::LoadingSystem& of, bool isEmpty = false) {  // one of the client's systems
    return Show(of.Loaded(), isEmpty, [&of] { of.Refresh(); });
  }
  bool Show(const Client::LoadState& state, bool isEmpty, std::function<void()> askAgain);

 private:
  void AskAgain();
  eng::Part<eng::SceneObject> _loading{this, "loading"}, _failed{this, "failed"}, _empty{this, "empty"},
      _content{this, "content"};
  eng::Part<eng::Label> _problem{this, "problem"};
  std::function<void()> _askAgain;
};
}  // namespace Quarnel::Menu
