// A window over everything else: a template made of <dialog>, and a class of its own or this one.
//
//   auto& window = ModalWindowManager::Instance().Open<RepairWindow>(*this, "menu/economy/repair.xml", tank);
//   if (co_await window.WaitCloseAsync() == "Repaired") ...
//
// A request of a window locks it and closes it on success; otherwise the reason stands at the button, and the window
// can be used again:
//
//   void Accept() { run(Do(_accept, groups.AcceptGroupInviteAsync(_from))); }
//
// Nobody has to wait for a silent backend: after some seconds the window can be closed all the same, and has a cross
// for that. Economy has `Pay` for requests that cost money.
//
// Return presses the amber button, Escape the one that is called "cancel" or "close"; without such a button, both press
// the only answer. While the window flies in, neither keys nor clicks answer it.
//
// Windows that come by themselves have `takesReturn="no"`: the key may be meant for what the player was typing.
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class ModalWindow : public eng::Component {
  DESCRIBED(ModalWindow)
 public:
  std::string Result;             // what was chosen; empty when it was only closed
  eng::Property<bool> IsClosing;  // still in sight, but it answers nothing any more
  bool outlivesSignOut = false;   // set by the template
  bool takesReturn = true;        // else it does from when the pointer has moved over it; Tab and arrows mark a button

  void Show(eng::Component& owner);  // closes when the owner ends or can't be seen any more
  void Close();
  void SetResultAndClose(std::string result);
  eng::Task<std::string> WaitCloseAsync() const { return _closed.task(); }  // ends when the window begins to close

  static bool AnyOpen();  // reactive

  enum After { Closes, Stays };  // on success
  eng::Task<> Do(eng::Ref<eng::Widget> button, eng::Task<> request, After after = Closes);

 protected:
  void update() override;
  void lateUpdate() override;
  void becameInactive() override;  // an override calls this one
  virtual void Escape();

 private:
  enum class Lock {  // by a request
    Free,
    Locked,     // answers neither keys nor clicks
    MayBeLeft,  // for long: it can be closed, and nothing else
  };
  std::vector<eng::Button*> UsableButtons() const;
  void PressOnlyAnswer() const;
  bool IsCovered() const;  // by another window
  void AnswerReturn();
  void FollowPointer();
  float Light() const;  // how much of the page is left by the own shade
  void SetLock(Lock lock);
  eng::Task<> UnlockTheWayOutAsync();
  eng::Part<eng::Layout> _substrate{this, "shade"}, _window{this, "window"};
  eng::Part<eng::SceneObject> _content{this, "window/content"}, _cross{this, "window/close", eng::Optional};
  eng::Part<eng::Button> _wayOut{this, "window/way-out"};  // a cross where the template wants none
  eng::Ref<eng::Component> _owner;
  eng::Subscriptions _whileOpen;
  eng::TweenSlot _tween;
  eng::Completion<std::string> _closed;
  eng::Tasks _requests;
  Lock _lock = Lock::Free;
};

// In templates <answer name="repair" text="Repair..."/>: closes the window around it, with its name as the result.
class AnswerButton : public eng::Component {
  DESCRIBED(AnswerButton)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu
