/*
 * Tries the WebSocket server and client over loopback, plain and with TLS, both with proper
 * clients and with bare sockets that send whatever a test likes. The clock moves only by what
 * frame is given, so timeouts of many seconds pass at once. A frame updates and flushes both
 * servers but no client: clients have to be handed to runUntil or be driven by the test. What
 * happened is read from the told lists of TestServer and TestClient, or from the bare socket.
 */
#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <ctime>
#include "Engine/Transport/Strangers.h"
#include "Engine/Transport/Websocket/WebsocketClient.h"
#include "Tests/Engine/Base/TestCertificate.h"
#include "Tests/Engine/Transport/TransportFixture.h"

namespace eng {
class WebsocketTest : public testing::Test {
 protected:
  // Without a certificate the server speaks plainly. No port is given, so tests have to ask portOf
  // for it after the start.
  static std::shared_ptr<WebsocketServer> makeServer(const TestCertificate* certificate = nullptr) {
    WebsocketServer::Options options{.host = "127.0.0.1"};
    if (certificate) {
      options.certificateFile = certificate->file();
      options.keyFile = certificate->keyFile();
    }
    auto server = std::make_shared<WebsocketServer>(options);
    server->start();
    return server;
  }
  void frame(double seconds = 0.001) {
    std::this_thread::yield();
    context.clock.realTime += seconds;
    for (TestServer* server : {&plain, &secure}) {
      server->transport->update();
      server->transport->flush();
    }
  }
  // Runs at most 4,000 frames of a millisecond, four seconds of the clock. Only the clients passed
  // in are updated and flushed.
  bool runUntil(auto done, auto&... clients) {
    for (int i = 0; i < 4000 && !done(); ++i) {
      frame();
      (clients.transport->update(), ...);
      (clients.transport->flush(), ...);
    }
    return done();
  }
  // The wait ends at the first line, so a failure and the "disconnected" after it must come in one
  // update. The client's own disconnect is not told inside the call and so adds nothing to the
  // result.
  Lines attempt(TestClient& client, const TransportAddress& to) {
    client.told.clear();
    client.transport->connect(to);
    runUntil([&] { return !client.told.empty(); }, client);
    client.transport->disconnect();
    return client.told;
  }
  static std::uint16_t portOf(const TestServer& s) { return static_cast<WebsocketServer&>(*s.transport).port(); }

  Context context;
  Context::Scope scope{context};
  // Must be declared before secure, whose server is started with its files.
  TestCertificate certificate;
  TestServer plain{makeServer()}, secure{makeServer(&certificate)};
};

// A peer that says what it likes.
class RawPeer {
 public:
  // The system completes the connection before the server accepts it, so this blocking call needs
  // no frame to run.
  explicit RawPeer(std::uint16_t port) : socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in to{};
    to.sin_family = AF_INET;
    to.sin_port = htons(port);
    to.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(::connect(socket_, reinterpret_cast<sockaddr*>(&to), sizeof to), 0);
  }
  // A copy would close the same descriptor twice.
  RawPeer(const RawPeer&) = delete;
  ~RawPeer() { ::close(socket_); }
  bool say(std::span<const std::uint8_t> bytes) {
    // MSG_NOSIGNAL keeps a write to a closed connection from ending the whole test with SIGPIPE;
    // it gives false instead.
    return ::send(socket_, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL) >= 0;
  }
  void greet() {
    say(
        bytesOf("GET / HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: upgrade\r\n"
                "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n"));
  }
  // Closes only the sending side, so the server sees the end of the data while its answers can
  // still be read.
  void finish() { ::shutdown(socket_, SHUT_WR); }
  std::optional<std::string> heard() {  // nothing when the line is closed
    std::array<char, 4096> bytes;
    const ssize_t n = ::recv(socket_, bytes.data(), bytes.size(), MSG_DONTWAIT);
    // EAGAIN means that the line is open but quiet, which gives an empty string rather than
    // nothing. A test can therefore ask whether a peer is still connected.
    if (n == 0 || (n < 0 && errno != EAGAIN))
      return {};
    return std::string(bytes.data(), static_cast<std::size_t>(std::max<ssize_t>(0, n)));
  }

 private:
  int socket_;
};
// A masked frame with up to 125 bytes.
static Bytes frameOf(std::uint8_t first, std::string_view text) {
  // The top bit of the second byte says that the frame is masked, as those of clients must be, and
  // the rest is the length: six bytes of text give 0x86. The values 126 and 127 would announce a
  // longer length field.
  Bytes frame{first, static_cast<std::uint8_t>(0x80 | text.size()), 0, 0, 0, 0};
  frame.insert(frame.end(), text.begin(), text.end());
  return frame;
}

