// The one way in for all methods of the sign-in screen. It covers the screen while one of them runs, offers a way out
// after a while, and leads on once the player is in.
#pragma once
#include <exception>
#include <functional>
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"

namespace Quarnel::Menu {
class AuthorizationViewManager : public eng::Component {
  DESCRIBED(AuthorizationViewManager)
 public:
  // The screen has two plates, which open and close independently. The one that was used last has the amber button.
  enum class Plate { Account, Codes };
  void TurnTo(Plate plate) { _used = plate; }
  void Use(Plate plate);  // and forget what went wrong
  bool IsUsed(Plate plate) const { return _used() == plate; }
  std::exception_ptr FailureOf(Plate plate) const { return _asked() == plate ? _failure() : nullptr; }

  void SignIn(Plate plate, const std::function<eng::Task<>()>& way);  // nothing while another one runs
  bool IsBusy() const { return _busy(); }
  void Cancel();

 protected:
  void display() override;

 private:
  eng::Task<> WaitAsync(eng::Task<> way);
  eng::Task<> SignInAsync(eng::Task<> way);
  eng::Task<> TellIfItTakesLongAsync();

  Busy _busy;
  enum class Patience { Fresh, MayCancel, Network };
  eng::Property<Patience> _patience = Patience::Fresh;                   // while it is busy
  eng::Property<Plate> _used = Plate::Account, _asked = Plate::Account;  // the latter: for the latest way in
  eng::Property<std::exception_ptr> _failure;                            // of that
  eng::Latest _signingIn, _takesLong;
  eng::Part<eng::SceneObject> _blockScreen{this, "waits"}, _cancel{this, "waits/cancel"},
      _network{this, "waits/network"};
};

struct SignInProblem : std::runtime_error {  // its text is for the player
  using std::runtime_error::runtime_error;
};
// The text of a failure for a plate: the reason, where no other password or code can mend it. Empty without one.
std::string TextOfSignInFailure(const std::exception_ptr& failure);
// Shows a message in a line of a plate; an empty one hides the line.
void Say(eng::SceneObject& line, const std::string& message);
}  // namespace Quarnel::Menu
