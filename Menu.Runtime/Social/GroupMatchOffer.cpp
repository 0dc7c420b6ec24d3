// The battle that the group's leader offers to all members, and who has agreed so far.
#include <ranges>
#include "Api/Records/Social.h"
#include "Client/Game.h"
#include "Client/GameUtils.h"
#include "Client/GarageSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Client/MatchModeSystem.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
enum class MemberState { Waiting, Accept, Decline };
struct MemberRow {
  std::string nickname;
  Api::Text avatar;
  MemberState state = MemberState::Waiting;
  bool isLast = false;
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
  eng::Part<eng::SceneObject> _line{this, "line"};
};

class GroupMatchOfferModalView : public ModalWindow {
  DESCRIBED(GroupMatchOfferModalView)
 protected:
  void display() override;
  void Escape() override;

 private:
  Api::Text GetTankIdForAccept() const;
  void OnConfirmClick();
  void OnCancelClick();
  eng::Part<eng::Label> _titleText{this, "title"}, _messageText{this, "message"}, _why{this, "poor/why"};
  eng::Part<eng::SceneObject> _poor{this, "poor"};
  eng::Part<eng::Image> _kind{this, "kind"};
  eng::Part<eng::ItemList> _memberRoot{this, "members"};
  eng::Part<eng::Button> _confirmButton{this, "confirm"}, _cancelButton{this, "cancel"};
  eng::Part<eng::SceneObject> _confirmed{this, "confirmed"};
};

class GroupMatchOfferViewManager : public eng::Component {
  DESCRIBED(GroupMatchOfferViewManager)
 protected:
  void becameActive() override { _offers = untilDestroyed(OfferAsync()); }

 private:
  eng::Task<> OfferAsync();
  eng::Latest _offers;
};

using Client::Game, Client::GarageSystem, Client::MatchGroupSystem;

CLASS(GroupMatchMemberStateView, eng::Component) {}
CLASS(GroupMatchOfferModalView, ModalWindow) {
  c.operation<&Self::OnConfirmClick>("OnConfirmClick").operation<&Self::OnCancelClick>("OnCancelClick");
}
CLASS(GroupMatchOfferViewManager, eng::Component) {}

static eng::Shared<Api::UserGroupMatchOfferDto> Offer() {
  return Game::Get<MatchGroupSystem>()->GroupMatchMatchOffer();
}
static std::string MyId() {
  const auto user = Game::Get<GarageSystem>()->User();
  return user ? user->UniqueId.value_or("") : "";
}
static bool Holds(const Api::List<Api::Text>& ids, const std::string& id) {
  return ids && std::ranges::count(*ids, Api::Text(id)) > 0;
}
static MemberState StateOf(const std::string& id, const Api::UserGroupMatchOfferDto& offer) {
  return Holds(offer.AcceptedUsers, id)   ? MemberState::Accept
         : Holds(offer.DeclinedUsers, id) ? MemberState::Decline
                                          : MemberState::Waiting;
}

static std::vector<MemberRow> MembersOf(const Api::UserGroupMatchOfferDto& offer) {
  std::vector<MemberRow> rows;
  for (const auto& user : Api::Present(offer.OfferedUsers))
    rows.push_back({user.Nickname.value_or(""), user.AvatarUrl, StateOf(user.UniqueId.value_or(""), offer)});
  if (!rows.empty())
    rows.back().isLast = true;
  return rows;
}

void GroupMatchMemberStateView::show(const MemberRow& row) {
  constexpr const char *kTexts[] = {"Waiting", "Accepted", "Declined"}, *kColours[] = {"quiet", "mint", "coral"};
  const auto state = static_cast<std::size_t>(row.state);
  _avatarImage->Show(row.avatar);
  _nickname->text = row.nickname;
  _line->setActive(!row.isLast);
  _stateText->text = kTexts[state];
  _stateText->colour = _coloredGraphics->colour = eng::themed(kColours[state]);
}

