#pragma once
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
// The page of one player, whom the route names: "profile/anna". Friends are seen at once, as they are known here.
class UserProfileScreenView : public TabbedFrameViewBase {
  DESCRIBED(UserProfileScreenView)
 public:
  enum class State { Request, NotFound, Found };
  void HandleRoute(const std::string& userUniqueId) override { Setup(userUniqueId); }
  void Setup(const std::string& userUniqueId);

 protected:
  void display() override;

 private:
  eng::Task<> LoadAsync(std::string userUniqueId);
  eng::Property<State> _state;
  eng::Latest _loading;
  eng::Part<UserProfileView> _userProfileView{this, "profile"};
  eng::Part<eng::SceneObject> _searchInProgressBlock{this, "loading"}, _profileNotFoundBlock{this, "not-found"},
      _foundBlock{this, "found"};
};
}  // namespace Quarnel::Menu
