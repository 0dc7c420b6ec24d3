#include "Client/MatchGroupSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using namespace std::chrono_literals;
class GroupTest : public ScreenTest {  // in the main menu; nobody does anything by himself
 protected:
  GroupTest() {
    backend.stopped = eng::now();
    SignIn();
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(3);
  }
  Client::WorldClient::World& World() { return backend.TheWorld(); }
  void Later(std::chrono::seconds time) {  // in the backend's world
    *backend.stopped += time;
    Pass(3);
  }
  void JoinGroupOf(const std::string& id) {
    World().GroupInviteArrives(id);
    Pass(2);
    ClickText("Confirm");
    Pass(3);
  }
  bool IsInvitedBy(const std::string& name) {
    return Sees("<color=yellow>" + name + "</color> invites you to a group");
  }
};

TEST_F(GroupTest, InvitationsAreOfferedOnceAndOneAfterTheOther) {
  for (const char* id : {"anna", "clara", "sorrel"})
    World().GroupInviteArrives(id);
  Pass(2);
  Save("group-invite");
  EXPECT_TRUE(IsInvitedBy("Anna"));
  EXPECT_FALSE(IsInvitedBy("Clara"));
  ClickText("Reject");
  Pass(2);
  EXPECT_TRUE(IsInvitedBy("Clara"));
  Press(eng::Key::Escape);  // it waits among the friends
  Pass(2);
  EXPECT_TRUE(IsInvitedBy("Sorrel_and_Ash"));
  Later(2min);
  EXPECT_FALSE(Sees("Reject")) << "it has expired";
  World().GroupInviteArrives("clara");
  Pass(2);
  EXPECT_TRUE(IsInvitedBy("Clara")) << "a new one";
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(GroupTest, WhoInvitesAgainBehindAnotherWindowIsSeenAgain) {
  World().GroupInviteArrives("anna");
  Pass(2);
  Press(eng::Key::Escape);
  World().GroupInviteArrives("clara");
  Pass(2);
  World().GroupInviteIsTakenBack("anna");
  Pass(2);
  World().GroupInviteArrives("anna");
  Pass(2);
  EXPECT_TRUE(IsInvitedBy("Clara"));
  ClickText("Reject");
  Pass(2);
  EXPECT_TRUE(IsInvitedBy("Anna"));
}
TEST_F(GroupTest, AnOfferThatCostsTooMuchWaitsForMoney) {
  JoinGroupOf("anna");
  Save("menu-group");
  World().account.User.Gold = 10;
  World().OfferArrives({.Type = "capture_the_flag", .Bid = 25, .NetworkVersion = 15});
  Pass(3);
  Save("match-offer-poor");
  EXPECT_TRUE(Sees("You have only 10 ZELT"));
  EXPECT_FALSE(The<eng::Button>("confirm").interactable());
  World().account.User.Gold = 100;
  Pass(3);
  EXPECT_FALSE(Sees("You have only 10 ZELT"));
  Save("match-offer");
  Click("confirm");
  Pass(1.5);  // everybody has agreed
  EXPECT_TRUE(Has("members")) << "one reads how it has ended";
  Save("match-offer-confirmed");
  Pass(3);
  EXPECT_FALSE(Has("members"));
  EXPECT_EQ(Client::Game::Get<Client::MatchmakingSystem>()->State()->State, Api::MatchSearchState::Search);
}
TEST_F(GroupTest, ADeclinedOfferIsNotSeenAgain) {
  JoinGroupOf("anna");
  World().OfferArrives({.Type = "capture_the_flag", .Bid = 5, .NetworkVersion = 15});
  Pass(3);
  ClickText("Cancel");
  Pass(5);
  EXPECT_FALSE(Has("members"));
  World().OfferArrives({.Type = "base_capture", .Bid = 5});
  Pass(3);
  EXPECT_TRUE(Has("members")) << "another one";
  EXPECT_EQ(The<eng::Image>("kind").picture(), "mode-base");
  Save("match-offer-siege");
  World().IsKicked();
  Pass(5);
  EXPECT_FALSE(Has("members")) << "it belongs to the group";
}
TEST_F(GroupTest, ABackendThatRefusesDoesNotKeepAnOfferOpen) {
  JoinGroupOf("anna");
  World().OfferArrives({.Type = "capture_the_flag", .Bid = 5});
  Pass(3);
  backend.lost = "PostUserGroupOfferCancel";
  Click("cancel");
  Pass(2);  // an event may still tell that it was heard
  EXPECT_TRUE(Has("members"));
  Press(eng::Key::Escape);
  Pass(1);
  EXPECT_FALSE(Has("members"));
  Pass(5);
  EXPECT_FALSE(Has("members")) << "it doesn't come again";
}
TEST_F(GroupTest, AnOfferThatHasEndedIsNotAnswered) {
  JoinGroupOf("anna");
  for (const auto& leave :
       std::initializer_list<std::function<void()>>{[this] { Press(eng::Key::Escape); }, [this] { Click("cancel"); }}) {
    World().OfferArrives({.Type = "capture_the_flag", .Bid = 5});
    Pass(3);
    World().OfferIsTakenBack();
    Pass(1);
    EXPECT_TRUE(Has("members")) << "one reads how it has ended";
    EXPECT_FALSE(The<eng::Button>("confirm").interactable());
    leave();
    Pass(1);
    EXPECT_FALSE(Has("members"));
    EXPECT_FALSE(Sees("There is no offer for marlow"));
  }
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(GroupTest, AMembersMenuGoesWhenItIsNotTrueAnyMore) {
  JoinGroupOf("anna");
  const auto open = [this](const char* place, const char* item) {
    Click(place);
    Pass(0.5);
    EXPECT_TRUE(Sees(item));
  };
  open("me", "Leave group");
  World().BecomesOwner(World().Id());
  Pass(0.5);
  EXPECT_FALSE(Sees("Leave group")) << "it would dismiss the group now";
  open("first", "Remove from group");
  World().LeavesGroup("anna");
  Pass(0.5);
  EXPECT_FALSE(Sees("Remove from group"));
}
TEST_F(GroupTest, OthersWaitUntilARegionIsChosen) {
  JoinGroupOf("anna");
  MenuViewChanger::Current().OpenServerSelectionView();
  Pass(1);
  World().OfferArrives({.Type = "capture_the_flag", .Bid = 5});
  World().GroupInviteArrives("clara");
  Pass(3);
  EXPECT_TRUE(Sees("Choose a region"));
  EXPECT_FALSE(Has("members") || IsInvitedBy("Clara"));
  Click("regions/region");
  Pass(3);
  EXPECT_TRUE(Has("members") && IsInvitedBy("Clara"));
}
TEST_F(GroupTest, TheOwnersBattleBeginsOnceAllHaveAgreed) {
  JoinGroupOf("anna");
  World().BecomesOwner(World().Id());
  Pass(1);
  Click("me");
  Pass(0.5);
  Save("group-tray-own");
  EXPECT_TRUE(Sees("Dismiss group"));
  Press(eng::Key::Escape);
  ClickText("Flag hunt");
  Pass(1.5);
  Click("start");
  Pass(2);
  Save("match-offer-owner");
  EXPECT_TRUE(Sees("Waiting for team members"));
  EXPECT_TRUE(Sees("Confirmed"));
  World().AnswersOffer("anna", true);
  Pass(5);
  EXPECT_TRUE(Sees("Searching for players"));
}
TEST_F(GroupTest, MembersKeepTheirPlaces) {
  JoinGroupOf("clara");
  const auto name = [this](const char* place) { return Text(std::string(place) + "/nickname"); };
  EXPECT_EQ(name("first"), "Clara");
  World().BecomesOwner(World().Id());
  World().PostUserGroupInvite("anna");
  World().AnswersGroupInvite("anna", true);
  Pass(2);
  EXPECT_EQ(name("second"), "Anna");
  GameManager::Instance().LoadMenuSceneAsync().forget();  // as after a battle
  Pass(5);
  EXPECT_EQ(name("first") + " " + name("second"), "Clara Anna");
  Click("third");  // a free place
  Pass(1);
  EXPECT_EQ(Text("title"), "Friends");
  Press(eng::Key::Escape);
  Pass(1);
  const auto& second = The<eng::Layout>("second");
  const auto besideIt = [&second] {
    const eng::Vec2 at = second.toScreen({second.rect().x - 2, second.rect().centre().y});
    const auto seen = eng::the<eng::Screen>().picture();
    return seen->row(seen->height - 1 - static_cast<int>(at.y))[static_cast<int>(at.x)];
  };
  const auto before = besideIt();
  Put({.kind = eng::InputEvent::PointerMove, .at = second.toScreen(second.rect().centre())});
  Pass(0.1);
  EXPECT_NE(besideIt(), before) << "a ring answers the pointer";
  Click("first");
  Pass(0.5);
  Save("group-tray-owner");
  EXPECT_TRUE(Sees("Make group leader"));
  ClickText("Remove from group");
  Pass(3);
  EXPECT_EQ(name("first"), "Invite");
}
TEST_F(GroupTest, WhatASceneChangeHasClosedIsShownAgain) {
  World().GroupInviteArrives("anna");
  World().WalletNotificationArrives({.Type = "deposit", .Status = "approved"});
  Pass(2);
  GameManager::Instance().LoadMenuSceneAsync().forget();
  Pass(5);
  EXPECT_TRUE(IsInvitedBy("Anna"));
  EXPECT_EQ(World().account.Notifications.size(), 1u) << "it doesn't run out, and waits";
  Press(eng::Key::Escape);
  Pass(1.5);
  Save("wallet-notice");
  ClickText("OK");
  Pass(3);
  EXPECT_TRUE(World().account.Notifications.empty());
  EXPECT_EQ(errors, std::vector<std::string>());
}
}  // namespace
}  // namespace Quarnel::Menu
