// The places of the player's group. Members keep theirs; a member who leaves frees one, and the next to
// join takes the first.
#include "Api/Records/Social.h"
#include "Client/Game.h"
#include "Client/GameUtils.h"
#include "Client/GarageSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Menu.Runtime/Shell/Windows/ContextMenuManager.h"

namespace Quarnel::Menu {
class GroupMemberButtonView : public eng::Component {
  DESCRIBED(GroupMemberButtonView)
 public:
  void Setup(const eng::Shared<Api::UserGroupMemberDto>& member);  // none: it is free
  void ShowAlone(const Api::Text& nickname);                       // a player in no group, who has no menu

 private:
  eng::Part<eng::SceneObject> _emptyBlock{this, "empty"}, _notEmptyBlock{this, "member"}, _ownerBlock{this, "owner"},
      _onlineState{this, "online"}, _offlineState{this, "offline"};
  eng::Part<RemotePicture> _avatarImage{this, "avatar"};
  eng::Part<eng::Label> _nicknameText{this, "nickname"};
};

struct GroupPlaces {                  // a service, since the tray is made anew after each battle
  // Filled and cleared by GroupMembersTrayView::display(). An id sits in one place at most, and
  // the player's own id is not kept here, since that one has the separate "me" button.
  std::array<std::string, 3> others;  // ids of those who sit there; empty: free
};
class GroupMembersTrayView : public eng::Component {
  DESCRIBED(GroupMembersTrayView)
 protected:
  void created() override;
  void display() override;

