/*
 * Exercises the client's systems for data from the backend: static data, versions, sign-outs,
 * server lists, regions, match modes and leaderboards. A test signs in or calls a system, then
 * answers or fails the waiting request by the name of its operation, and checks what the system
 * shows. The backend replies when the test says so, and Step moves the clock past the waits before
 * a repeated request. The order of answers, steps and checks is therefore part of the case being
 * tested.
 */
#include "Client/Leaderboards.h"
#include "Client/LogoutSystem.h"
#include "Client/MatchModeSystem.h"
#include "Client/ServerRegionSystem.h"
#include "Client/StaticDataSystem.h"
#include "Client/VersionSystem.h"
#include "Engine/Http/Http.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
using PublicDataTest = ClientFixture;

// Three replies make up the static data: stars, boosters and the general data. They become visible
// together, so while one is missing the other two stay hidden, even if they have arrived.
TEST_F(PublicDataTest, StaticDataIsLoadedUntilAllOfItIsThere) {
  auto& system = *Game::Get<StaticDataSystem>();
  // A cost that is not known yet reads as 0 instead of failing.
  EXPECT_EQ(system.GetBoosterCost(BoosterType::Slowdown), 0);
  SignIn();
  backend.Fail<PageDtoTankStarProduct>("ClientGetStars");
  backend.Answer("ClientGetBoosters", PageDtoBoosterItem{.Content = {{BoosterItem{.Type = BoosterType::Slowdown}}}});
  backend.Answer("ClientGetStaticData", ClientStaticData());
  EXPECT_FALSE(system.Ready());
  EXPECT_TRUE(system.GetAllBoosters().empty());
  EXPECT_EQ(system.Loaded().kind, LoadState::Failed);
  Decimal shown;  // as a screen does in display()
  eng::Subscriptions subscriptions;
  subscriptions.show([&] { shown = system.GetBoosterCost(BoosterType::Slowdown); });
  // After a failed round the three requests are made again, also those that were answered, which
  // is why their answers are scripted anew. The second wait is longer: 2.1 seconds are enough for
  // the first, 4.1 for the next.
  Step(2.1);
  // A reply without a value counts as not loaded, just like a failure, and leads to another round.
  backend.AnswerNone<PageDtoTankStarProduct>("ClientGetStars");
  backend.Answer("ClientGetBoosters", PageDtoBoosterItem());
  backend.Answer("ClientGetStaticData", ClientStaticData());
  Step(4.1);
  backend.Answer("ClientGetStars", PageDtoTankStarProduct{.Content = {{TankStarProduct{.Level = 3}}}});
  // Two entries of the same type: the first one counts, so the cost is 7 and not 8. The
  // subscription above first read 0 and has to be run again to see it.
  backend.Answer("ClientGetBoosters",
                 PageDtoBoosterItem{.Content = {{BoosterItem{.Type = BoosterType::Slowdown, .Price = 7},
                                                 BoosterItem{.Type = BoosterType::Slowdown, .Price = 8}}}});
  EXPECT_FALSE(system.Ready());
  backend.Answer("ClientGetStaticData", ClientStaticData{.BuyTankUrl = "url"});
  EXPECT_TRUE(system.Ready());
  EXPECT_EQ(shown, 7);
  EXPECT_EQ(system.Loaded().kind, LoadState::Here);
  EXPECT_EQ(system.GetAllStars()[0].Level, 3);
  EXPECT_EQ(system.GetBoosterCost(BoosterType::Slowdown), 7);
  // Static data belongs to no player, so signing out must not clear it.
  authorization().Logout();
  EXPECT_TRUE(system.Ready());
  EXPECT_EQ(system.GetStaticData()->BuyTankUrl, "url");
}
TEST_F(PublicDataTest, RefusedStaticDataIsAskedForAgainWithTheNextConnection) {
  Connect();
  // A 404 is a refusal and not a bad line. No repeated request is waiting right after it; the next
  // one comes when the event stream has ended and a new connection stands.
  backend.FailAny("ClientGetStars", std::make_exception_ptr(ApiException(404, "")));
  backend.Answer("ClientGetBoosters", PageDtoBoosterItem());
  backend.Answer("ClientGetStaticData", ClientStaticData());
  EXPECT_EQ(Asked("ClientGetStars"), 0);
  backend.streams.back()->end();
  Step(5.1);
  Connect();
  EXPECT_EQ(Asked("ClientGetStars"), 1);
}
TEST_F(PublicDataTest, ANewerVersionIsNoticed) {
  // Parts are compared as numbers, so 1.10 is newer than 1.9, and a missing part is lower than a
  // given 0, so 1.4 is older than 1.4.0. Text that is no version of two to four non-negative
  // parts, such as "2", "beta" or "1.-2", never makes the client outdated, whatever stands on the
  // other side.
  const struct {
    const char *current, *actual;
    bool outdated;
  } cases[] = {{"1.4", "1.4.0", true}, {"1.10", "1.9", false}, {"1.4", "beta", false},      {"2", "3.0", false},
               {"1.2.3", "1.3", true}, {"1.2", "1.2", false},  {"1.2.3.4.5", "9.0", false}, {"1.-2", "9.0", false}};
  for (const auto& each : cases)
    EXPECT_EQ(VersionSystem::IsOutdated(each.current, each.actual), each.outdated) << each.current;
  auto& system = *Game::Get<VersionSystem>();
  Connect();
  Receive({.Event = UserEventType::VersionUpdated});
  backend.Answer("ClientGetLatestVersion", ClientVersionDto{.LatestVersion = "99.0"});
  EXPECT_TRUE(system.Outdated());
  system.CheckVersion();
  // A check that brings no value leaves the version known before in place.
  backend.AnswerNone<ClientVersionDto>("ClientGetLatestVersion");
  EXPECT_EQ(system.LatestVersion(), "99.0");
}
TEST_F(PublicDataTest, TheBackendSignsThePlayerOut) {
  std::string seen;
  eng::Subscriptions subscriptions;
  // Authorized is read inside the callback, which shows that the player is already signed out when
  // followers hear of it. The reason is null when the event carries no data.
  subscriptions.on(Game::Get<LogoutSystem>()->LogoutChannel, [&](const Shared<UserEventDataLogout>& reason) {
    seen += (authorization().Authorized() ? "signed in " : "signed out ") + (reason ? ToString(reason->Cause) : "none");
  });
  Connect();
  Receive(UserEventType::Logout, UserEventDataLogout{.Cause = LogoutCause::Banned});
  EXPECT_EQ(seen, "signed out Banned");
  Connect();
  Receive({.Event = UserEventType::Logout});
  EXPECT_EQ(seen, "signed out Bannedsigned out none");
}
TEST_F(PublicDataTest, APlayerWhoseTokensAreRefusedIsSignedOut) {
  SignIn();
  const auto refusal = [](int status) { return std::make_exception_ptr(ApiException(status, "")); };
  // Ends the stream, which makes the client ask for the profile, and refuses that. A refresh of 0
  // means that no request for new tokens is expected. The step of 5.1 seconds lets the stream open
  // again for the next call.
  const auto cutAndTry = [&](int profile, int refresh) {
    backend.streams.back()->end();
    backend.FailAny("ProfileGet", refusal(profile));
    if (refresh)
      backend.FailAny("RefreshToken", refusal(refresh));
    Step(5.1);
    return authorization().Authorized();
  };
  // A 503 says nothing about the tokens. A 401 leads to a refresh, and only when that is refused
  // with 401 too does the player lose the session.
  EXPECT_TRUE(cutAndTry(503, 0));
  EXPECT_TRUE(cutAndTry(401, 503)) << "they may still be good";
  EXPECT_FALSE(cutAndTry(401, 401));
}
TEST_F(PublicDataTest, APlayerWhoHasSignedOutIsNotSignedOutAgain) {
  int told = 0;
  eng::Subscriptions subscriptions;
  subscriptions.on(Game::Get<LogoutSystem>()->LogoutChannel, [&](const auto&) { ++told; });
  SignIn();
  backend.streams.back()->end();
  authorization().Logout();
  const auto refusal = std::make_exception_ptr(ApiException(401, ""));
  backend.FailAny("ProfileGet", refusal);
  // Once signed out, the client may or may not still ask for new tokens. Both are allowed here, as
  // long as the channel stays silent.
  if (Asked("RefreshToken"))
    backend.FailAny("RefreshToken", refusal);
  EXPECT_EQ(told, 0);
  // The same refusals for a player who is signed in are told, exactly once. This shows that the
  // silence above came from the sign-out.
  SignIn();
  backend.streams.back()->end();
  backend.FailAny("ProfileGet", refusal);
  backend.FailAny("RefreshToken", refusal);
  EXPECT_EQ(told, 1) << "the menu waits for it";
}
TEST_F(PublicDataTest, OneRequestForServersServesAllWhoAsk) {
  auto& system = *Game::Get<ServerRegionSystem>();
  const auto servers = [](int count) {
    return PageDtoClientGameServerInfoDto{.Content = std::vector<Optional<ClientGameServerInfoDto>>(
                                              static_cast<std::size_t>(count), ClientGameServerInfoDto())};
  };
  // Gives -1 while the task has no value, to tell that from an empty list.
  const auto countOf = [](const auto& task) { return task.state()->value ? int(task.state()->value->size()) : -1; };
  auto a = system.GetServerListAsync(false), b = system.GetServerListAsync(true);
  EXPECT_EQ(Asked("ClientGetGameServers 15"), 1);
  // Cancelling one caller must not cancel the request that the other still waits for.
  a.cancel();
  backend.Answer("ClientGetGameServers", servers(2));
  EXPECT_EQ(countOf(b), 2);
  // Without force the list from before is given at once; with true a new request is made, and its
  // failure reaches the caller.
  EXPECT_EQ(countOf(system.GetServerListAsync(false)), 2);
  const auto forced = system.GetServerListAsync(true);
  backend.Fail<PageDtoClientGameServerInfoDto>("ClientGetGameServers");
  EXPECT_TRUE(forced.state()->failure);
  const auto next = system.GetServerListAsync(true);
  backend.Answer("ClientGetGameServers", servers(0));
  EXPECT_EQ(countOf(next), 0);
  // An empty list is not kept as an answer: the next call asks again although it does not force
  // it.
  EXPECT_TRUE(system.GetServerListAsync(false).running());
}
TEST_F(PublicDataTest, TheRegionFollowsTheAccount) {
  auto& system = *Game::Get<ServerRegionSystem>();
  Connect();
  backend.Answer("ProfileGet", UserDto{.Region = "eu"});
  EXPECT_EQ(system.Region(), "eu");
  const Task<> change = system.ChangeRegionAsync({});
  // No region is sent as an empty argument, hence the space at the end.
  EXPECT_EQ(backend.asked.back(), "ProfileChangeRegion ");
  Receive(UserEventType::User, UserEventDataUser{.Region = "asia"});
  EXPECT_EQ(system.Region(), "asia");
  authorization().Logout();
  EXPECT_FALSE(system.Region());
}
TEST_F(PublicDataTest, AChosenRegionOutlivesABadLine) {
  auto& system = *Game::Get<ServerRegionSystem>();
  const auto lose = [this] { backend.FailAny("ProfileChangeRegion", std::make_exception_ptr(eng::HttpError("lost"))); };
  SignIn();
  system.ChangeRegionAsync("eu").forget();
  lose();
  // A lost request is repeated within 2.1 seconds, and the change counts as under way in the
  // meantime.
  Step(2.1);
  ASSERT_EQ(Asked("ProfileChangeRegion eu"), 1);
  EXPECT_TRUE(system.IsChanging());
  lose();
  system.ChangeRegionAsync("asia").forget();
  Step(30);
  EXPECT_EQ(Asked("ProfileChangeRegion eu"), 0) << "the last choice counts";
  lose();
  authorization().Logout();
  SignIn();
  Step(30);
  EXPECT_EQ(Asked("ProfileChangeRegion"), 0) << "another player has not chosen it";

  // A refusal by the backend is final, unlike a lost line: the task fails and nothing is repeated.
  const Task<> refused = system.ChangeRegionAsync("moon");
  backend.FailAny("ProfileChangeRegion", std::make_exception_ptr(ApiException(400, "no such region")));
  EXPECT_TRUE(refused.state()->failure);
  EXPECT_FALSE(system.IsChanging());
}
TEST_F(PublicDataTest, MatchModesAreReplacedByTheLatestOffer) {
  auto& system = *Game::Get<MatchModeSystem>();
  const auto modes = [](std::vector<Text> names) {
    MatchTypesDto types{.Values = {{}}};
    for (const Text& name : names)
      types.Values->push_back(MatchTypeInfoDto{.MatchType = name, .Info = MatchInfoDto{.GroupSize = 6}});
    return types;
  };
  Connect();
  // The entry without a name is skipped. The later offer replaces the whole map, so "a" is gone
  // after it and not merged with "b".
  backend.Answer("MatchTypesList", modes({"a", {}, "b"}));
  EXPECT_EQ(KeysOf(system.MatchTypes), "a b ");
  EXPECT_EQ(system.GetMatchInfo("a")->GroupSize, 6);
  EXPECT_FALSE(system.GetMatchInfo({}));
  Receive({.Event = UserEventType::MatchModes});
  backend.Answer("MatchTypesList", modes({"b"}));
  EXPECT_EQ(KeysOf(system.MatchTypes), "b ");
}
TEST_F(PublicDataTest, BoardsAreLoadedWhenAskedForAndSurviveFailuresAndSignOuts) {
  auto& system = *Game::Get<TankLeaderboardSystem>();
  EXPECT_FALSE(system.LeaderboardCache());
  SignIn();
  system.Refresh();
  backend.Answer("TankLeaderboardGet 0 20", TankLeaderboardDto{.Total = 3});
  // The failure of this second refresh keeps the total of 3 on show until the repeated request
  // brings 4.
  system.Refresh();
  backend.Fail<TankLeaderboardDto>("TankLeaderboardGet");
  EXPECT_EQ(system.LeaderboardCache()->Total, 3);
  Step(2.1);
  backend.Answer("TankLeaderboardGet 0 20", TankLeaderboardDto{.Total = 4});
  system.Refresh();
  authorization().Logout();
  Step(30);
  // The one request is that of the last Refresh, made before the sign-out and never answered; 30
  // seconds add no other.
  EXPECT_EQ(Asked("TankLeaderboardGet"), 1) << "who has signed out would be refused";
  EXPECT_EQ(system.LeaderboardCache()->Total, 4);
  EXPECT_EQ(errors, Calls({"a task failed: TankLeaderboardGet fails"}));
}
}  // namespace
}  // namespace Quarnel::Client
