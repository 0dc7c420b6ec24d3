#include "Menu.Runtime/Social/Profile/UserProfileScreenView.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(UserProfileScreenView, TabbedFrameViewBase, "Quarnel.Menu.Profile.UserProfileScreenView") {}

void UserProfileScreenView::Setup(const std::string& userUniqueId) {
  const auto known = Game::Get<Client::FriendSystem>()->Relationships[userUniqueId];
  _userProfileView->Setup(known ? known->User.value_or(Api::UserProfileDto()) : Api::UserProfileDto());
  _state = State::Request;
  _loading = untilDestroyed(LoadAsync(userUniqueId));
}
eng::Task<> UserProfileScreenView::LoadAsync(std::string userUniqueId) {
  const auto profile = co_await Game::Get<Client::OtherProfileSystem>()->GetProfileAsync(std::move(userUniqueId));
  if (profile)
    _userProfileView->Setup(*profile);
  _state = profile ? State::Found : State::NotFound;
}
void UserProfileScreenView::display() {
  _searchInProgressBlock->setActive(_state() == State::Request);
  _profileNotFoundBlock->setActive(_state() == State::NotFound);
  _foundBlock->setActive(_state() == State::Found);
}
}  // namespace Quarnel::Menu