TEST_F(WebsocketTest, TellsWhyAnAttemptFails) {
  TestClient client(std::make_shared<WebsocketClient>()),
      trusting(std::make_shared<WebsocketClient>(certificate.text()));
  const std::uint16_t port = portOf(secure);
  EXPECT_EQ(attempt(trusting, {"wss", "localhost", port}), Lines{"connected"});
  EXPECT_EQ(attempt(client, {"wss", "localhost", port}), (Lines{"failed: unreachable", "disconnected"}));
  EXPECT_EQ(client.failure, "The certificate isn't trusted: self-signed certificate");
  ::setenv("SSL_CERT_FILE", certificate.file().c_str(), 1);
  // The client that was refused above succeeds now, so the variable has to be read at the attempt
  // and not once for the process.
  EXPECT_EQ(attempt(client, {"wss", "localhost", port}), Lines{"connected"});
  ::unsetenv("SSL_CERT_FILE");
  // The certificate is trusted here, but the name doesn't fit, and that alone must stop the
  // connection.
  EXPECT_EQ(attempt(trusting, {"wss", "127.0.0.1", port}), (Lines{"failed: unreachable", "disconnected"}));
  EXPECT_EQ(trusting.failure, "The certificate is not for 127.0.0.1");
  // A label in DNS has at most 63 characters, so 70 can't name a host.
  EXPECT_EQ(attempt(client, {"ws", std::string(70, 'x'), 1}),
            (Lines{"failed: unreachable", "disconnected"}));  // no host
  EXPECT_EQ(attempt(client, {"ws", "127.0.0.1", 1}), (Lines{"failed: refused", "disconnected"}));
  EXPECT_THROW(client.transport->connect({"kcp", "localhost"}), std::invalid_argument);
  // The port is taken by the secure server, so the start must throw.
  EXPECT_THROW(WebsocketServer({.host = "127.0.0.1", .port = port}).start(), std::runtime_error);
}

TEST_F(WebsocketTest, SilentPeersDoNotStay) {
  RawPeer silent(portOf(plain)), greeted(portOf(plain));
  greeted.greet();
  ASSERT_TRUE(runUntil([&] { return !plain.told.empty(); }));
  // A peer that hasn't greeted is still there after 4.9 seconds and gone after 5.1. It is never
  // told to the layer above, because it never became a client.
  frame(4.9);
  EXPECT_TRUE(silent.heard());
  frame(0.2);
  EXPECT_FALSE(silent.heard());
  EXPECT_EQ(plain.told, Lines{"1 connected"});
  // The greeted peer has now been silent for about eleven seconds. It was known as a client, so
  // its end is told with a reason.
  frame(3);
  frame(3);
  EXPECT_EQ(plain.told, (Lines{"1 connected", "1 failed: timed out", "1 disconnected"}));
}

TEST_F(WebsocketTest, AFrameThatTakesTooLongEndsNothing) {
  TestClient client(std::make_shared<WebsocketClient>());
  client.transport->connect({"ws", "127.0.0.1", portOf(plain)});
  ASSERT_TRUE(runUntil([&] { return client.transport->isConnected() && !plain.told.empty(); }, client));
  client.say("from here");
  plain.say(1, "from there");
  // The packet must be on its way before the clock jumps, so that it waits for the server during
  // the long frame.
  client.transport->flush();
  // Thirty seconds pass in one step, far beyond the timeouts, yet the waiting packets must count
  // as signs of life on both sides.
  frame(30);
  client.transport->update();
  EXPECT_EQ(client.told, (Lines{"connected", "0:from there"}));
  EXPECT_EQ(plain.told, (Lines{"1 connected", "1 0:from here"}));
}

TEST_F(WebsocketTest, WhatIsNoPacketEndsItsSender) {
  std::vector<std::unique_ptr<RawPeer>> peers;  // stay, or their going would be told as well
  const auto told = [&](const Bytes& frame) {
    plain.told.clear();
    peers.push_back(std::make_unique<RawPeer>(portOf(plain)));
    peers.back()->greet();
    peers.back()->say(frame);
    peers.back()->finish();
    runUntil([&] { return plain.told.size() >= 2; });
    // The first line tells of the connection and the second of what the frame did. Two characters,
    // the number and a space, are cut off, which works while numbers have one digit.
    return plain.told.size() < 2 ? "nothing" : plain.told[1].substr(2);
  };
  // The first byte holds the mark of a last frame, 0x80, and the kind: 2 is binary, 8 closes, 1 is
  // text and 15 is reserved. Only binary frames are packets here.
  EXPECT_EQ(told(frameOf(0x82, "packet")), "0:packet");
  EXPECT_EQ(told(frameOf(0x88, "")), "disconnected");
  EXPECT_EQ(told(frameOf(0x81, "text")), "failed: unreadable data");
  EXPECT_EQ(told(frameOf(0x8f, "no such kind")), "failed: unreadable data");
  // A length of 127 says that eight bytes with the real length follow. None of the data is sent,
  // so the server must refuse on the announcement alone.
  EXPECT_EQ(told({0x82, 0xff, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0}), "failed: too much data");  // 4 GB announced
}

