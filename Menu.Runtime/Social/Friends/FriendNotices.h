#pragma once
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
// How many friend requests wait for the player's answer: a badge that is seen only while there are any.
class FriendIncomingInvitesCountView : public eng::Component {
  DESCRIBED(FriendIncomingInvitesCountView)
 protected:
  void display() override;

 private:
  eng::Part<eng::SceneObject> _haveIncomingRequests{this, "waiting"};
  eng::Part<eng::Label> _countText{this, "waiting/label"};
};

class FriendNotificationManager : public eng::Component {  // tells what others have done, as toasts
  DESCRIBED(FriendNotificationManager)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu
