/*
 * Checks the friends screen and the profiles against a simulated backend in which nothing happens
 * unless a test asks for it. The tests search, ask, accept and open profiles, then read the lists
 * and texts on show. Several of them lose replies or cut the live streams first, to make sure that
 * a missing answer is not told as an empty one and that the data comes by itself once the line is
 * back.
 */
#include "Engine/Draw/Markup.h"
#include "Menu.Runtime/Social/Friends/FriendNotices.h"
#include "Menu.Runtime/Social/Profile/UserProfileView.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class FriendsTest : public ScreenTest {
 protected:
  void SetUp() override { backend.stopped = eng::now(); }  // nobody comes, goes or answers by himself
  // Takes the first label below each child of the list as the name, so every card needs to have
  // one.
  std::vector<std::string> Names(std::string_view list) {  // from the top down
    std::vector<std::string> names;
    for (const eng::SceneObject* card : The<eng::Layout>(list).object().children())
      names.push_back(card->getBelow<eng::Label>()->text());
    return names;
  }
  // Selects the earlier query first, since typing would otherwise add to it.
  void Search(const std::string& query) {
    Click("query/field");
    Press(eng::Key::A, eng::Modifier::Control);
    Type(query);
    Press(eng::Key::Return);
  }
};

TEST_F(FriendsTest, AFoundPlayerIsAskedAndARequestAccepted) {
  Open("friends");
  Save("friends");
  // A query of blanks starts no search.
  Search("  ");
  EXPECT_FALSE(Has("searching"));
  Search("nobody like that");
  EXPECT_TRUE(Has("searching"));
  Search("holly");  // only this one is answered
  Pass(2);
  EXPECT_FALSE(Has("not-found"));
  EXPECT_EQ(Text("found/nickname"), "Hollyhock_York");
  // Holds the reply back long enough to see the loader; the 200 seconds below then cover even the
  // slowest one.
  const double usual = std::exchange(backend.slowest, 100);
  Click("found/add-friend");
  Pass(1);
  EXPECT_TRUE(Has("found/add-friend/loader")) << "it is under way";
  backend.slowest = usual;
  Pass(200);
  EXPECT_TRUE(Has("found/cancel-friend"));
  EXPECT_FALSE(Has("found/add-friend"));

  EXPECT_EQ(Text("waiting/label"), "1");
  Click("accept-friend");
  Pass(2);
  EXPECT_FALSE(Has("waiting"));
  EXPECT_TRUE(Sees("No requests"));
  const auto friends = Names("all-friends/items");
  EXPECT_EQ(std::ranges::count(friends, "WillowBarkTea_12"), 1);
  EXPECT_EQ(friends.back(), "Dmitri") << "he is not online";
  const eng::SceneObject& dmitri = *The<eng::Layout>("all-friends/items").object().lastChild();
  EXPECT_EQ(dmitri.find("portrait/avatar")->get<eng::Image>()->picture(), "avatar-1") << "he has no picture";
  EXPECT_FALSE(Has("group-invitations/some"));
  backend.TheWorld().GroupInviteArrives("sorrel");
  Pass(2);
  EXPECT_EQ(Names("group-invitations/items"), std::vector<std::string>{"Sorrel_and_Ash"});
  Save("friends-changed");
  Search("nobody like that");
  Pass(2);
  EXPECT_TRUE(Has("not-found"));
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(FriendsTest, APictureOpensTheProfile) {
  Open("friends");
  // Two clicks 0.6 seconds apart don't count as a double click. The third follows the second at
  // once, and that pair opens the profile.
  Click("all-friends/portrait");
  Pass(0.6);
  Click("all-friends/portrait");
  EXPECT_FALSE(Has("profile"));
  Click("all-friends/portrait");
  EXPECT_EQ(Text("profile/nickname"), "Anna") << "she is known already";
  EXPECT_TRUE(Has("loading"));
  Pass(2);
  EXPECT_EQ(Text("profile/kills/value"), "960");
  EXPECT_TRUE(Has("profile/remove-friend"));
  Save("profile");

  Open("profile/nobody");
  Pass(2);
  EXPECT_TRUE(Has("not-found"));
  EXPECT_EQ(Text("profile/nickname"), "-");
  EXPECT_FALSE(Has("profile/add-friend"));
  Save("profile-missing");
}
TEST_F(FriendsTest, AProfileComesOnceTheLineIsBack) {
  // Both rounds lose the replies, but only the one with cut streams may speak of a missing
  // connection. Neither may claim that the player doesn't exist, and both must show the profile
  // within 12 seconds of the losses ending.
  for (const bool isCut : {true, false}) {  // else replies get lost while live events tell that the line stands
    Open("friends");
    backend.losses = 1;
    if (isCut)
      backend.CutStreams();
    Open("profile/anna");
    Pass(1.5);
    EXPECT_EQ(Sees("No connection"), isCut);
    EXPECT_FALSE(Sees("Player not found"));
    backend.losses = 0;
    Pass(12);
    EXPECT_EQ(Text("profile/kills/value"), "960");
  }
}
TEST_F(FriendsTest, ASearchIsAnsweredOnceTheLineIsBack) {
  Open("friends");
  backend.losses = 1;
  backend.CutStreams();
  // The search is sent while replies are lost and isn't repeated by the test, so the screen itself
  // has to ask again.
  Search("holly");
  Pass(1.5);
  EXPECT_TRUE(Sees("No connection"));
  backend.losses = 0;
  Pass(12);
  EXPECT_FALSE(Sees("Nobody found"));
  EXPECT_EQ(Text("found/nickname"), "Hollyhock_York");
}
TEST_F(FriendsTest, TheKeyboardOpensAProfile) {
  Open("friends");
  Press(eng::Key::Tab);
  The<ProfileAvatar>("all-friends/portrait").focus();
  Press(eng::Key::Return);
  EXPECT_EQ(Text("profile/nickname"), "Anna");
}
TEST_F(FriendsTest, OneselfOffersNothing) {
  Open("profile/" + backend.TheWorld().Id());
  Pass(2);
  EXPECT_EQ(Text("profile/nickname"), "Marlow");
  EXPECT_FALSE(Has("profile/add-friend"));
  EXPECT_FALSE(Has("profile/invite"));
}
TEST_F(FriendsTest, NewRequestsAreTold) {
  Open("friends");
  engine.root().add<FriendNotificationManager>();
  // A name that looks like markup must appear as typed, not turn the notice bold.
  backend.TheWorld().AddPerson("<b>Clara</b>");
  backend.TheWorld().FriendRequestArrives("<b>clara</b>");
  Pass(1);
  EXPECT_TRUE(Sees("New friend request from <color=yellow>" + eng::escapeMarkup("<b>Clara</b>") + "</color>"));
  // One request was waiting from the start, and this is the second.
  EXPECT_EQ(Text("waiting/label"), "2");
}
TEST_F(FriendsTest, NobodyIsCalledFriendlessBeforeThereIsAnAnswer) {
  Open("friends");
  SignInWithoutData();
  // Each of these would be a claim about data that hasn't arrived, so the screen offers another
  // try instead.
  for (const char* claim : {"No friends yet", "No requests", "Nothing sent"})
    EXPECT_FALSE(Sees(claim)) << claim;
  EXPECT_TRUE(Sees("Try again"));
  backend.losses = 0;
  Pass(12);
  EXPECT_FALSE(Names("all-friends/items").empty());
  EXPECT_FALSE(Sees("Try again"));
}
}  // namespace
}  // namespace Quarnel::Menu