TEST_F(WebsocketTest, StrangersOfOneNetworkAreFewAndSendOnlyShortPackets) {
  std::vector<std::uint32_t> strangers;
  // Replaces the callback that admits everyone, so all peers remain strangers until the test
  // admits one.
  plain.transport->connected = [&](std::uint32_t id) { strangers.push_back(id); };
  std::vector<std::unique_ptr<RawPeer>> peers;
  for (int i = 0; i < Strangers::kMost + 10; ++i) {
    peers.push_back(std::make_unique<RawPeer>(portOf(plain)));
    peers.back()->greet();
  }
  const auto arrived = [&] {
    // Runs all 500 frames whatever happens, since that nobody else gets in can't be waited for.
    for (int i = 0; i < 500; ++i)
      frame();
    return std::ssize(strangers);
  };
  EXPECT_EQ(arrived(), Strangers::kMost);
  // Admitting one frees a place among the strangers, and exactly one of the ten who wait may take
  // it.
  plain.transport->admit(1);
  EXPECT_EQ(arrived(), Strangers::kMost + 1);

  // A length of 126 says that two more bytes hold it: 0x1001 is 4,097, one more than 4,096.
  const Bytes tooLong{0x82, 0xfe, 0x10, 0x01, 0, 0, 0, 0};  // 4,097 bytes are announced
  plain.told.clear();
  // The first peer was admitted and may send long packets; the same bytes from the second, still a
  // stranger, end its connection.
  peers[0]->say(tooLong);
  peers[1]->say(tooLong);
  peers[1]->finish();
  EXPECT_TRUE(runUntil([&] { return plain.told.size() >= 2; }));
  EXPECT_EQ(plain.told, (Lines{"2 failed: too much data", "2 disconnected"}));
}

TEST_F(WebsocketTest, AFloodKeepsNoFrameWaiting) {
  std::vector<std::unique_ptr<TestClient>> floods;
  for (int i = 0; i < 4; ++i)
    floods.push_back(std::make_unique<TestClient>(std::make_shared<WebsocketClient>()));
  TestClient honest(std::make_shared<WebsocketClient>());
  for (auto& f : floods)
    f->transport->connect({"ws", "127.0.0.1", portOf(plain)});
  honest.transport->connect({"ws", "127.0.0.1", portOf(plain)});
  std::size_t flooded = 0, heard = 0, sent = 0;
  plain.transport->received = [&](std::uint32_t, std::span<const std::uint8_t> packet, int) {
    // Told apart by size: "hello" has five bytes, the flood's packets have 40.
    ++(packet.size() == 5 ? heard : flooded);
  };
  const Bytes much(40);
  const auto worked = [] {  // seconds of this thread, whatever else the machine does
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
  };
  double longest = 0;
  for (int i = 0; i < 40; ++i) {
    for (auto& f : floods) {
      for (int n = 0; n < 200; ++n)
        f->transport->send(much, channel::kOrdered);
      f->transport->update();
      f->transport->flush();
    }
    // Adds one only once the connection stands, since what is said earlier doesn't arrive.
    sent += honest.transport->isConnected();
    honest.say("hello");
    honest.transport->update();
    honest.transport->flush();
    // Only the servers' frame is measured; the work of the clients above stays out.
    const double start = worked();
    frame();
    longest = std::max(longest, worked() - start);
  }
  // Shows that the flood really got in, without which the time limit would prove little.
  EXPECT_GT(flooded, 500u);
  // Up to nine greetings may still be under way. The ten is added to heard because a subtraction
  // from the unsigned sent could wrap around.
  EXPECT_GT(heard + 10, sent);
  EXPECT_LT(longest, 0.1);
}

TEST_F(WebsocketTest, RandomFramesHarmNobody) {
  TestClient honest(std::make_shared<WebsocketClient>());
  honest.transport->connect({"ws", "127.0.0.1", portOf(plain)});
  ASSERT_TRUE(runUntil([&] { return honest.transport->isConnected(); }, honest));
  // A fixed seed makes a failure repeatable.
  Random random(3);
  const std::array kinds{0, 1, 2, 8, 9, 10};  // that exist
  for (int i = 0; i < 150; ++i) {
    RawPeer peer(portOf(plain));
    if (random.chance(0.9))
      peer.greet();
    for (int n = 0; n < 10; ++n) {
      // Most frames are of a real kind and marked as last, to get past the first checks; the
      // others begin with any byte at all.
      const int first = random.chance(0.7) ? 0x80 | random.oneOf(kinds) : random.below(256);
      Bytes f =
          frameOf(static_cast<std::uint8_t>(first), std::string(static_cast<std::size_t>(random.below(125)), 'x'));
      if (random.chance(0.1))
        f[static_cast<std::size_t>(random.below(6))] = static_cast<std::uint8_t>(random.below(256));
      peer.say(f);
      // The clock stands still, so the honest client, which is not updated in this loop, can't
      // time out.
      frame(0);
    }
  }
  plain.told.clear();
  honest.say("still here");
  // The line is searched for, not expected alone, because the ends of the random peers may be told
  // around it.
  EXPECT_TRUE(runUntil([&] { return std::ranges::find(plain.told, "1 0:still here") != plain.told.end(); }, honest));
}
}  // namespace eng