static std::string PictureOf(const Api::Text& kind) {
  for (const char* known : {"mode-treasure", "mode-flag", "mode-base", "mode-range"})
    if (kind == known)
      return known;
  return "mode-quick";  // a backend may say anything
}
void GroupMatchOfferModalView::display() {
  const auto offer = Offer();
  if (!offer) {  // what stood last stays while the window closes
    _confirmButton->interactable = false;
    return;
  }
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(offer->MatchType);
  const auto description =
      info && info->ClientDescription ? *info->ClientDescription : Api::MatchModeClientDescription();
  const std::string term = description.Term.value_or("");
  _kind->picture = PictureOf(description.Image);
  _titleText->text = term.empty() ? "" : LocalizationManager::Translate(term + "_title", term);
  const eng::Decimal bid = offer->Bid.value_or(0);
  const auto me = Client::GameUtils::TryGetMeMember(*Game::Get<MatchGroupSystem>());
  _messageText->text = me && me->Owner
                           ? LocalizationManager::Translate("Waiting for team members")
                           : LocalizationManager::Format(
                                 "Group leader requests confirmation to participate in a match with a stake of {}",
                                 eng::coloured(FormatCurrencyValue(bid), "yellow"));
  _memberRoot->show<GroupMatchMemberStateView>(MembersOf(*offer));

  const auto user = Game::Get<GarageSystem>()->User();
  const eng::Decimal gold = user ? user->Gold : 0;
  const bool accepted = Holds(offer->AcceptedUsers, MyId());
  _confirmButton->object().setActive(!accepted);
  _confirmed->setActive(accepted);
  _confirmButton->interactable = gold >= bid;
  _poor->setActive(gold < bid);
  _why->text = LocalizationManager::Format("You have only {} ZELT", FormatCurrencyValue(gold));
}
Api::Text GroupMatchOfferModalView::GetTankIdForAccept() const {
  const auto offer = Offer();
  const auto info = Game::Get<Client::MatchModeSystem>()->GetMatchInfo(offer ? offer->MatchType : Api::Text());
  const auto& garage = *Game::Get<GarageSystem>();
  const auto tank = garage.ChosenOf(garage.Tanks | std::views::values | std::views::filter([&](const auto& each) {
                                      return !each->IsFree || (info && info->FreeTankSupport);
                                    }));
  return tank ? tank->UniqueId : Api::Text();
}
void GroupMatchOfferModalView::OnConfirmClick() {
  run(Do(_confirmButton, Game::Get<MatchGroupSystem>()->AcceptGroupOfferAsync(GetTankIdForAccept()), Stays));
}
void GroupMatchOfferModalView::OnCancelClick() {
  if (!Offer())
    return Close();
  run(Do(_cancelButton, Game::Get<MatchGroupSystem>()->CancelGroupOfferAsync()));
}
void GroupMatchOfferModalView::Escape() {  // declines as well, but a backend that refuses that can't keep it open
  if (Offer())
    Game::Get<MatchGroupSystem>()->CancelGroupOfferAsync().forget();
  Close();
}

eng::Task<> GroupMatchOfferViewManager::OfferAsync() {
  const auto isOffered = [] {
    const auto offer = Offer();
    return offer && !Holds(offer->DeclinedUsers, MyId()) && MenuViewChanger::MainMenuReady() &&
           !GameManager::Instance().Changing() && Game::Get<MatchGroupSystem>()->GroupMembers.size() > 0;
  };
  for (;;) {
    co_await eng::until(isOffered);
    const eng::Ref<GroupMatchOfferModalView> window(
        &ModalWindowManager::Instance().Open<GroupMatchOfferModalView>(*this, "menu/social/match-offer.xml"));
    do {  // the next offer may come while the last one's end can still be read
      co_await eng::until([&] { return !window || window->IsClosing() || !isOffered(); });
      if (window && !window->IsClosing())
        co_await eng::within(2, eng::until(isOffered));
    } while (window && !window->IsClosing() && isOffered());
    if (window)
      window->Close();
    co_await eng::until([&] { return !isOffered(); });  // else one that was declined here would open again
  }
}
}  // namespace Quarnel::Menu
