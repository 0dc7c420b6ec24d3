#include "Menu.Runtime/Social/Friends/UserProfileListView.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/MatchGroupSystem.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(UserProfileListView, eng::Component) {
  c.field("userProfileViewTemplate", &Self::userProfileViewTemplate).field("_actionWhitelist", &Self::_actionWhitelist);
}
CLASS(BindUserRelationshipFilteredView, eng::Component) {
  c.beside<UserProfileListView>().field("_filterTypes", &Self::_filterTypes);
}
CLASS(BindGroupInvitesView, eng::Component) { c.beside<UserProfileListView>(); }

void UserProfileListView::display() {
  const bool isEmpty = Transformer().ItemsCount()() == 0;
  if (_emptyBlock)  // in a column it takes the room that others leave, and gives it back
    get<eng::Layout>()->grow = isEmpty ? 1 : 0;
  Common::Show(_emptyBlock, isEmpty);
  Common::Show(_notEmptyBlock, !isEmpty);
}
UserProfileListView::View UserProfileListView::CreateView(const std::string&, const Api::UserProfileDto&) {
  auto* card = eng::Engine::current().make(*userProfileViewTemplate, _itemsRoot.get()).get<UserProfileView>();
  card->SetActionWhiteList(_actionWhitelist);
  return card;
}
void UserProfileListView::SetupView(const View& card, const Api::UserProfileDto& profile) {
  card->Setup(profile);
  NeedResort();
}
void UserProfileListView::ReSort() {  // among equals the first to come stays the first, so that none jumps
  int place = 0;
  for (const bool online : {true, false})
    for (const auto& item : Transformer().Items())
      if (item.value.Online == online)
        item.view->object().setIndexInParent(place++);
}

static bool Passes(Api::RelationshipType type, const std::vector<RelationshipViewType>& filter) {
  const auto has = [&](RelationshipViewType wanted) { return std::ranges::find(filter, wanted) != filter.end(); };
  switch (type) {
    case Api::RelationshipType::Friend: return has(RelationshipViewType::Friend);
    case Api::RelationshipType::PendingIncoming: return has(RelationshipViewType::PendingIncoming);
    case Api::RelationshipType::PendingOutgoing: return has(RelationshipViewType::PendingOutgoing);
    default: return true;
  }
}
void BindUserRelationshipFilteredView::display() {
  UserProfileListView::Binder::Values profiles;
  for (const auto& [id, relationship] : Game::Get<Client::FriendSystem>()->Relationships)
    if (Passes(relationship->Type, _filterTypes))
      profiles.emplace_back(id, relationship->User.value_or(Api::UserProfileDto()));
  get<UserProfileListView>()->Transformer().MergeItems(profiles);
}
void BindGroupInvitesView::display() {
  UserProfileListView::Binder::Values profiles;
  for (const auto& [id, invite] : Game::Get<Client::MatchGroupSystem>()->GroupInvites)
    profiles.emplace_back(id, invite->User.value_or(Api::UserProfileDto()));
  get<UserProfileListView>()->Transformer().MergeItems(profiles);
}
}  // namespace Quarnel::Menu