 private:
  void OnMeClick();
  void OnOtherClick(std::size_t place);
  // Button number i shows the id in GroupPlaces::others[i]. Loops run over the size of this array
  // and index the other with it, so both need the same length.
  eng::Part<GroupMemberButtonView> _meMember{this, "me"},
      _others[3]{{this, "first"}, {this, "second"}, {this, "third"}};
};

using Client::Game, Client::MatchGroupSystem;

CLASS(GroupMemberButtonView, eng::Component) {}
CLASS(GroupMembersTrayView, eng::Component) {}

static MatchGroupSystem& Group() { return *Game::Get<MatchGroupSystem>(); }

// Handles a taken and a free place in one pass: each part is set either way, so nothing of the
// last member stays when the place changes hands.
void GroupMemberButtonView::Setup(const eng::Shared<Api::UserGroupMemberDto>& member) {
  // The & belongs to user alone. It refers to none when there is no member, or a member without a
  // profile, so the lines below can read its fields without checks.
  const Api::UserProfileDto none, &user = member && member->User ? *member->User : none;
  get<eng::Button>()->look = eng::lookOf(member ? "place" : "raised");
  _emptyBlock->setActive(!member);
  _notEmptyBlock->setActive(bool(member));
  _nicknameText->text = member ? user.Nickname.value_or("---") : "Invite";
  _nicknameText->colour = eng::themed(member ? "text" : "quiet");
  _ownerBlock->setActive(member && member->Owner);
  _onlineState->setActive(user.Online);
  _offlineState->setActive(!user.Online);
  _avatarImage->Show(user.AvatarUrl);
  // Undoes the lock that ShowAlone may have left. A free place must be clickable too, as its click
  // opens the friends page.
  get<eng::Button>()->interactable = true;
}
// Wraps the nickname in a makeshift member and lets Setup do the drawing. The lines after that
// call have to follow it, because Setup sets the same offline mark, colour and interactable
// itself.
void GroupMemberButtonView::ShowAlone(const Api::Text& nickname) {
  Setup(Api::UserGroupMemberDto{.User = Api::UserProfileDto{.Nickname = nickname}});
  _offlineState->setActive(false);
  _nicknameText->colour = eng::themed("quiet");
  get<eng::Button>()->interactable = false;
}

// ---- the tray
void GroupMembersTrayView::created() {
  on(_meMember->get<eng::Button>()->click, [this] { OnMeClick(); });
  // The place is captured by value, since the loop counter no longer exists when a click comes.
  for (std::size_t place = 0; place < std::size(_others); ++place)
    on(_others[place]->get<eng::Button>()->click, [this, place] { OnOtherClick(place); });
}
// Brings the stored places in line with the group, then draws them. With others = {a, b, c}, if b
// has left and d has joined, the first loop clears the second place and the next one puts d there:
// {a, d, c}.
void GroupMembersTrayView::display() {
  auto& others = eng::the<GroupPlaces>().others;
  const auto user = Game::Get<Client::GarageSystem>()->User();
  const auto& members = Group().GroupMembers;
  const std::string me = user ? user->UniqueId.value_or("") : "";
  // There are three cases: a member of a group, a known player without a group, who is shown
  // alone, and no known user at all, which is drawn as a free place.
  if (const auto member = members[me])
    _meMember->Setup(member);
  else
    user ? _meMember->ShowAlone(user->Nickname) : _meMember->Setup(nullptr);
  // Has to run before newcomers are seated, so that a place freed in this pass can be taken in the
  // same pass.
  for (std::string& other : others)
    if (!members.find(other) || other == me)
      other.clear();
  // Without a user nobody is seated, as the player's own id could not be told from the others. A
  // member who finds no free place is left out.
  for (const auto& [id, member] : members)
    if (user && id != me && std::ranges::find(others, id) == others.end())
      if (const auto free = std::ranges::find(others, ""); free != others.end())
        *free = id;
  // A free place looks up its cleared id; when that yields no member, Setup draws it as free.
  for (std::size_t place = 0; place < std::size(_others); ++place)
    _others[place]->Setup(members[others[place]]);
}
// Gives false also when the player is in no group.
static bool Leads() {
  const auto me = Client::GameUtils::TryGetMeMember(Group());
  return me && me->Owner;
}
// The actions go with the member, and when the group gets another leader: to leave would mean to dismiss it then.
static void ShowMenu(const GroupMemberButtonView& button, const Api::UserProfileDto& member,
                     std::vector<ContextItemData> actions) {
  // Kept as a string of its own, because the callbacks below run after this function has returned.
  const std::string id = member.UniqueId.value_or("");
  for (ContextItemData& action : actions)
    action.text = LocalizationManager::Translate(action.text);
  // Comes after the translation loop, so that the nickname is not treated as a text to translate.
  actions.insert(actions.begin(),
                 {member.Nickname.value_or("---"), [id] { FrameOpener::Current().Open("profile/" + id); }});
  // Leads() is taken once as the menu opens and compared with its value at each later check. A
  // menu opened as leader (true) fails the check once Leads() gives false.
  ContextMenuManager::Instance().Show(*button.get<eng::Button>(), actions,
                                      [id, leads = Leads()] { return Group().GroupMembers[id] && Leads() == leads; });
}
void GroupMembersTrayView::OnMeClick() {
  const auto me = Client::GameUtils::TryGetMeMember(Group());
  if (me && me->User)
    ShowMenu(*_meMember, *me->User,
             {{me->Owner ? "Dismiss group" : "Leave group", [] { Group().LeaveGroupAsync().forget(); }}});
}
// The id is read at the click, so it is the one sitting there now. A member who has gone in the
// meantime is treated like a free place.
void GroupMembersTrayView::OnOtherClick(std::size_t place) {
  const std::string id = eng::the<GroupPlaces>().others[place];
  const auto member = Group().GroupMembers[id];
  if (!member) {
    FrameOpener::Current().Open("friends");
    return;
  }
  std::vector<ContextItemData> actions;
  // For anyone but the leader the list stays empty, and the menu has just the entry that opens the
  // profile.
  if (Leads())
    actions = {{"Kick", [id] { Group().KickFromGroupAsync(id).forget(); }},
               {"Set group owner", [id] { Group().SetGroupOwnerAsync(id).forget(); }}};
  ShowMenu(*_others[place], member->User.value_or(Api::UserProfileDto()), actions);
}
}  // namespace Quarnel::Menu
