// Buttons for all that the player may do with another one. They follow friendship, invitations and group by themselves.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Requests/Busy.h"
#include "Menu.Runtime/Shell/Windows/WaitingSign.h"

namespace Quarnel::Menu {
enum class ProfileAction {
  SendFriendInvite,
  ConfirmFriendInvite,
  CancelFriendInvite,
  RejectFriendInvite,
  DeleteFriend,
  SendGroupInvite,
  ConfirmGroupInvite,
  CancelGroupInvite,
  RejectGroupInvite
};
constexpr const char* names(ProfileAction) {
  return "add-friend accept-friend cancel-friend reject-friend remove-friend "
         "invite join cancel-invite reject-invite";
}

class UserProfileActionsView : public eng::Component {
  DESCRIBED(UserProfileActionsView)
 public:
  void Setup(const std::string& profileUniqueId);  // empty: nobody, and no buttons
  void SetActionWhiteList(std::vector<ProfileAction> actions) { _actionWhiteList = std::move(actions); }

 protected:
  void created() override;
  void display() override;

 private:
  void DoAction(ProfileAction action);
  eng::Property<std::string> _profileUniqueId;
  eng::Property<std::vector<ProfileAction>> _actionWhiteList;  // empty: all
  Busy _request;
  std::optional<WaitingSign> _sign;  // on the button that was pressed
  // In the order of ProfileAction. A template has those that it wants to offer.
  eng::Part<eng::Button> _buttons[9] = {{this, "add-friend", eng::Optional},    {this, "accept-friend", eng::Optional},
                                        {this, "cancel-friend", eng::Optional}, {this, "reject-friend", eng::Optional},
                                        {this, "remove-friend", eng::Optional}, {this, "invite", eng::Optional},
                                        {this, "join", eng::Optional},          {this, "cancel-invite", eng::Optional},
                                        {this, "reject-invite", eng::Optional}};
};
}  // namespace Quarnel::Menu
