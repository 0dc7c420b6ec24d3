#include "Menu.Runtime/Social/Friends/SearchFriendView.h"
#include "Client/Game.h"
#include "Client/OtherProfileSystem.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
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
  userProfileView->object().setActive(bool(profile));
  _notFoundBlock->setActive(state == Client::LoadState::Failed);
  _searchInProgressBlock->setActive(_asked() && state == Client::LoadState::Loading);
}
}  // namespace Quarnel::Menu
