// Invitations into groups. Each is offered once, in a window of its own, one after the other; the window goes with the
// invitation.
#pragma once
#include <set>
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class GroupIncomingInviteModalView : public ModalWindow {
  DESCRIBED(GroupIncomingInviteModalView)
 public:
  void Setup(const std::string& userId) { _userId = userId; }

 protected:
  void display() override;
  void becameActive() override;
  void Escape() override { Close(); }  // it can still be answered among the friends

 private:
  void OnConfirmClick();
  void OnRejectClick();
  eng::Task<> TimerRoutine();
  std::string _userId;
  eng::Part<eng::Button> _confirmButton{this, "confirm"}, _rejectButton{this, "reject"};
  eng::Part<eng::Label> _messageText{this, "message"}, _timerText{this, "seconds"};
  eng::Part<eng::SceneObject> _hasTimerBlock{this, "timer"};
};
class GroupIncomingInviteViewManger : public eng::Component {
  DESCRIBED(GroupIncomingInviteViewManger)
 protected:
  void becameActive() override { _offers = untilDestroyed(OfferAsync()); }

 private:
  std::string NextInvite() const;
  eng::Task<> OfferAsync();
  std::set<std::string> _offered;  // of those that are listed
  eng::Latest _offers;
};
}  // namespace Quarnel::Menu
