// Leads through the match's scene and out of it: hides the loader when the match begins, opens the settings over it,
// and returns to the menu once it is over or the player leaves.
//
// A guest has come without a menu, by the program's options. Nothing leads him away but the end of the program: when
// a match is over he waits for the host's next one.
#pragma once
#include "Menu.Runtime/Match/Hud/FinishMatchView.h"
#include "Menu.Runtime/Match/Hud/MatchTopBarView.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"

namespace Quarnel::Menu {
class MatchViewChanger : public FrameOpener {
  DESCRIBED(MatchViewChanger)
 public:
  static MatchViewChanger& Current() { return *eng::Engine::current().first<MatchViewChanger>(); }
  static bool HasResult();  // the match server has told this player's place; reactive
  void OpenBattleView() {}  // the battle is what one sees anyway
  FrameViewBase& OpenSettingsView() { return Open("options"); }

  enum class Why {
    GivesUp,       // the backend is told
    IsOver,        // for this player
    OthersPlayOn,  // another device has taken over: there is no result to wait for
  };
  void Leave(Why why);                       // a guest leaves the program, which he has begun with the match
  void Back();                               // asks first, while the match runs
  eng::Task<bool> MayLeaveAsync() override;  // asks while the match runs; "Yes" gives it up

 protected:
  void started() override;
  void display() override;

 private:
  eng::Task<> HideModalLoaderAsync();
  eng::Task<> GoToMainMenuAsyncAfterDelay();
  eng::Task<> BackAsync();
  eng::Task<bool> AskAsync();
  eng::Task<bool> _question;                                 // one for all that lead out: the player's keys, and links
  eng::Property<bool> _isOver, _hasSeenResult;               // of the match in sight; the latter only for guests
  eng::Property<eng::Ref<MatchTopBarView>> _existingTopBar;  // found in the scene
  eng::Ref<FinishMatchView> _finishMatchView;
  eng::Part<eng::SceneObject> _background{this, "background"};
};
}  // namespace Quarnel::Menu
