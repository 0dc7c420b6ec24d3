#include <gtest/gtest.h>
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Tests/Api/Client/RecordingHttp.h"

namespace Quarnel::Api {
namespace {
// Calls operations with an example for each argument; `absent` leaves out one of those that they need.
class Caller {
 public:
  int absent = -1;
  int needed = 0;
  std::string body;  // the type of the record

  template <class Api, class Task, class... A>
  std::string Call(Api& api, Task (Api::*operation)(A...)) {
    needed = 0;
    body = "-";
    std::tuple<A...> arguments{Example(static_cast<A*>(nullptr))...};  // braces: from left to right
    const Task task = std::apply([&](auto&... a) { return (api.*operation)(std::move(a)...); }, arguments);
    task.state()->seen = true;
    return task.state()->failure ? eng::textOf(task.state()->failure) : "";
  }

 private:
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
    body = R::Table().Name();
    return {};
  }
  template <class T>
  Optional<T> Example(Optional<T>*) {
    return Example(static_cast<T*>(nullptr));
  }
  template <class T>
  Needed<T> Example(Needed<T>*) {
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
    const auto found = known.find(name + ": " + value);
    (names += names.empty() ? "" : " ") += found == known.end() ? name + ": " + value : found->second;
  }
  return names.empty() ? "-" : names;
}

class EveryOperation : public testing::Test {
 protected:
  std::string Describe(const eng::HttpRequest& request) const {
    EXPECT_EQ(request.body.has_value(), caller_.body != "-");
    return request.method + " " + request.address.substr(14) + " | " + HeadersOf(request) + " | " +
           (request.parts.empty() ? caller_.body : "file " + request.parts[0].field);
  }
  // "GameApi->UserBuyStore: POST /game/store/buy?id=1 | Accept Authorization | - | BuyStoreItemResponseDto | -"
  template <class Api>
  void Add(const std::string& name, const char* result, Api& api, auto plain, auto detailed) {
    SCOPED_TRACE(name);
    EXPECT_EQ(caller_.Call(api, plain), "");
    EXPECT_EQ(caller_.Call(api, detailed), "");
    ASSERT_EQ(http_.requests.size(), 2u);
    const std::string request = Describe(http_.requests[0]);
    EXPECT_EQ(Describe(http_.requests[1]), request);
    http_.requests.clear();

    std::string missing;
    const int needed = caller_.needed;
    for (caller_.absent = 0; caller_.absent < needed; ++caller_.absent) {
      const std::string error = caller_.Call(api, plain), before = "Missing required parameter '",
                        after = "' when calling " + name;
      EXPECT_TRUE(error.starts_with(before) && error.ends_with(after)) << error;
      (missing += missing.empty() ? "" : " ") +=
          error.substr(before.size(), error.size() - before.size() - after.size());
    }
    caller_.absent = -1;
    EXPECT_TRUE(http_.requests.empty()) << "sent without an argument that it needs";
    found_.push_back(name + ": " + request + " | " + result + " | " + (missing.empty() ? "-" : missing));
  }
  eng::Context context_;
  eng::Context::Scope scope_{context_};
  RecordingHttp& http_ = static_cast<RecordingHttp&>(context_.provide<eng::Http>(std::make_unique<RecordingHttp>()));
  GameClientHttp client_{std::make_shared<PlatformAsyncHttpClient>(), "http://backend"};
  Caller caller_;
  std::vector<std::string> found_;
};

TEST_F(EveryOperation, sendsWhatTheBackendExpects) {
  http_.reply.body = "null";
  client_.SetAccessToken("token");
#define OPEN(Result, Name, ...) Add(api + #Name, #Result, group, &Group::Name##Async, &Group::Name##WithHttpInfoAsync);
#define SIGNED OPEN
  {
    using Group = GameAuthApiHttpClient;
    Group& group = client_.Auth();
    const std::string api = "GameAuthApi->";
#include "Api/Client/AuthOperations.h"
  }
  {
    using Group = GameApiHttpClient;
    Group& group = client_.Game();
    const std::string api = "GameApi->";
#include "Api/Client/GameOperations.h"
  }
  {
    using Group = CommonApiHttpClient;
    Group& group = client_.Common();
    const std::string api = "CommonApi->";
#include "Api/Client/CommonOperations.h"
  }
  const std::vector<std::string> expected{
#include "Tests/Api/Client/Operations.inc"
  };
  for (const std::string& each : found_)
    EXPECT_EQ(std::ranges::count(expected, each), 1) << "Operations.inc has no such line: " << each;
  for (const std::string& each : expected)
    EXPECT_EQ(std::ranges::count(found_, each), 1) << "no operation is as Operations.inc says: " << each;
}
}  // namespace
}  // namespace Quarnel::Api
