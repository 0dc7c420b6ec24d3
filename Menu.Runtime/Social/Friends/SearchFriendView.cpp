#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Client/UserEventSystem.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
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
  eng::Part<eng::Label> _whyNobody{this, "why-nobody"};
  eng::Part<eng::SceneObject> _notFoundBlock{this, "not-found"}, _searchInProgressBlock{this, "searching"},
      _howTo{this, "how-to"};
};

CLASS(SearchFriendView, eng::Component) { c.operation<&Self::OnSubmit>("OnSubmit"); }

void SearchFriendView::OnSubmit(const std::string& query) {
  if (eng::trimmed(query).empty())
    return;
  _found = [query] { return Client::Game::Get<Client::OtherProfileSystem>()->FindProfileAsync(query); };
  _asked = true;
}
void SearchFriendView::display() {
  const auto profile = _found();
  if (profile)
    userProfileView->Setup(*profile);
  const auto state = _found.State().kind;
  _whyNobody->text = Client::Game::Get<Client::UserEventSystem>()->Connected() ? "Nobody found" : "No connection";
  _howTo->setActive(!_asked());
  userProfileView->object().setActive(bool(profile));
  _notFoundBlock->setActive(state == Client::LoadState::Failed);
  _searchInProgressBlock->setActive(_asked() && state == Client::LoadState::Loading);
}
}  // namespace Quarnel::Menu
