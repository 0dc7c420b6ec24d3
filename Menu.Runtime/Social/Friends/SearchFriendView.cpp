#include "Menu.Runtime/Social/Friends/SearchFriendView.h"
#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(SearchFriendView, eng::Component, "Quarnel.Menu.Friends.SearchFriendView") {
  c.operation<&Self::OnSubmit>("OnSubmit");
}

void SearchFriendView::OnSubmit(const std::string& query) {
  if (!eng::trimmed(query).empty())
    _search = untilDestroyed(SearchAsync(query));
}
eng::Task<> SearchFriendView::SearchAsync(std::string query) {
  _state = State::Search;
  const auto profile = co_await Client::Game::Get<Client::OtherProfileSystem>()->FindProfileAsync(std::move(query));
  if (profile)
    userProfileView->Setup(*profile);
  _state = profile ? State::Found : State::NotFound;
}
void SearchFriendView::display() {
  userProfileView->object().setActive(_state() == State::Found);
  _notFoundBlock->setActive(_state() == State::NotFound);
  _searchInProgressBlock->setActive(_state() == State::Search);
}
}  // namespace Quarnel::Menu
