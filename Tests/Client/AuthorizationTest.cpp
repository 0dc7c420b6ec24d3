/*
 * Checks how the client gets, keeps, renews and drops its tokens, against a fake backend and a
 * clock that the tests step by hand. Requests wait in the fake until a test answers or fails them,
 * which lets a test put a sign-out or another sign-in in between. The tokens lie in the
 * preferences under keys that carry the backend's address. Several tests rest on the same rule: a
 * refresh is due 300 seconds before the token ends, and the next try comes 5 seconds after the
 * last.
 */
#include <filesystem>
#include <fstream>
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/Resources.h"
#include "Tests/Client/ClientFixture.h"
#include "Tests/Engine/Base/TestFolder.h"

namespace Quarnel::Client {
namespace {
class AuthorizationTest : public ClientFixture {
 protected:
  // Numbered tokens let a test see which answer was taken. Without a refresh token the field is an
  // empty Text, as if the backend had left it out.
  AccessRefreshToken Tokens(int number, int lifetime = 3600, bool withRefresh = true) {
    const std::string text = std::to_string(number);
    return {.AccessToken = "access-" + text,
            .RefreshToken = withRefresh ? Text("refresh-" + text) : Text(),
            .TokenType = "bearer",
            .ExpiresIn = lifetime};
  }
  // The address is part of the key, so tokens that were stored for one backend aren't found for
  // another.
  static std::string KeyOf(const char* name) { return std::string("auth.") + name + "@http://127.0.0.1:18080"; }
  // endsIn counts seconds from now, and a negative value stores a token that has run out already.
  void Store(const char* access, const char* refresh, double endsIn) {
    stored.setString(KeyOf("access_token"), access);
    stored.setString(KeyOf("refresh_token"), refresh);
    stored.setString(KeyOf("access_token_expired_at"),
                     DateTime::local(eng::now() + std::chrono::seconds(static_cast<int>(endsIn))).text());
  }
  // The settings are provided anew after the change, so that they include the added value.
  void Set(const char* name, const std::string& value) {
    eng::the<eng::ApplicationServices>().startSettings[name] = value;
    engine.provide(std::make_unique<Common::ExtendedPlayerPrefs>());
  }
  std::string Stored(const char* name) { return stored.getString(KeyOf(name), "none"); }
  int Requests() const { return static_cast<int>(backend.asked.size()); }
  eng::Preferences& stored = eng::the<eng::Preferences>();
};

TEST_F(AuthorizationTest, WithoutStoredTokensNobodyIsSignedIn) {
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, false);
  // The token ended five seconds ago and there is none to renew it with, so the answer is no
  // without any request.
  Store("access-1", "", -5);
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, false);
  EXPECT_EQ(Requests(), 0);
}
TEST_F(AuthorizationTest, AnEmptyTokenIsNeverSent) {
  Store("access-1", "", 3600);
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, true);
  // A refresh would have been due after 3600 - 300 = 3300 seconds.
  Step(3400);
  EXPECT_FALSE(Asked("RefreshToken"));
}
TEST_F(AuthorizationTest, FreshTokensSignInAtOnceAndAreRefreshedFiveMinutesBeforeTheirEnd) {
  Store("access-1", "refresh-1", 3600);
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, true);
  EXPECT_TRUE(authorization().Authorized());
  EXPECT_EQ(backend.tokens, Calls({"access-1"}));
  // The refresh is due at second 3300: nothing at 3290, and the request is there at 3305.
  Step(3290);
  EXPECT_FALSE(Asked("RefreshToken"));
  Step(15);
  EXPECT_EQ(backend.asked.back(), R"(RefreshToken {"refresh_token":"refresh-1"} Unknown)");
  backend.Answer("RefreshToken", Tokens(2, 3600, false));
  EXPECT_EQ(Stored("access_token"), "access-2");
  // The answer brought no refresh token, so the old one is kept and serves for the next refresh
  // too.
  EXPECT_EQ(Stored("refresh_token"), "refresh-1");
  EXPECT_EQ(backend.tokens.back(), "access-2");
  Step(3290);
  EXPECT_FALSE(Asked("RefreshToken"));
  Step(15);
  EXPECT_TRUE(Asked("RefreshToken"));
}
TEST_F(AuthorizationTest, OnlyARefusalSaysNoAndNothingDeletesTheTokens) {
  const struct {
    std::exception_ptr failure;
    bool isRefusal;
  } cases[] = {{std::make_exception_ptr(std::runtime_error("no connection")), false},
               {std::make_exception_ptr(ApiException(401, "")), true},
               {std::make_exception_ptr(ApiException(408, "")), false},
               {std::make_exception_ptr(ApiException(429, "")), false},
               {std::make_exception_ptr(ApiException(502, "")), false}};
  Store("access-1", "refresh-1", -5);
  for (const auto& each : cases) {
    const Task<bool> start = authorization().AuthorizeAsync();
    EXPECT_TRUE(start.running());
    backend.Fail<AccessRefreshToken>("RefreshToken", each.failure);
    // Only the 401 gives the task a value, and that value is false. The other failures leave it
    // without one, so the caller can tell "not signed in" from "not known".
    EXPECT_EQ(start.state()->value.has_value(), each.isRefusal);
    EXPECT_EQ(start.state()->value.value_or(false), false);
    EXPECT_FALSE(authorization().Authorized());
    EXPECT_EQ(Stored("access_token") + Stored("refresh_token"), "access-1refresh-1");
  }
  // The tokens were kept through all the failures, so a later start can still succeed with them.
  const Task<bool> next = authorization().AuthorizeAsync();
  backend.Answer("RefreshToken", Tokens(2));
  EXPECT_EQ(*next.state()->value, true);
}
TEST_F(AuthorizationTest, AComputerThatHasSleptRefreshesAtOnce) {
  SignIn();
  Step(1);
  // Only the wall clock jumps, as after a sleep. 57 minutes are 3420 seconds, more than the 3300
  // after which a token of one hour is renewed.
  engine.clock.wall += std::chrono::minutes(57);
  Step(10);
  EXPECT_TRUE(Asked("RefreshToken"));
}
TEST_F(AuthorizationTest, AClockThatIsSetBackDelaysNoRefresh) {
  SignIn();
  Step(1800);
  authorization().RefreshTokenAsync().forget();  // somebody needs it before its time
  backend.Answer("RefreshToken", Tokens(2));
  // Now the wall clock goes back a day. Measured by it the token would last a day longer, yet the
  // refresh must come 3300 stepped seconds after the last one.
  engine.clock.wall -= std::chrono::hours(24);
  authorization().AuthorizeAsync().forget();  // as the menu does after each match
  Step(3290);
  EXPECT_FALSE(Asked("RefreshToken"));
  Step(15);
  EXPECT_TRUE(Asked("RefreshToken"));
}
TEST_F(AuthorizationTest, TokensAreSentOnlyToTheBackendThatHasGivenThem) {
  Store("access-1", "refresh-1", 3600);
  Set("server_api_url", "https://elsewhere");
  Game::Build(std::unique_ptr<IGameClient>(new FakeGameClient));
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, false);
  // The owner names the address under which the tokens were stored, and with it they are found
  // again.
  Set("server_api_url_owner", "http://127.0.0.1:18080");  // the same one, which has moved
  Game::Build(std::unique_ptr<IGameClient>(new FakeGameClient));
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, true);
  Set("server_api_url_override", "https://third");
  Set("server_api_url_override_enabled", "1");
  Game::Build(std::unique_ptr<IGameClient>(new FakeGameClient));
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, false) << "that is the owner of another address";
}
TEST_F(AuthorizationTest, TokensFromTheSettingsCountUntilSomebodySignsOut) {
  Store("access-1", "refresh-1", 3600);
  Set("auth.access_token", "given");
  Set("auth.access_token_expired_at", DateTime::local(eng::now() + std::chrono::hours(1)).text());
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, true);
  EXPECT_EQ(backend.tokens.back(), "given");
  // The given token still stands in the settings, but signing out must hold against it too.
  authorization().Logout();
  EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, false);
}
TEST_F(AuthorizationTest, StoredTokensWinOverThoseOfTheBuiltInSettings) {
  const TestFolder files;
  files.write("config.ini", "auth.access_token: built-in\nauth.access_token_expired_at: " +
                                DateTime::local(eng::now() + std::chrono::hours(1)).text());
  engine.provide(std::make_unique<eng::Resources>(files.folder));
  engine.provide(std::make_unique<Common::ExtendedPlayerPrefs>());
  // The first round finds no stored tokens and takes the built-in one. Tokens are stored at its
  // end, so the second round must prefer them.
  for (const char* expected : {"built-in", "access-1"}) {
    Game::Build(std::unique_ptr<IGameClient>(new FakeGameClient));
    EXPECT_EQ(*authorization().AuthorizeAsync().state()->value, true);
    EXPECT_EQ(dynamic_cast<FakeGameClient&>(*Game::Get<IGameClient>()).tokens.back(), expected);
    Store("access-1", "refresh-1", 3600);
  }
}
TEST_F(AuthorizationTest, ARefreshIsTriedEveryFiveSecondsUntilThePlayerSignsOut) {
  // A lifetime of 300 seconds is just the lead of a refresh, so the first one is due at once.
  SignIn(300);
  for (int tries = 0; tries < 3; ++tries) {
    ASSERT_TRUE(Asked("RefreshToken"));
    backend.Fail<AccessRefreshToken>("RefreshToken");
    // 4.9 seconds are too early, and 0.2 more pass the five.
    Step(4.9);
    ASSERT_FALSE(Asked("RefreshToken"));
    Step(0.2);
  }
  // This refresh is never answered with tokens, so the old one stays until the sign-out. An hour
  // later there must be no further try.
  backend.AnswerNone<AccessRefreshToken>("RefreshToken");
  EXPECT_EQ(Stored("access_token"), "access-1");
  authorization().Logout();
  Step(3600);
  EXPECT_FALSE(Asked("RefreshToken"));
  EXPECT_EQ(Stored("access_token") + Stored("refresh_token") + Stored("access_token_expired_at"), "nonenonenone");
  EXPECT_EQ(backend.tokens.back(), "");
}
TEST_F(AuthorizationTest, ShortLivedTokensDontFloodTheBackend) {
  SignIn(0);
  int refreshes = 0;
  // 600 steps of 0.1 seconds are one minute. A token that ends at once would ask for a refresh at
  // each step; one in five seconds makes 12, with one more or less for the edges.
  for (int i = 0; i < 600; ++i, Step(0.1))
    if (Asked("RefreshToken")) {
      ++refreshes;
      backend.Answer("RefreshToken", Tokens(2, 0));
    }
  EXPECT_GE(refreshes, 11);
  EXPECT_LE(refreshes, 13);
}
TEST_F(AuthorizationTest, ARefreshUnderWayIsNotLostWhenTheProgramStartsAnew) {
  SignIn(300);
  ASSERT_TRUE(Asked("RefreshToken"));
  Store("access-1", "refresh-1", -5);
  // Cancelling the caller must not cancel the refresh it waited for. The next caller joins the
  // request under way, so there is still only one.
  authorization().AuthorizeAsync().cancel();  // a scene that is left at once
  const Task<bool> start = authorization().AuthorizeAsync();
  EXPECT_EQ(Asked("RefreshToken"), 1);
  backend.Answer("RefreshToken", Tokens(2));
  EXPECT_EQ(*start.state()->value, true);
  EXPECT_EQ(Stored("refresh_token"), "refresh-2");
}
TEST_F(AuthorizationTest, TheTokensOfAnotherAccountAreNotOverwrittenByALateRefresh) {
  for (const bool signsOutBefore : {true, false}) {
    SignIn(300);
    if (signsOutBefore)
      authorization().Logout();
    SignIn();
    // This answers the refresh of the first sign-in. It must be dropped, whether or not there was
    // a sign-out before the second.
    backend.Answer("RefreshToken", Tokens(7));
    EXPECT_EQ(Stored("access_token"), "access-1") << signsOutBefore;
  }
}
TEST_F(AuthorizationTest, ARequestThatHangsHindersNobodyAfterIt) {
  Store("access-1", "refresh-1", -5);
  const Task<bool> start = authorization().AuthorizeAsync();
  authorization().Logout();
  // The sign-out settles the waiting task with false, though its request is still open.
  EXPECT_EQ(*start.state()->value, false);
  SignIn(300);
  EXPECT_EQ(Asked("RefreshToken"), 2);
  // The older request is answered first. Its tokens are dropped, and the second request stays open
  // and is the one that counts.
  backend.Answer("RefreshToken", Tokens(7));  // of the one who signed out
  EXPECT_TRUE(authorization().Authorized());
  backend.Answer("RefreshToken", Tokens(2));
  EXPECT_EQ(Stored("access_token"), "access-2");
}
TEST_F(AuthorizationTest, WhatFailsOrLacksATokenSignsNobodyIn) {
  const Task<> refused = authorization().AcceptAuthCodeAsync("code");
  backend.Fail<AccessRefreshToken>("AcceptAuthCode code");
  const Task<> empty = authorization().AuthOverDeviceIdAsync({.DeviceId = "d"});
  // An answer without an access token counts as a failure, and its refresh token isn't stored.
  backend.Answer("AuthOverDeviceId", AccessRefreshToken{.RefreshToken = "x"});
  for (const Task<>& task : {refused, empty})
    EXPECT_TRUE(task.state()->failure);
  EXPECT_FALSE(authorization().Authorized());
  EXPECT_EQ(Stored("refresh_token"), "none");

  SignIn(300);
  const Task<> another = authorization().AuthOverDeviceIdAsync({.DeviceId = "d"});
  backend.Answer("AuthOverDeviceId", AccessRefreshToken());
  EXPECT_TRUE(another.state()->failure);
  // The failed sign-in has left the session alone, so the refresh that was under way still brings
  // its tokens.
  backend.Answer("RefreshToken", Tokens(2));
  EXPECT_EQ(Stored("access_token"), "access-2") << "who is signed in stays so";
}
TEST_F(AuthorizationTest, AFullDiskKeepsNobodyOut) {
  // Nothing can be written to this path. The tokens then live in memory only, and the player is
  // told of the error once.
  engine.provide(std::make_unique<eng::Preferences>("/proc/none/preferences"));
  SignIn();
  EXPECT_TRUE(authorization().Authorized());
  EXPECT_EQ(errors.size(), 1u);
  engine.log.target = {};  // it tells so again at its end
}
TEST_F(AuthorizationTest, AnotherSignInIsNoNewsAndLinkingChangesNothing) {
  int told = 0;
  eng::Subscriptions subscriptions;
  subscriptions.on(authorization().Authorized, [&](bool) { ++told; });
  SignIn();
  SignIn();
  // One call comes with the subscription, for the state at that time, and one with the first
  // sign-in. The second changes nothing and is silent.
  EXPECT_EQ(told, 2);
  EXPECT_EQ(backend.streams.size(), 1u);
  const Task<> linking = authorization().AddGpgAuthAsync("code");
  EXPECT_EQ(backend.asked.back(), "AddGpgAuth code");
}
}  // namespace
}  // namespace Quarnel::Client
