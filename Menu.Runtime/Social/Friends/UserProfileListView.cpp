// Lists of players, those who are online first.
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/MatchGroupSystem.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/AbstractItemFillerView.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"

namespace Quarnel::Menu {
class UserProfileListView : public AbstractItemFillerView<std::string, Api::UserProfileDto, UserProfileView> {
  DESCRIBED(UserProfileListView)
 protected:
  void display() override;
  View CreateView(const std::string& id, const Api::UserProfileDto& profile) override;
  void SetupView(const View& card, const Api::UserProfileDto& profile) override;
  void DeleteView(const std::string&, const View& card) override { card->object().destroy(); }
  void ReSort() override;

 private:
  // Set by the template:
  const eng::Template* userProfileViewTemplate = nullptr;
  std::vector<ProfileAction> _actionWhitelist;  // that its cards offer; empty: all

  eng::Part<eng::SceneObject> _itemsRoot{this, "items"}, _emptyBlock{this, "nobody", eng::Optional},
      _notEmptyBlock{this, "some", eng::Optional};
  eng::Part<StatesView> _states{this, "states", eng::Optional};
};

// Beside such a list: fills it with those whose relationship to the player is one of these.
enum class RelationshipViewType { Friend, PendingIncoming, PendingOutgoing };
constexpr const char* names(RelationshipViewType) { return "friend pending-incoming pending-outgoing"; }
class BindUserRelationshipFilteredView : public eng::Component {
  DESCRIBED(BindUserRelationshipFilteredView)
 protected:
  void display() override;

 private:
  std::vector<RelationshipViewType> _filterTypes;  // set by the template
};

// The same with all who have invited the player into a group, or were invited by him.
class BindGroupInvitesView : public eng::Component {
  DESCRIBED(BindGroupInvitesView)
 protected:
  void display() override;
};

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
  auto& friends = *Game::Get<Client::FriendSystem>();
  const bool isKnown = friends.Loaded().kind == Client::LoadState::Here;
  if (_states)
    _states->Show(friends);
  if (_emptyBlock)  // in a column it takes the room that others leave, and gives it back
    eng::Layout::of(object()).grow = isEmpty ? 1 : 0;
  Common::Show(_emptyBlock, isEmpty && isKnown);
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
