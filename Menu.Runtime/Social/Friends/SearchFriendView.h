#pragma once
#include "Menu.Runtime/Shell/Requests/Fetched.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
// Looks a player up by what one types. Only the latest question is answered.
class SearchFriendView : public eng::Component {
  DESCRIBED(SearchFriendView)
 public:
  void OnSubmit(const std::string& query);

 protected:
  void display() override;

 private:
  eng::Property<bool> _asked;
  Fetched<Api::UserProfileDto> _found;
  eng::Part<UserProfileView> userProfileView{this, "found"};
  eng::Part<eng::SceneObject> _notFoundBlock{this, "not-found"}, _searchInProgressBlock{this, "searching"};
};
}  // namespace Quarnel::Menu
