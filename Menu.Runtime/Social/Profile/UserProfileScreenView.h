#pragma once
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Requests/Fetched.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
// The page of one player, whom the route names: "profile/anna". Friends are seen at once, as they are known here.
class UserProfileScreenView : public TabbedFrameViewBase {
  DESCRIBED(UserProfileScreenView)
 public:
  void HandleRoute(const std::string& userUniqueId) override;

 protected:
  void display() override;

 private:
  eng::Property<std::string> _userUniqueId;
  Fetched<Api::UserProfileDto> _profile;
  eng::Part<UserProfileView> _userProfileView{this, "profile"};
  eng::Part<eng::SceneObject> _searchInProgressBlock{this, "loading"}, _profileNotFoundBlock{this, "not-found"},
      _foundBlock{this, "found"};
};
}  // namespace Quarnel::Menu
