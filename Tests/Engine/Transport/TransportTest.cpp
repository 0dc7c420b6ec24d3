// The promises of every transport, tried over each of them.
#include <sanitizer/allocator_interface.h>
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/MemoryTransport.h"
#include "Engine/Transport/Websocket/WebsocketClient.h"
#include "Tests/Engine/Base/TestCertificate.h"
#include "Tests/Engine/Transport/BadNetwork.h"
#include "Tests/Engine/Transport/TransportFixture.h"

namespace eng {
// The functions let one test body run over every transport. A test makes the server first, starts
// it, and only then asks for the address, since a port may be known only after the start.
struct Way {
  const char* name;
  bool realTime;   // sockets: the clock follows the machine's
  bool oneStream;  // for all channels
  std::function<std::shared_ptr<ServerTransport>()> server;
  std::function<std::shared_ptr<ClientTransport>()> client;
  std::function<TransportAddress(ServerTransport&)> address;
  // GoogleTest calls this to show the parameter by its name in its messages.
  friend void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }
};

// The closures share ownership of the memory transport, the network and the certificate, so these
// outlive this call and last as long as the parameters do.
static std::vector<Way> ways() {
  auto memory = std::make_shared<std::optional<MemoryTransport>>();
  auto network = std::make_shared<BadNetwork>();
  auto certificate = std::make_shared<TestCertificate>();
  network->loss = 0.1;
  network->delay = 0.02;
  network->jitter = 0.02;
  return {{"Memory", false, false,
           [=] {
             // Every new server gets a new memory transport, and a client belongs to the latest
             // one, so the server must be made before its clients.
             memory->emplace();
             return (*memory)->server();
           },
           [=] { return (*memory)->client(); }, [](ServerTransport&) { return TransportAddress{"memory", "server"}; }},
          {"KcpOnABadLine", false, false,
           [=] { return std::make_shared<KcpServer>(KcpServer::Options{.socket = network->server()}); },
           [=] { return std::make_shared<KcpClient>(network->client()); },
           [](ServerTransport&) { return TransportAddress{"kcp", "127.0.0.1"}; }},
          {"Kcp", true, false,
           [=] { return std::make_shared<KcpServer>(KcpServer::Options{.host = "127.0.0.1", .port = 0}); },
           [] { return std::make_shared<KcpClient>(); },
           [](ServerTransport& server) {
             // The cast holds because a Way's address is only asked about the server that the same
             // Way made.
             return TransportAddress{"kcp", "localhost", static_cast<KcpServer&>(server).port()};
           }},
          {"Websocket", true, true,
           [] { return std::make_shared<WebsocketServer>(WebsocketServer::Options{.host = "127.0.0.1"}); },
           [] { return std::make_shared<WebsocketClient>(); },
           [](ServerTransport& server) {
             // The odd path shows that the server takes a client whatever path it asks for.
             return TransportAddress{"ws", "localhost", static_cast<WebsocketServer&>(server).port(), "/any?thing"};
           }},
          {"SecureWebsocket", true, true,
           [=] {
             return std::make_shared<WebsocketServer>(WebsocketServer::Options{
                 .host = "127.0.0.1", .certificateFile = certificate->file(), .keyFile = certificate->keyFile()});
           },
           [=] { return std::make_shared<WebsocketClient>(certificate->text()); },
           [](ServerTransport& server) {
             // The name matters: the certificate is good for localhost but not for 127.0.0.1.
             return TransportAddress{"wss", "localhost", static_cast<WebsocketServer&>(server).port()};
           }}};
}

class TransportTest : public testing::TestWithParam<Way> {
 protected:
  TransportTest() { server.transport->start(); }
  TransportAddress address() { return GetParam().address(*server.transport); }
  TestClient& client() {
    // Held by pointer, so the reference that is returned stays valid when later clients make the
    // vector grow.
    TestClient& c = *clients.emplace_back(std::make_unique<TestClient>(GetParam().client()));
    c.transport->connect(address());
    return c;
  }
  TestClient& connectedClient() {
    TestClient& c = client();
    EXPECT_TRUE(runUntil([&] { return c.transport->isConnected() && !server.told.empty(); }));  // both sides know
    // Both lists start empty, so a test can compare them whole with what it causes itself.
    c.told.clear();
    server.told.clear();
    return c;
  }
  // All sides update before any side flushes, so answers given inside callbacks leave in the same
  // frame. With sockets the clock follows real time and the yield lets other threads run;
  // otherwise a frame is a sixtieth of a second and no real waiting is needed.
  void frame() {
    if (GetParam().realTime) {
      std::this_thread::yield();
      context.clock.realTime = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    } else
      context.clock.realTime += 1.0 / 60;
    server.transport->update();
    for (auto& c : clients)
      c->transport->update();
    server.transport->flush();
    for (auto& c : clients)
      c->transport->flush();
  }
  // Gives up after eight seconds of the context's clock, which is about 480 frames where the clock
  // is simulated. The condition is tried before the first frame, so there may be none.
  template <class F>
  bool runUntil(F done) {
    for (const double end = context.clock.realTime + 8; !done(); frame())
      if (context.clock.realTime > end)
        return false;
    return true;
  }
  // Waits only for the number of lines and then compares everything, so a wrong order or an extra
  // line that has come by then fails too. After a timeout the comparison shows what is lacking.
  void expectTold(const Lines& told, const Lines& wanted) {
    runUntil([&] { return told.size() >= wanted.size(); });
    EXPECT_EQ(told, wanted);
  }

