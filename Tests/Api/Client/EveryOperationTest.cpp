/*
 * Calls the operations listed in the three operation headers and describes the requests they send
 * in one line of text each. A Caller makes up arguments from the parameter types, RecordingHttp
 * keeps the requests instead of sending them, and Add turns them into a line with method, path,
 * headers, body, result and needed arguments. The lines must match Operations.inc exactly, in both
 * directions. A second test covers records that lack a member or leave one to its default.
 */
#include <gtest/gtest.h>
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Tests/Api/Client/RecordingHttp.h"
#include "Tests/Api/Records/RecordChecks.h"

namespace Quarnel::Api {
namespace {
// Calls operations with an example for each argument; `absent` leaves out one of those that they need.
class Caller {
 public:
  // Position, from 0, among the needed arguments only; -1 leaves out none.
  int absent = -1;
  // Counts the needed arguments while the examples are made, and starts again with each Call.
  int needed = 0;
  // Stays "-" when no argument is a record, and Describe then expects a request without a body.
  std::string body;  // the type of the record

  template <class Api, class Task, class... A>
  std::string Call(Api& api, Task (Api::*operation)(A...)) {
    // The parameter types are deduced from the member pointer, so one function serves operations
    // of any signature. The result is the text of the failure, or an empty one. The recording Http
    // replies at once, so the task's state can be read directly after the call.
    needed = 0;
    body = "-";
    // The order matters because a needed argument is recognised by its position, and the order of
    // evaluation in a function call would be unspecified.
    std::tuple<A...> arguments{Example(static_cast<A*>(nullptr))...};  // braces: from left to right
    const Task task = std::apply([&](auto&... a) { return (api.*operation)(std::move(a)...); }, arguments);
    task.state()->seen = true;
    return task.state()->failure ? eng::textOf(task.state()->failure) : "";
  }

