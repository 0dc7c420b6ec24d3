#pragma once
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
// Looks a player up by what one types. Only the latest question is answered.
class SearchFriendView : public eng::Component {
  DESCRIBED(SearchFriendView)
 public:
  enum class State { None, Search, NotFound, Found };
  void OnSubmit(const std::string& query);

 protected:
  void display() override;

 private:
  eng::Task<> SearchAsync(std::string query);
  eng::Property<State> _state;
  eng::Latest _search;
  eng::Part<UserProfileView> userProfileView{this, "found"};
  eng::Part<eng::SceneObject> _notFoundBlock{this, "not-found"}, _searchInProgressBlock{this, "searching"};
};
}  // namespace Quarnel::Menu
