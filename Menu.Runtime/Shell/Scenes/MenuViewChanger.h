// Leads through the menu: signs the player in at its start, opens the main menu or the sign-in screen, and every other
// screen by its route.
#pragma once
#include "Api/Records/Matchmaking.h"
#include "Engine/Ui/Label.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"

namespace Quarnel::Menu {
class IMatchModeView {  // a frame for one kind of battle
 public:
  virtual ~IMatchModeView() = default;
  virtual std::string MatchType() const = 0;
  virtual void SetMatchType(const std::string& matchType) = 0;  // before it is shown
};

enum class BackgroundType { Gray, Black };

class MenuViewChanger : public FrameOpener {
  DESCRIBED(MenuViewChanger)
 public:
  static MenuViewChanger& Current() { return *eng::Engine::current().first<MenuViewChanger>(); }
  static bool MainMenuReady();  // reactive: a main menu stands, so that screens can be opened above it
  static bool MayNotify();      // reactive: and nothing else wants an answer, so that notices can open by themselves

  // Also "matchmaking/TYPE", which has a frame of its own or the generic one.
  FrameViewBase& Open(const std::string& route) override;
  using FrameOpener::Open;

  void InitMenuViewChanger() { _starting = untilDestroyed(StartAsync()); }  // signs in and opens the first screen
  void OpenAuthorizationView();                                             // signs out
  void OpenServerSelectionView();                                           // keeps the player signed in
  void OpenMainMenuView();
  void EnterMainMenu();  // the same, once the player's data is here; until then it says what is wrong
  FrameViewBase& ShowMatchMode(const std::string& matchType);
  FrameViewBase& OpenHangarView() { return Open("hangar"); }
  FrameViewBase& OpenStoreView() { return Open("store"); }
  FrameViewBase& OpenWalletView() { return Open("wallet"); }
  FrameViewBase& OpenFriendScreenView() { return Open("friends"); }
  FrameViewBase& OpenUserProfile(const std::string& userUniqueId) { return Open("profile/" + userUniqueId); }
  FrameViewBase& OpenSettingsView() { return Open("options"); }
  void OpenLogoutConfirmation() { run(AskAndLogOutAsync()); }
  void OpenMatch(const Api::GameAddress& address);

  eng::Task<> PrepareAsync();  // until the player's account is here or has failed, but at most 10 s

 protected:
  void display() override;
  void becameInactive() override;

 private:
  enum class Start {
    Waits,      // for the player's account: then the main menu opens
    TakesLong,  // the player may ask again; it can still succeed
    Failed,     // the same, and the reason is told
  };
  eng::Task<> StartAsync();
  eng::Task<> OfferToAskAgainAsync();
  void TellFailure(const std::exception_ptr& failure);
  eng::Task<> AskAndLogOutAsync();
  void OpenAlone(const std::string& route);  // on the cleared stacks
  void SetBackground(BackgroundType type);

  eng::Property<Start> _start;
  eng::Latest _starting;
  // Set by the template:
  std::string _matchModeGenericViewTemplate;
  std::vector<std::string> _matchModeViewTemplates;  // "training=menu/matchmaking/training.xml"

  eng::Part<eng::SceneObject> _backgroundGray{this, "gray"}, _backgroundBlack{this, "black"};
  eng::Part<eng::SceneObject> _startSign{this, "start"}, _startLoader{this, "start-loader"},
      _startProblem{this, "start-problem"}, _startAgain{this, "start-again"};
  eng::Part<eng::Label> _startReason{this, "start-reason"};
};

class MenuStarter : public eng::Component {  // begins all that, with its music, whenever the scene does
  DESCRIBED(MenuStarter)
 protected:
  void started() override;
};
}  // namespace Quarnel::Menu