  std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
  Context context;
  // Stands before server and clients, so the context is in force before they are made and until
  // they are destroyed.
  Context::Scope scope{context};
  TestServer server{GetParam().server()};
  std::vector<std::unique_ptr<TestClient>> clients;
};
// GoogleTest takes only letters, digits and underscores in these names, and no name twice.
INSTANTIATE_TEST_SUITE_P(Ways, TransportTest, testing::ValuesIn(ways()),
                         [](const auto& info) { return info.param.name; });

TEST_P(TransportTest, CarriesPacketsBothWays) {
  TestClient &a = client(), &b = client();
  EXPECT_FALSE(a.transport->isConnected());
  // Must vanish without an error: the server is later found to have heard of nothing but the two
  // connections.
  a.say("too early");
  ASSERT_TRUE(runUntil([&] { return a.transport->isConnected() && b.transport->isConnected(); }));
  // Either client may get through first, so the order of the lines is open.
  std::ranges::sort(server.told);
  EXPECT_EQ(server.told, (Lines{"1 connected", "2 connected"}));
  EXPECT_EQ(server.transport->clientAddress(1), "127.0.0.1");
  EXPECT_EQ(server.transport->clientAddress(3), "");
  server.told.clear();

  for (const char* text : {"one", "two", "", "three"})
    a.say(text);
  const auto first = [&] { return server.told.empty() ? "" : server.told[0].substr(0, 1); };
  ASSERT_TRUE(runUntil([&] { return server.told.size() >= 4; }));
  // Which number the first client got depends on who arrived first, so it is read from the first
  // line. One digit is enough for two clients.
  const std::string number = first();
  EXPECT_EQ(server.told, (Lines{number + " 0:one", number + " 0:two", number + " 0:", number + " 0:three"}));
  server.say(static_cast<std::uint32_t>(number[0] - '0'), "for you");
  server.say(77, "for nobody");
  expectTold(a.told, {"connected", "0:for you"});
  EXPECT_EQ(b.told, Lines{"connected"});
  a.say("loose", channel::kLoose);
  ASSERT_TRUE(runUntil([&] { return server.told.size() >= 5; }));
  // Only the end is compared, since a way with one stream need not tell the channels apart.
  EXPECT_TRUE(server.told.back().ends_with(":loose"));
}

TEST_P(TransportTest, CarriesTheLargestPackets) {
  TestClient& c = connectedClient();
  for (int channel : {channel::kOrdered, channel::kLoose, channel::kBulk}) {
    // With one stream the other channels would only repeat the same trial.
    if (GetParam().oneStream && channel != channel::kOrdered)
      break;
    Bytes big(c.transport->maxPacketSize(channel));
    // The second term keeps the pattern from repeating every 256 bytes: byte 0 is 0 and byte 256
    // is 1, so exchanged pieces are noticed.
    for (std::size_t i = 0; i < big.size(); ++i)
      big[i] = static_cast<std::uint8_t>(i * 31 + i / 256);
    Bytes there, back;
    // These callbacks refer to variables of this round; the next round replaces them before
    // another frame runs.
    server.transport->received = [&, channel](std::uint32_t id, std::span<const std::uint8_t> packet, int on) {
      if (on == channel)
        there.assign(packet.begin(), packet.end());
      server.transport->send(id, packet, on);
    };
    c.transport->received = [&, channel](std::span<const std::uint8_t> packet, int on) {
      if (on == channel)  // some loose ones come late
        back.assign(packet.begin(), packet.end());
    };
    c.transport->send(big, channel);
    EXPECT_TRUE(runUntil([&] {
      // A loose packet may be lost, so it is sent again in each frame until one has come back.
      if (back.empty() && channel == channel::kLoose)
        c.transport->send(big, channel);
      return !back.empty();
    })) << channel;
    EXPECT_TRUE(there == big && back == big) << channel;
    // One byte over the limit must be refused in the call itself.
    big.push_back(0);
    EXPECT_THROW(c.transport->send(big, channel), std::length_error);
  }
}

