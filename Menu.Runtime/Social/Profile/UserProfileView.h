// A player as others see him: a row of a list, a card, or a whole page. The template has what it wants to show.
#pragma once
#include "Api/Records/User.h"
#include "Menu.Runtime/Economy/Hangar/TankStatisticView.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Social/Profile/UserProfileActionsView.h"

namespace Quarnel::Menu {
class ProfileAvatar : public eng::Selectable {  // a double click opens the profile, and so does Return
  DESCRIBED(ProfileAvatar)
 public:
  eng::Event<> opens;
  void press() override { opens(); }
  bool pointer(const eng::PointerEvent& event) override;

 protected:
  void created() override;
};

class UserProfileView : public eng::Component {
  DESCRIBED(UserProfileView)
 public:
  void Setup(const Api::UserProfileDto& user);  // an empty one: nobody
  void SetActionWhiteList(const std::vector<ProfileAction>& actions) { _actions->SetActionWhiteList(actions); }
  void OpenProfile();

 protected:
  void created() override;

 private:
  std::string _uniqueId;
  eng::Part<RemotePicture> _profileAvatarImage{this, "avatar"};
  eng::Part<ProfileAvatar> _avatarButton{this, "portrait", eng::Optional};
  eng::Part<eng::Label> _nicknameText{this, "nickname"}, _emailText{this, "email", eng::Optional},
      _tanksCountText{this, "tanks", eng::Optional};
  eng::Part<TankStatisticView> _userStatisticsView{this, "statistics", eng::Optional};
  eng::Part<eng::SceneObject> _nobody{this, "nobody", eng::Optional};  // in place of the picture
  eng::Part<eng::SceneObject> _online{this, "online"}, _offline{this, "offline"};
  eng::Part<UserProfileActionsView> _actions{this, "actions"};
};
}  // namespace Quarnel::Menu
