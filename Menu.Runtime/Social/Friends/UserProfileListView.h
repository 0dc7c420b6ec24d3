// Lists of players, those who are online first.
#pragma once
#include "Menu.Runtime/Shared/AbstractItemFillerView.h"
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
  const eng::Template* userProfileViewTemplate = nullptr;  // these two: set by the template
  std::vector<ProfileAction> _actionWhitelist;             // what its cards offer; empty: everything
  eng::Part<eng::SceneObject> _itemsRoot{this, "items"}, _emptyBlock{this, "empty", eng::Optional},
      _notEmptyBlock{this, "some", eng::Optional};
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
}  // namespace Quarnel::Menu
