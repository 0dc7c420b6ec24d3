// The places of the player's group. Members keep theirs: who leaves frees one, and the next to join takes the first.
#pragma once
#include "Api/Records/Social.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"

namespace Quarnel::Menu {
class GroupMemberButtonView : public eng::Component {
  DESCRIBED(GroupMemberButtonView)
 public:
  void Setup(const eng::Shared<Api::UserGroupMemberDto>& member);  // none: it is free
  void ShowAlone(const Api::Text& nickname);                       // who is in no group, dimmed

 private:
  eng::Part<eng::SceneObject> _emptyBlock{this, "empty"}, _notEmptyBlock{this, "member"}, _ownerBlock{this, "owner"},
      _onlineState{this, "online"}, _offlineState{this, "offline"};
  eng::Part<RemotePicture> _avatarImage{this, "avatar"};
  eng::Part<eng::Label> _nicknameText{this, "nickname"};
};

class GroupMembersTrayView : public eng::Component {
  DESCRIBED(GroupMembersTrayView)
 protected:
  void created() override;
  void display() override;

 private:
  void OnMeClick();
  void OnOtherClick(std::size_t place);
  eng::Part<GroupMemberButtonView> _meMember{this, "me"}, _first{this, "first"}, _second{this, "second"},
      _third{this, "third"};
  std::array<std::string, 3> _others;  // who sits there; empty: free
};

class GroupNotificationManager : public eng::Component {  // tells what happens in the group
  DESCRIBED(GroupNotificationManager)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu
