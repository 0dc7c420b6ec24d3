/*
 * Checks what the logging client writes and, above all, what it hides. The fixture wraps the real
 * client in the logger, collects the log in a list and replaces both network and clock, so whole
 * log lines can be compared. A call gives one line for the request and one for the reply, and a
 * reply that can't be read adds an error. Tokens, codes and similar members must appear as *** in
 * them, even where the JSON is broken.
 */
#include <gtest/gtest.h>
#include "Api/Client/AsyncHttpClientLogger.h"
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Tests/Api/Client/RecordingHttp.h"

namespace Quarnel::Api {
namespace {
TEST(MaskMembers, FindsThemAtAnyDepthAndInBrokenText) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"token":"a\"b","expires_in":5})", R"({"token":"***","expires_in":5})"},
      {R"({"x":[{"token" : "r"}]})", R"({"x":[{"token" : "***"}]})"},
      {R"({"to\u006ben":"a"})", R"({"to\u006ben":"***"})"},
      {R"({"token":{"a":["b"]},"c":1})", R"({"token":***,"c":1})"},
      {R"({"token":"cut off)", R"({"token":"***")"},
      {R"({"token":"cut off\)", R"({"token":"***")"},
      {R"({"note":"token","c":"\\"})", R"({"note":"token","c":"\\"})"},
      {"<h1>Bad Gateway</h1>", "<h1>Bad Gateway</h1>"},
      {"\"", "\""},
      {"", ""}};
  for (const auto& [body, masked] : cases)
    EXPECT_EQ(MaskMembers(body, {"token"}), masked);
}

class LoggerTest : public testing::Test {
 protected:
  LoggerTest() {
    _context.log.target = [this](eng::LogLevel level, const std::string& text) {
      _log.push_back((level == eng::LogLevel::Error ? "error: " : "") + text);
    };
    // Each reading is 20,000 ticks after the last, which the log shows as 2ms, so the durations
    // don't depend on the machine. The counter runs on from test to test, but only differences
    // matter.
    _context.clock.ticks = [] { return ticks += 20'000; };
    _client.SetAccessToken("secret");
  }
  using Lines = std::vector<std::string>;
  static inline std::int64_t ticks = 0;
  eng::Context _context;
  eng::Context::Scope _scope{_context};
  RecordingHttp& _http = static_cast<RecordingHttp&>(_context.provide<eng::Http>(std::make_unique<RecordingHttp>()));
  GameClientHttp _client{std::make_shared<AsyncHttpClientLogger>(std::make_shared<PlatformAsyncHttpClient>()),
                         "http://backend"};
  Lines _log;
};

TEST_F(LoggerTest, RequestAndReplyAreLoggedWithoutSecrets) {
  _http.reply = {200, R"({"access_token":"a","refresh_token":"b","token_type":"bearer {}"})"};
  _client.Auth().UserSignInAsync(SignInByEmailCommand{.Email = "a@b", .Password = "word"}).forget();
  // The request's line has its headers but not its body, which holds the password. The braces in
  // "bearer {}" must come out as they are and not be taken for a place to fill.
  EXPECT_EQ(_log, (Lines{"<color=yellow>POST /game/auth/sign_in</color>\n"
                         "Content-Type: application/json\nAccept: application/json\n",
                         "<color=green>POST /game/auth/sign_in 2ms</color>\n"
                         R"({"access_token":"***","refresh_token":"***","token_type":"bearer {}"})"}));
  _log.clear();
  _http.reply = {404, "nothing"};
  const auto task = _client.Game().GetMeTankByUniqueIdAsync("x");
  task.state()->seen = true;
  // The path is logged with {id} in place of the value "x". A 404 is still a reply and is logged
  // as one; the error is left to the task.
  EXPECT_EQ(_log, (Lines{"<color=yellow>GET /game/me/tanks/{id}</color>\n"
                         "Accept: application/json\nAuthorization: Bearer ***\n",
                         "<color=green>GET /game/me/tanks/{id} 2ms</color>\nnothing"}));
  EXPECT_EQ(eng::textOf(task.state()->failure), "Error calling GetMeTankByUniqueId: nothing");

  _log.clear();
  _http.reply = {200, R"({"code":"a","expired_at":"2024-05-01T00:00:00Z"})"};
  _client.Auth().GenerateAuthCodeByUserAsync(LoginCommand{.Nickname = "ann", .Password = "word"}).forget();
  _http.reply = {200, R"({"success":true,"content":"b"})"};
  _client.Common().RecognizeQrcodeAsync(FileParameter()).forget();
  // Each call adds two lines, the request and then the reply, so the replies are at 1, 3 and 5.
  EXPECT_TRUE(_log[1].find(R"("code":"***")") != std::string::npos) << _log[1];
  EXPECT_TRUE(_log[3].find(R"("content":"***")") != std::string::npos) << _log[3];
  _http.reply = {200, R"({"game":{"connections":["kcp://x"],"player_id":"p","network_version":15}})"};
  _client.Game().MatchmakingInfoAsync().forget();
  EXPECT_TRUE(_log[5].find(R"("connections":***,"player_id":"***")") != std::string::npos) << _log[5];
}

TEST_F(LoggerTest, FailuresAreLoggedButNoCancellation) {
  // The closing brace is missing: the reply arrives and is logged, and reading it then fails,
  // which makes the third line.
  _http.reply = {200, R"({"access_token":"a")"};
  const auto task = _client.Game().ProfileGetAsync();
  task.state()->seen = true;
  ASSERT_EQ(_log.size(), 3u);
  EXPECT_TRUE(_log[2].starts_with("error: GET /game/me/profile 2ms\n")) << _log[2];
  EXPECT_EQ(_log[1] + _log[2], _log[1] + "error: GET /game/me/profile 2ms\n" + eng::textOf(task.state()->failure));

  // Throws inside a coroutine, which the co_return makes it although it is never reached. The
  // exception thus ends up in the task and does not leave ExecAsync directly.
  struct Cancelling final : IAsyncHttpClient {
    eng::Task<IApiResponse> ExecAsync(std::string, std::string, RequestOptions, std::shared_ptr<IReadableConfiguration>,
                                      ReadContent) override {
      throw eng::Cancelled();
      co_return {};
    }
  };
  _log.clear();
  AsyncHttpClientLogger logger(std::make_shared<Cancelling>());
  logger.ExecAsync("GET", "/", {}, std::make_shared<Configuration>(), {}).forget();
  // Only the request's line is there, without headers because the options are empty. A cancelled
  // call is no error to report.
  EXPECT_EQ(_log, (Lines{"<color=yellow>GET /</color>\n"}));
}
}  // namespace
}  // namespace Quarnel::Api
