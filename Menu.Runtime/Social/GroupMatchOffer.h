// The battle that the group's leader offers to all members, and who has agreed so far.
#pragma once
#include "Api/Records/Social.h"
#include "Engine/Reactive/Shared.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
// MemberRow starts out as Waiting, so a member counts as undecided until another state is set.
enum class MemberState { Waiting, Accept, Decline };
struct MemberRow {
  std::string nickname;
  Api::Text avatar;
  MemberState state = MemberState::Waiting;
  // Nickname, avatar and state are compared in turn, and a field added later joins in by itself.
  // Two rows that differ only in state, Waiting and Accept, are unequal.
  bool operator==(const MemberRow&) const = default;
};
class GroupMatchMemberStateView : public eng::Component {
  DESCRIBED(GroupMatchMemberStateView)
 public:
  void show(const MemberRow& row);

 private:
  eng::Part<RemotePicture> _avatarImage{this, "avatar"};
  eng::Part<eng::Label> _nickname{this, "nickname"}, _stateText{this, "state"};
  eng::Part<eng::Plate> _coloredGraphics{this, "dot"};
};

class GroupMatchOfferModalView : public ModalWindow {
  DESCRIBED(GroupMatchOfferModalView)
 protected:
  void display() override;

 private:
  Api::Text GetTankIdForAccept() const;
  void OnConfirmClick();
  void OnCancelClick();
  eng::Part<eng::Label> _titleText{this, "title"}, _messageText{this, "message"}, _why{this, "poor/why"};
  eng::Part<eng::SceneObject> _poor{this, "poor"};
  eng::Part<eng::ItemList> _memberRoot{this, "members"};
  eng::Part<eng::Button> _confirmButton{this, "confirm"}, _confirmedButton{this, "confirmed"},
      _cancelButton{this, "cancel"};
};

class GroupMatchOfferViewManager : public eng::Component {
  DESCRIBED(GroupMatchOfferViewManager)
 protected:
  // Each activation starts OfferAsync again and stores the new run in _offers, in place of the one
  // from the activation before.
  void becameActive() override { _offers = untilDestroyed(OfferAsync()); }

 private:
  eng::Task<> OfferAsync();
  // Must stay a member: a local variable in becameActive would be gone as soon as that method
  // returns.
  eng::Latest _offers;
};
}  // namespace Quarnel::Menu
