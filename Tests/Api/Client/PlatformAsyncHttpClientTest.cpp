// Operations against real connections, with servers that do as they like.
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Tests/Engine/Http/HttpFixture.h"
#include "Tests/Engine/Http/RawServer.h"

namespace Quarnel::Api {
namespace {
using eng::httpAnswer;
using eng::RawServer;

// Gives the tests a way to run a call to its end and compare its outcome, good or bad, as one
// short text.
class TransportTest : public eng::HttpFixture {
 protected:
  TransportTest() { context.log.target = {}; }
  // "200 Clara", "ApiException 404", "HttpError 0", "JsonError"
  template <class T>
  std::string OutcomeOf(eng::Task<ApiResponse<T>> task) {
    // `result` works on the Http until the task has ended and throws what it failed with. The
    // types caught here are the outcomes that a caller may meet; an exception of another type
    // leaves the function and fails the test.
    try {
      const ApiResponse<T> response = result(eng::the<eng::Http>(), std::move(task));
      return std::to_string(response.StatusCode) + " " + Shown(response.Data);
    } catch (const ApiException& e) {
      return "ApiException " + std::to_string(e.ErrorCode);
    } catch (const eng::HttpError& e) {
      return "HttpError " + std::to_string(e.status);
    } catch (const eng::JsonError& e) {
      return "JsonError";
    } catch (const std::invalid_argument& e) {
      return "argument error";
    } catch (const eng::Cancelled&) {
      return "cancelled";
    }
  }
  // The overloads keep apart a reply without data and a profile that is there but has no nickname.
  static std::string Shown(const eng::Shared<UserProfileDto>& profile) {
    return profile ? profile->Nickname.value_or("none") : "no data";
  }
  static std::string Shown(TankPerkType perk) { return ToString(perk); }
  static std::string Shown(const Any& value) { return value ? value->text() : "no data"; }