TEST_P(TransportTest, EitherSideEndsAConnection) {
  TestClient& a = connectedClient();
  std::string heardFrom;
  server.transport->disconnected = [&](std::uint32_t id) {
    // The address has to be known still while the end is being told; afterwards it is empty.
    heardFrom = server.transport->clientAddress(id);
    server.told.push_back(std::to_string(id) + " disconnected");
  };
  a.say("last words");
  a.transport->disconnect();
  EXPECT_TRUE(a.told.empty());  // never inside the call
  frame();
  EXPECT_EQ(a.told, Lines{"disconnected"});
  expectTold(server.told, {"1 0:last words", "1 disconnected"});
  EXPECT_EQ(heardFrom, "127.0.0.1");
  EXPECT_EQ(server.transport->clientAddress(1), "");

  // The same client can connect again but gets number 2, as numbers are not used twice.
  a.transport->connect(address());
  ASSERT_TRUE(runUntil([&] { return a.transport->isConnected(); }));
  a.told.clear();
  server.told.clear();
  server.say(2, "goodbye");
  // What was sent before still arrives first; then the client hears the reason and the end, while
  // the server hears only the end.
  server.transport->disconnect(2, ConnectionEnd::Refused);
  EXPECT_TRUE(server.told.empty());
  frame();
  EXPECT_EQ(server.told, Lines{"2 disconnected"});
  expectTold(a.told, {"0:goodbye", "failed: refused", "disconnected"});
  // Ending what has already ended adds no fourth line.
  a.transport->disconnect();
  frame();
  EXPECT_EQ(a.told.size(), 3u);
}

TEST_P(TransportTest, AStoppedServerTellsItsClientsAndStartsAgain) {
  TestClient& c = connectedClient();
  server.transport->stop();
  // A second stop must do nothing.
  server.transport->stop();
  EXPECT_FALSE(server.transport->active());
  expectTold(c.told, {"failed: server stopped", "disconnected"});
  // The server's own callbacks are silent about an end that it caused by stopping.
  EXPECT_TRUE(server.told.empty());
  server.transport->start();
  c.transport->connect(address());
  expectTold(server.told, {"2 connected"});
}

// The layer above may stop everything while it handles a packet.
TEST_P(TransportTest, CanBeDroppedInsideACallback) {
  TestClient& c = connectedClient();
  // Expires only when the transport is really destroyed, so a reference left behind anywhere would
  // fail the test.
  std::weak_ptr<ClientTransport> alive = c.transport;
  c.transport->received = [&](std::span<const std::uint8_t>, int) {
    // The callback replaces itself, disconnects and gives up the test's reference while the
    // transport is still calling it. The second packet must then reach nobody.
    c.transport->received = [](std::span<const std::uint8_t>, int) { FAIL(); };
    c.transport->disconnect();
    c.transport = GetParam().client();
  };
  server.say(1, "one");
  server.say(1, "two");
  EXPECT_TRUE(runUntil([&] { return alive.expired(); }));
  expectTold(server.told, {"1 disconnected"});

  TestClient& other = connectedClient();
  // The same from the server's side: the stop comes while a packet is being handled and another
  // may be waiting.
  server.transport->received = [&](std::uint32_t, std::span<const std::uint8_t>, int) { server.transport->stop(); };
  other.say("one");
  other.say("two");
  expectTold(other.told, {"failed: server stopped", "disconnected"});
}

static std::size_t allocations = 0;
TEST_P(TransportTest, SendingTakesNoNewMemoryOnceAllIsWarm) {
  const std::string_view name = GetParam().name;
  if (name == "KcpOnABadLine" || name == "SecureWebsocket")
    return;  // the test's line and the library for TLS take memory themselves
  // Static, because the test runs for several transports in one process and a second pair of hooks
  // would count each allocation twice.
  static const int once = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
  static_cast<void>(once);
  TestClient& c = connectedClient();
  std::size_t heard = 0;
  server.transport->received = [&](std::uint32_t id, std::span<const std::uint8_t> packet, int channel) {
    server.transport->send(id, packet, channel);
  };
  c.transport->received = [&](std::span<const std::uint8_t> packet, int) { heard += packet.size(); };
  const Bytes small(100), large(5000);
  const auto exchange = [&](int times) {
    for (int i = 0; i < times; ++i) {
      c.transport->send(small, channel::kLoose);
      c.transport->send(small, channel::kOrdered);
      c.transport->send(large, channel::kOrdered);
      // Of the 5,200 bytes sent, 5,100 are enough, so a lost loose packet doesn't hold up the
      // round.
      runUntil([&, wanted = heard + 5100] { return heard >= wanted; });
    }
  };
  exchange(1000);
  const std::size_t before = allocations;
  exchange(100);
  // 1,100 rounds of at least 5,100 bytes make 5,610,000, so this fails if rounds ran into their
  // timeout instead of being answered.
  EXPECT_GT(heard, 5'000'000u);
  EXPECT_LT(allocations - before, 20u);  // for 300 packets each way; some rare buffer may still grow
}
}  // namespace eng
