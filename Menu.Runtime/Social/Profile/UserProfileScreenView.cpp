#include "Menu.Runtime/Social/Profile/UserProfileScreenView.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(UserProfileScreenView, TabbedFrameViewBase) {}

void UserProfileScreenView::HandleRoute(const std::string& userUniqueId) {
  _userUniqueId = userUniqueId;
  _profile = [userUniqueId] { return Game::Get<Client::OtherProfileSystem>()->GetProfileAsync(userUniqueId); };
}
void UserProfileScreenView::display() {
  const auto friendship = Game::Get<Client::FriendSystem>()->Relationships[_userUniqueId()];
  const Api::UserProfileDto known =
      friendship ? friendship->User.value_or(Api::UserProfileDto()) : Api::UserProfileDto();
  const auto profile = _profile();
  _userProfileView->Setup(profile ? *profile : known);
  const auto state = _profile.State().kind;
  _searchInProgressBlock->setActive(state == Client::LoadState::Loading);
  _profileNotFoundBlock->setActive(state == Client::LoadState::Failed);
  _foundBlock->setActive(state == Client::LoadState::Here);
}
}  // namespace Quarnel::Menu