  GameClientHttp ClientOf(std::string address) {
    return GameClientHttp(std::make_shared<PlatformAsyncHttpClient>(), std::move(address));
  }
};

TEST_F(TransportTest, EveryCallEndsWhateverTheServerDoes) {
  // Has a null for an optional member and a member "new" that the record doesn't know; neither may
  // stop the profile from being read.
  const std::string clara = R"({"unique_id":"c","nickname":"Clara","online":true,"avatar_url":null,"new":[1]})";
  // A redirect is not followed but reported with its status, even with a readable body. An extra
  // brace, a missing or wrongly typed member and HTML are errors of the JSON, although the status
  // is 200. The answer that promises 99 bytes and ends after 20, the one that is no HTTP and the
  // empty one have no usable status, hence the 0.
  const std::pair<std::string, std::string> answers[] = {
      {httpAnswer(200, clara), "200 Clara"},
      {httpAnswer(201, clara), "201 Clara"},
      {httpAnswer(200, "null"), "200 no data"},
      {httpAnswer(200, ""), "200 no data"},
      {"HTTP/1.1 304 Not Modified\r\n\r\n", "304 no data"},
      {httpAnswer(302, clara, "Location: /elsewhere\r\n"), "ApiException 302"},
      {httpAnswer(400, clara), "ApiException 400"},
      {httpAnswer(503, ""), "ApiException 503"},
      {httpAnswer(200, clara + "}"), "JsonError"},
      {httpAnswer(200, R"({"unique_id":"c"})"), "JsonError"},
      {httpAnswer(200, R"({"unique_id":1,"nickname":"a","online":true})"), "JsonError"},
      {httpAnswer(200, "<html>", "Content-Type: text/html\r\n"), "JsonError"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 99\r\n\r\n" + clara.substr(0, 20), "HttpError 0"},
      {"rubbish\r\n\r\n", "HttpError 0"},
      {"", "HttpError 0"}};
  for (const auto& [answer, expected] : answers) {
    // Closing the connection is what ends the answers that are cut short; the client would
    // otherwise go on waiting for the rest.
    const RawServer server([&](RawServer::Line& line) { line.send(answer), line.close(); });
    EXPECT_EQ(OutcomeOf(ClientOf(server.address()).Game().GetUserProfileWithHttpInfoAsync("c")), expected) << answer;
  }
  // Replaces the Http by one with a limit of 0.3 for an exchange. The server below reads and never
  // answers, so only this limit can end the call.
  context.provide(std::make_unique<eng::Http>(eng::HttpSettings{.exchange = 0.3}));
  const RawServer silent([](RawServer::Line& line) { line.waitForEnd(); });
  EXPECT_EQ(OutcomeOf(ClientOf(silent.address()).Game().GetUserProfileWithHttpInfoAsync("c")), "HttpError 0");
}

TEST_F(TransportTest, EnumerationsAndOperationsWithoutAResultHaveTheirOwnRules) {
  // A word that is not known becomes None, while null gives the value 0, which has no name and
  // prints as a number. An empty body is an error here, unlike for a record, where it means no
  // data.
  const std::pair<const char*, const char*> perks[] = {
      {R"("double_shot")", "200 DoubleShot"}, {R"("new")", "200 None"}, {"null", "200 0"}, {"", "JsonError"}};
  for (const auto& [body, expected] : perks) {
    const RawServer server([&](RawServer::Line& line) { line.send(httpAnswer(200, body)); });
    EXPECT_EQ(OutcomeOf(ClientOf(server.address()).Game().BuyPerkTankByUniqueIdWithHttpInfoAsync("x")), expected);
  }
  // This operation has no result type, so any JSON is handed on as it is and an empty body is
  // fine, but "ok" without quotes is not JSON.
  const std::pair<const char*, const char*> bodies[] = {
      {R"({"a":1})", R"(200 {"a":1})"}, {"", "200 no data"}, {"ok", "JsonError"}};
  for (const auto& [body, expected] : bodies) {
    const RawServer server([&](RawServer::Line& line) { line.send(httpAnswer(200, body)); });
    EXPECT_EQ(OutcomeOf(ClientOf(server.address()).Game().RepairTankByUniqueIdWithHttpInfoAsync("x")), expected);
  }
}

TEST_F(TransportTest, NoValueLeavesItsPlaceInThePath) {
  const RawServer server([](RawServer::Line& line) {
    // Cuts the target out of the request line and sends it back as the nickname. For "GET /x
    // HTTP/1.1" the blank before HTTP is at 6, so 6 - 4 = 2 characters from position 4 give "/x".
    const std::string target = line.request.substr(4, line.request.find(" HTTP") - 4);
    line.send(httpAnswer(200, R"({"unique_id":"c","nickname":")" + target + R"(","online":true})"));
  });
  // The address ends in a slash and the path begins with one, which explains the two slashes
  // expected below.
  GameClientHttp client = ClientOf(server.address() + "/");
  // The value contains the name of its own placeholder. Its braces are escaped, so it can't be
  // filled in a second time.
  EXPECT_EQ(OutcomeOf(client.Game().GetUserProfileWithHttpInfoAsync("../a?b#{unique_id}")),
            "200 //game/profiles/..%2Fa%3Fb%23%7Bunique_id%7D");
  // The percent sign is escaped too, otherwise the server would decode this value to "..".
  EXPECT_EQ(OutcomeOf(client.Game().GetUserProfileWithHttpInfoAsync("%2e%2e")), "200 //game/profiles/%252e%252e");
  // Escaping leaves dots alone, so "." and ".." would remain steps within the path. They are
  // refused before a request is made.
  EXPECT_EQ(OutcomeOf(client.Game().GetUserProfileWithHttpInfoAsync("..")), "argument error");
  EXPECT_EQ(OutcomeOf(client.Game().GetUserProfileWithHttpInfoAsync(".")), "argument error");
  // A line break in the token would start a header of its own, so the call fails instead.
  client.SetAccessToken("a\r\nEvil: 1");
  EXPECT_EQ(OutcomeOf(client.Game().GetUserProfileWithHttpInfoAsync("c")), "argument error");
  EXPECT_EQ(OutcomeOf(ClientOf("").Game().GetUserProfileWithHttpInfoAsync("c")), "argument error");
}

TEST_F(TransportTest, ACancelledRequestStillReachesTheBackend) {
  std::atomic<int> served = 0;
  const RawServer server([&](RawServer::Line& line) {
    ++served;
    line.send(httpAnswer(200, "{}"));
  });
  // The client is a temporary and is gone after this statement; the request must not depend on it.
  const auto task = ClientOf(server.address()).Game().UserBuyStoreWithHttpInfoAsync(1);
  task.cancel();
  // Cancelling doesn't stop a request under way, because a purchase may already have been made by
  // the backend. The task goes on running until the reply has come.
  EXPECT_TRUE(task.running());
  // "{}" lacks the members a profile needs, so the JsonError is expected and shows that a reply
  // came. The count of 2 at the end shows that the cancelled request arrived too.
  EXPECT_EQ(OutcomeOf(ClientOf(server.address()).Game().GetUserProfileWithHttpInfoAsync("c")), "JsonError");
  updateUntil(eng::the<eng::Http>(), [&] { return !task.running(); });
  EXPECT_EQ(served, 2);
}

TEST_F(TransportTest, ARequestKeepsTheTokenOfItsTime) {
  const RawServer server([](RawServer::Line& line) {
    const std::size_t at = line.request.find("Bearer ");
    // "Bearer " has 7 characters, and the tokens used here have 3, so the reply is "old" or "new"
    // as a JSON text. Without the header it is "none".
    line.send(httpAnswer(200, at == line.request.npos ? R"("none")" : '"' + line.request.substr(at + 7, 3) + '"'));
  });
  GameClientHttp client = ClientOf(server.address());
  client.SetAccessToken("old");
  // Neither call is waited for before the token changes, so each must have taken its token when it
  // was made. The empty token at the end means that no such header is sent.
  auto first = client.Game().RepairTankByUniqueIdWithHttpInfoAsync("x");
  client.SetAccessToken("new");
  auto second = client.Game().RepairTankByUniqueIdWithHttpInfoAsync("x");
  client.SetAccessToken("");
  EXPECT_EQ(OutcomeOf(std::move(first)), R"(200 "old")");
  EXPECT_EQ(OutcomeOf(std::move(second)), R"(200 "new")");
  EXPECT_EQ(OutcomeOf(client.Game().RepairTankByUniqueIdWithHttpInfoAsync("x")), R"(200 "none")");
}
}  // namespace
}  // namespace Quarnel::Api
