/*
 * Loads the player named by the route and shows how far that has come. HandleRoute stores the id
 * and gives _profile a new loader. display() fills the view from the loaded profile or, when there
 * is none, from the relationship record, and switches the blocks by load state.
 */
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Client/UserEventSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Menu.Runtime/Shell/Requests/Fetched.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
using Client::Game;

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
  eng::Part<eng::Label> _whyNobody{this, "why-nobody"};
};

CLASS(UserProfileScreenView, TabbedFrameViewBase) {}

void UserProfileScreenView::HandleRoute(const std::string& userUniqueId) {
  _userUniqueId = userUniqueId;
  // The lambda holds its own copy of the id, so it doesn't depend on the caller's string.
  _profile = [userUniqueId] { return Game::Get<Client::OtherProfileSystem>()->GetProfileAsync(userUniqueId); };
}
void UserProfileScreenView::display() {
  // The type is not checked, so the record of a pending invitation serves as well as that of a
  // friend.
  const auto friendship = Game::Get<Client::FriendSystem>()->Relationships[_userUniqueId()];
  const Api::UserProfileDto known =
      friendship ? friendship->User.value_or(Api::UserProfileDto()) : Api::UserProfileDto();
  const auto profile = _profile();
  _userProfileView->Setup(profile ? *profile : known);
  const auto state = _profile.State().kind;
  // Without a connection a failed load says nothing about whether the player exists, hence the
  // other text.
  _whyNobody->text = Game::Get<Client::UserEventSystem>()->Connected() ? "Player not found" : "No connection";
  // All three compare one state read above, so no two blocks are active together.
  _searchInProgressBlock->setActive(state == Client::LoadState::Loading);
  _profileNotFoundBlock->setActive(state == Client::LoadState::Failed);
  _foundBlock->setActive(state == Client::LoadState::Here);
}
}  // namespace Quarnel::Menu
