/*
 * Checks the life of the client's event stream: when it counts as connected, when it is opened
 * again and what ends it for good. Signing in opens a stream, and Receive delivers an event on it.
 * A stream that ends or breaks is replaced after a wait of five seconds, or at once when the
 * application regains focus. Tests therefore count the streams opened so far.
 */
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
using UserEventTest = ClientFixture;

TEST_F(UserEventTest, TheStreamIsConnectedFromItsFirstEventAndOpensAgainAfterFiveSeconds) {
  EXPECT_TRUE(backend.streams.empty());
  SignIn();
  ASSERT_EQ(backend.streams.size(), 1u);
  EXPECT_FALSE(events().Connected());
  Receive({.Event = UserEventType::Connected});
  EXPECT_TRUE(events().Connected());
  backend.streams[0]->end();
  EXPECT_FALSE(events().Connected());
  // 4.9 and then 0.2 seconds lie on either side of the five, so a wait that is too short or too
  // long fails.
  Step(4.9);
  EXPECT_EQ(backend.streams.size(), 1u);
  Step(0.2);
  ASSERT_EQ(backend.streams.size(), 2u);
  EXPECT_FALSE(events().Connected());
  // The first event need not be Connected; a Custom one proves the connection as well.
  Receive({.Event = UserEventType::Custom});
  EXPECT_TRUE(events().Connected());
}
TEST_F(UserEventTest, OfManyFailuresInARowOneIsLogged) {
  SignIn();
  const auto fail = [&] {
    backend.streams.back()->end(std::make_exception_ptr(std::runtime_error("no route")));
    Step(5.1);
  };
  fail();
  fail();
  fail();
  EXPECT_EQ(errors, Calls({"Connection broken: no route"}));
  // An event that arrives ends the row of failures, so the next failure is logged again.
  Receive({.Event = UserEventType::Connected});
  fail();
  EXPECT_EQ(errors.size(), 2u);
}
TEST_F(UserEventTest, APlayerWhoComesBackGetsANewConnectionAtOnce) {
  auto& application = eng::the<eng::ApplicationServices>();
  // Nobody is signed in yet, so regaining focus is logged but opens no stream.
  application.focusChanged(true);
  EXPECT_EQ(log.back(), "Force reinit events subscription");
  EXPECT_TRUE(backend.streams.empty());
  Connect();
  std::string seen;
  eng::Subscriptions subscriptions;
  subscriptions.on(events().Connected, [&](bool connected) { seen += connected ? '1' : '0'; });
  application.focusChanged(false);
  application.focusChanged(true);
  EXPECT_EQ(backend.streams.size(), 2u);
  backend.streams[0]->put({.Event = UserEventType::Custom});  // late, on the old connection
  Receive({.Event = UserEventType::Connected});
  // The first 1 is the state at the time of subscribing, the 0 comes from dropping the old stream
  // and the last 1 from the new one.
  EXPECT_EQ(seen, "101");
  application.quitting();
  application.focusChanged(true);
  EXPECT_EQ(backend.streams.size(), 2u);
  EXPECT_FALSE(events().Connected());
}
TEST_F(UserEventTest, AFailingFollowerBreaksItsConnectionAndNoOther) {
  Connect();
  eng::Subscriptions subscriptions;
  int calls = 0;
  subscriptions.on(events().Events, [&](const UserEvent&) {
    if (++calls == 2) {  // a new connection stands before the old one fails
      eng::the<eng::ApplicationServices>().focusChanged(true);
      Receive({.Event = UserEventType::Connected});
    }
    if (calls < 3)
      throw std::runtime_error("follower");
  });
  Receive({.Event = UserEventType::Custom});
  EXPECT_FALSE(events().Connected());
  // An exception from a follower is handled like a broken stream: logged with its text, then
  // followed by a new connection after the wait.
  EXPECT_EQ(errors, Calls({"Connection broken: follower"}));
  Step(5.1);
  Receive({.Event = UserEventType::Custom});
  EXPECT_EQ(calls, 3);
  EXPECT_TRUE(events().Connected());
}
TEST_F(UserEventTest, SigningOutEndsTheStreamAlsoWhileItWaits) {
  Connect();
  authorization().Logout();
  EXPECT_FALSE(events().Connected());
  SignIn();
  // The second sign-out falls into the five seconds between two streams. It has to cancel the
  // wait, or a third stream would open within the minute.
  backend.streams.back()->end();
  authorization().Logout();
  Step(60);
  EXPECT_EQ(backend.streams.size(), 2u);
}
TEST_F(UserEventTest, TheLogTellsNoMatchAddress) {
  Connect();
  Receive(UserEventType::Matchmaking,
          UserEventDataMatchmaking{.Game = GameConnectionInfo{.Urls = {{"kcp://10.1.2.3:5"}}}, .PlayerId = "secret"});
  EXPECT_NE(log.back().find("receive event `<b>Matchmaking</b>`"), std::string::npos);
  EXPECT_EQ(log.back().find("secret"), std::string::npos);
  EXPECT_EQ(log.back().find("10.1.2.3"), std::string::npos);
}
}  // namespace
}  // namespace Quarnel::Client
