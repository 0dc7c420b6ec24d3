/*
 * Checks how messages of the event stream become typed events and how the stream is opened, read
 * and closed. The first test maps single messages directly. The others go through the client, with
 * a queue in RecordingHttp playing the server: the test puts events into it and looks at the tasks
 * that wait for them. The log is collected because unreadable messages are skipped with a line
 * there and not thrown at the reader.
 */
#include <gtest/gtest.h>
#include "Api/Client/ClientApiUtils.h"
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Api/Client/UserEventTransformer.h"
#include "Engine/Application/ApplicationServices.h"
#include "Tests/Api/Client/RecordingHttp.h"

namespace Quarnel::Api {
namespace {
class UserEventsTest : public testing::Test {
 protected:
  UserEventsTest() {
    _context.log.target = [this](eng::LogLevel, const std::string& text) { _log += text + "\n"; };
  }
  // Writes the event's type, a blank and its payload as JSON, so an event without payload ends in
  // the blank. "none" means that the message gave no event.
  std::string Seen(const std::string& data, const std::string& name = "") {
    const eng::Shared<UserEvent> event = UserEventTransformer::Map({name, data});
    if (!event)
      return "none";
    const auto toJson = [](const auto& payload) { return ToJson(payload, JsonMode::Transport); };
    return ToString(event->Event) + " " + (event->Data ? std::visit(toJson, *event->Data) : "");
  }
  eng::Context _context;
  eng::Context::Scope _scope{_context};
  RecordingHttp& _http = static_cast<RecordingHttp&>(_context.provide<eng::Http>(std::make_unique<RecordingHttp>()));
  GameClientHttp _client{std::make_shared<PlatformAsyncHttpClient>(), "http://backend"};
  std::string _log;
};

TEST_F(UserEventsTest, AMessageIsATypeAndItsPayload) {
  // The type ends at the first colon; the later one in "a:b" belongs to the payload.
  EXPECT_EQ(Seen(R"(tank:{"tank_id":"a:b","fuel":3})"), R"(Tank {"tank_id":"a:b","fuel":3})");
  EXPECT_EQ(Seen("connected"), "Connected ");
  EXPECT_EQ(Seen("connected:"), "Connected ");
  // A type that is not known gives Unknown as long as it has no payload. With one, as in the list
  // below, nobody could say how to read it, and the message is dropped.
  EXPECT_EQ(Seen("from_the_future"), "Unknown ");
  // Only messages without a name of their own are events; this one is passed over silently, as is
  // the empty one.
  EXPECT_EQ(Seen("connected", "named"), "none");
  EXPECT_EQ(Seen(""), "none");
  EXPECT_EQ(_log, "");
  for (const char* wrong :
       {R"(new_connection:{"device_id":"a"})", "from_the_future:{}", "tank:{", "friend:{}", "tank:[]"}) {
    _log.clear();
    EXPECT_EQ(Seen(wrong), "none");
    // One line in the log for each message that can't be read, no matter whether the type, the
    // JSON or a member is wrong.
    EXPECT_EQ(std::ranges::count(_log, '\n'), 1) << _log;
  }
}

TEST_F(UserEventsTest, TheStreamOpensWhenItIsReadAndSkipsWhatCannotBeRead) {
  // The platform decides the client_type in the address expected below.
  _context.service<eng::ApplicationServices>().platform = eng::Platform::Windows;
  auto events = _client.Game().ProfileEvents();
  EXPECT_TRUE(_http.requests.empty());
  // The first Next opens the stream; making the events object above sent nothing.
  const auto first = events->Next();
  ASSERT_EQ(_http.requests.size(), 1u);
  EXPECT_EQ(_http.requests[0].address, "http://backend/game/me/events?client_type=desktop_windows");
  EXPECT_EQ(_http.requests[0].headers[0].value, "Bearer ");
  _http.events->put({"", "tank:{"});
  // The unreadable message must neither end nor fail the read; the same Next goes on waiting for
  // the following one.
  EXPECT_TRUE(first.running());
  _http.events->put({"", "connected"});
  _http.events->put({"", "match_modes"});
  _http.events->end(std::make_exception_ptr(eng::HttpError("broken")));
  ASSERT_FALSE(first.running());
  EXPECT_EQ((*first.state()->value)->Event, UserEventType::Connected);
  // What came before the break is still delivered. The break itself reaches the reader as an empty
  // event, the end of the stream, and not as an exception.
  EXPECT_EQ((*events->Next().state()->value)->Event, UserEventType::MatchModes);
  EXPECT_FALSE(*events->Next().state()->value);
}

TEST_F(UserEventsTest, CancellingTheReaderClosesTheStream) {
  auto read = [](GameApiHttpClient& game) -> eng::Task<> {
    const auto events = game.ProfileEvents();
    while (co_await events->Next()) {
    }
  };
  // Watches the queue without owning it. Once the recording Http gives up its share, only the
  // reader's stream keeps it alive, so it expires exactly when cancelling has released the stream.
  const std::weak_ptr<void> stream = _http.events;
  const eng::Task<> reader = read(_client.Game());
  _http.events = nullptr;
  EXPECT_FALSE(stream.expired());
  reader.cancel();
  EXPECT_FALSE(reader.running());
  EXPECT_TRUE(stream.expired());
}

TEST(ClientApiUtils, ClientTypesHaveTheirWordsOnTheStream) {
  EXPECT_EQ(ClientApiUtils::ClientTypeToString(ClientType::Ios), "ios");
  // 0 and 8 stand for no client type and give a word rather than an error.
  EXPECT_EQ(ClientApiUtils::ClientTypeToString(ClientType(0)), "unknown");
  EXPECT_EQ(ClientApiUtils::ClientTypeToString(ClientType(8)), "unknown");
}
}  // namespace
}  // namespace Quarnel::Api
