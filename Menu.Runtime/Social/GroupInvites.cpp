// Invitations into groups. Each is offered once, in a window of its own, one after the other; the window goes with the
// invitation.
#include <set>
#include "Client/Game.h"
#include "Client/MatchGroupSystem.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
class GroupIncomingInviteModalView : public ModalWindow {
  DESCRIBED(GroupIncomingInviteModalView)
 public:
  void Setup(const std::string& userId) { _userId = userId; }

 protected:
  void display() override;
  void becameActive() override;
  void Escape() override { Close(); }  // it can still be answered among the friends

 private:
  void OnConfirmClick();
  void OnRejectClick();
  eng::Task<> TimerRoutine();
  std::string _userId;
  eng::Part<eng::Button> _confirmButton{this, "confirm"}, _rejectButton{this, "reject"};
  eng::Part<eng::Label> _messageText{this, "message"}, _timerText{this, "seconds"};
  eng::Part<eng::SceneObject> _hasTimerBlock{this, "timer"};
};
class GroupIncomingInviteViewManger : public eng::Component {
  DESCRIBED(GroupIncomingInviteViewManger)
 protected:
  void created() override;
  void becameActive() override { _offers = untilDestroyed(OfferAsync()); }

 private:
  std::string NextInvite() const;
  eng::Task<> OfferAsync();
  std::set<std::string> _offered;  // of those that are listed
  eng::Latest _offers;
};

using Client::Game, Client::MatchGroupSystem;

CLASS(GroupIncomingInviteModalView, ModalWindow) {
  c.operation<&Self::OnConfirmClick>("OnConfirmClick").operation<&Self::OnRejectClick>("OnRejectClick");
}
CLASS(GroupIncomingInviteViewManger, eng::Component) {}

static eng::Shared<Api::UserGroupInviteDto> InviteOf(const std::string& id) {
  const auto invite = Game::Get<MatchGroupSystem>()->GroupInvites[id];
  return invite && invite->InviteType == Api::UserGroupInviteType::Incoming ? invite : nullptr;
}

void GroupIncomingInviteModalView::becameActive() { run(TimerRoutine()); }
void GroupIncomingInviteModalView::display() {
  const auto invite = InviteOf(_userId);
  if (!invite)
    return Close();
  _hasTimerBlock->setActive(invite->ExpiredAfterSeconds.has_value());
  const std::string name = invite->User ? invite->User->Nickname.value_or("") : "";
  _messageText->text = LocalizationManager::Format("User {} Invites you to Group", eng::coloured(name, "yellow"));
}
eng::Task<> GroupIncomingInviteModalView::TimerRoutine() {
  while (const auto invite = InviteOf(_userId)) {
    const auto since = std::chrono::duration_cast<std::chrono::seconds>(eng::now() - invite->CreatedAt).count();
    _timerText->text = std::to_string(std::max<long>(0, invite->ExpiredAfterSeconds.value_or(0) - since));
    co_await eng::delay(1);
  }
}
void GroupIncomingInviteModalView::OnConfirmClick() {
  run(Do(_confirmButton, Game::Get<MatchGroupSystem>()->AcceptGroupInviteAsync(_userId)));
}
void GroupIncomingInviteModalView::OnRejectClick() {
  run(Do(_rejectButton, Game::Get<MatchGroupSystem>()->DeleteInviteAsync(_userId)));
}

void GroupIncomingInviteViewManger::created() {  // the next one of the same player is new, whatever stands open now
  Game::Get<MatchGroupSystem>()->GroupInvites.follow(whileAlive(), [this](const auto& change) {
    if (change.did == eng::Did::Reset)
      _offered.clear();
    else if (change.did == eng::Did::Remove)
      _offered.erase(change.key);
  });
}
std::string GroupIncomingInviteViewManger::NextInvite() const {
  if (!MenuViewChanger::MainMenuReady() || GameManager::Instance().Changing())
    return "";
  for (const auto& [id, invite] : Game::Get<MatchGroupSystem>()->GroupInvites)
    if (InviteOf(id) && !_offered.contains(id))
      return id;
  return "";
}
eng::Task<> GroupIncomingInviteViewManger::OfferAsync() {
  for (;;) {
    co_await eng::until([this] { return !NextInvite().empty(); });
    const std::string id = NextInvite();
    _offered.insert(id);
    auto& windows = ModalWindowManager::Instance();
    co_await windows.Open<GroupIncomingInviteModalView>(*this, "menu/social/group-invite.xml", id).WaitCloseAsync();
  }
}
}  // namespace Quarnel::Menu