 private:
  // The null pointer only selects the overload by its type and is never read. The values are
  // chosen to show mistakes: 5,000,000,000 does not fit into 32 bits, and "a/b" has a slash that
  // must be escaped in a path.
  static std::int32_t Example(std::int32_t*) { return 1; }
  static std::int64_t Example(std::int64_t*) { return 5'000'000'000; }
  static bool Example(bool*) { return true; }
  static std::string Example(std::string*) { return "a/b"; }
  static Decimal Example(Decimal*) { return *Decimal::parse("0.50"); }
  static FileParameter Example(FileParameter*) { return {}; }
  template <Enumeration E>
  static E Example(E*) {
    return E(2);
  }
  template <Enumeration E>
  static std::vector<E> Example(std::vector<E>*) {
    return {E(2), E(3)};
  }
  template <IsRecord R>
  R Example(R*) {
    // The record is read from the sample stored under its table's name, and that name is kept for
    // the description.
    body = R::Table().Name();
    return FromJson<R>(Sample(body).text());
  }
  template <class T>
  Optional<T> Example(Optional<T>*) {
    return Example(static_cast<T*>(nullptr));
  }
  template <class T>
  Needed<T> Example(Needed<T>*) {
    // With absent at 1 and two needed arguments, the first compares 0 with 1 and gets an example,
    // the second compares 1 with 1 and stays empty, and needed ends at 2.
    return needed++ == absent ? Needed<T>() : Needed<T>(Example(static_cast<T*>(nullptr)));
  }
};

std::string HeadersOf(const eng::HttpRequest& request) {
  const std::map<std::string, std::string> known{{"Content-Type: application/json", "Type"},
                                                 {"Content-Type: multipart/form-data", "Type"},
                                                 {"Accept: application/json", "Accept"},
                                                 {"Accept: text/event-stream", "Accept(stream)"},
                                                 {"Authorization: Bearer token", "Authorization"}};
  std::string names;
  for (const auto& [name, value] : request.headers) {
    // Name and value must both match for the short word. Any other header is written in full, so
    // an unexpected value makes the line differ from the expected one.
    const auto found = known.find(name + ": " + value);
    (names += names.empty() ? "" : " ") += found == known.end() ? name + ": " + value : found->second;
  }
  return names.empty() ? "-" : names;
}

class EveryOperation : public testing::Test {
 protected:
  std::string Describe(const eng::HttpRequest& request) const {
    EXPECT_EQ(request.body.has_value(), _caller.body != "-");
    return request.method + " " + request.address.substr(14) + " | " + HeadersOf(request) + " | " +
           (request.parts.empty() ? _caller.body : "file " + request.parts[0].field);
  }
  // "GameApi->UserBuyStore: POST /game/store/buy?id=1 | Accept Authorization | - | BuyStoreItemResponseDto | -"
  template <class Api>
  void Add(const std::string& name, const char* result, Api& api, auto plain, auto detailed) {
    SCOPED_TRACE(name);
    // Both forms of the operation, the plain one and the one with details of the reply, must send
    // the same request.
    EXPECT_EQ(_caller.Call(api, plain), "");
    EXPECT_EQ(_caller.Call(api, detailed), "");
    // Stops here unless both were sent, because the next lines read requests 0 and 1.
    ASSERT_EQ(_http.requests.size(), 2u);
    const std::string request = Describe(_http.requests[0]);
    EXPECT_EQ(Describe(_http.requests[1]), request);
    _http.requests.clear();

    std::string missing;
    const int needed = _caller.needed;
    // Repeats the call with one needed argument left out at a time, takes the parameter's name
    // from the middle of the error message, and collects the names in the order of the parameters.
    for (_caller.absent = 0; _caller.absent < needed; ++_caller.absent) {
      const std::string error = _caller.Call(api, plain), before = "Missing required parameter '",
                        after = "' when calling " + name;
      EXPECT_TRUE(error.starts_with(before) && error.ends_with(after)) << error;
      (missing += missing.empty() ? "" : " ") +=
          error.substr(before.size(), error.size() - before.size() - after.size());
    }
    // The caller is shared by all operations, so a position left over would drop an argument of
    // the next one.
    _caller.absent = -1;
    EXPECT_TRUE(_http.requests.empty()) << "sent without an argument that it needs";
    _found.push_back(name + ": " + request + " | " + result + " | " + (missing.empty() ? "-" : missing));
  }
  // Order matters in these members: the context must be current, and must have the recording Http,
  // before the client is made and used.
  eng::Context _context;
  eng::Context::Scope _scope{_context};
  RecordingHttp& _http = static_cast<RecordingHttp&>(_context.provide<eng::Http>(std::make_unique<RecordingHttp>()));
  GameClientHttp _client{std::make_shared<PlatformAsyncHttpClient>(), "http://backend"};
  Caller _caller;
  std::vector<std::string> _found;
};

TEST_F(EveryOperation, SendsWhatTheBackendExpects) {
  // "null" is a reply that all these operations can read, whatever their result type.
  _http.reply.body = "null";
  _client.SetAccessToken("token");
// Each entry of an operations header becomes one Add with the operation's two forms. The blocks
// below must therefore define Group, group and api before they include a header. Signed operations
// are treated alike here; the difference shows as Authorization among the headers.
#define OPEN(Result, Name, ...) Add(api + #Name, #Result, group, &Group::Name##Async, &Group::Name##WithHttpInfoAsync);
#define SIGNED OPEN
  {
    using Group = GameAuthApiHttpClient;
    Group& group = _client.Auth();
    const std::string api = "GameAuthApi->";
#include "Api/Client/AuthOperations.h"
  }
  {
    using Group = GameApiHttpClient;
    Group& group = _client.Game();
    const std::string api = "GameApi->";
#include "Api/Client/GameOperations.h"
  }
  {
    using Group = CommonApiHttpClient;
    Group& group = _client.Common();
    const std::string api = "CommonApi->";
#include "Api/Client/CommonOperations.h"
  }
  const std::vector<std::string> expected{
#include "Tests/Api/Client/Operations.inc"
  };
  // Counting to exactly one in both directions finds lines that are missing, left over or doubled
  // on either side.
  for (const std::string& each : _found)
    EXPECT_EQ(std::ranges::count(expected, each), 1) << "Operations.inc has no such line: " << each;
  for (const std::string& each : expected)
    EXPECT_EQ(std::ranges::count(_found, each), 1) << "no operation is as Operations.inc says: " << each;
}
TEST_F(EveryOperation, SendsOnlyWholeRecords) {
  // The password is left out, and the call must fail before anything reaches the Http.
  const auto signIn = _client.Auth().UserSignInAsync(SignInByEmailCommand{.Email = "ann@example.com"});
  signIn.state()->seen = true;
  EXPECT_EQ(signIn.state()->failure ? eng::textOf(signIn.state()->failure) : "",
            "password is a required property for SignInByEmailCommand and cannot be null");
  EXPECT_TRUE(_http.requests.empty());
  // Count is handed over empty and still goes out as 1.
  _client.Game().UserBuyBoosterAsync(BoosterBuyRequest{.Type = BoosterType::Slowdown, .Count = {}}).forget();
  EXPECT_EQ(_http.requests.at(0).body, R"({"type":"slowdown","count":1})");
}
}  // namespace
}  // namespace Quarnel::Api
