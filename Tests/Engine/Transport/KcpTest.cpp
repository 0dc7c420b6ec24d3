// Reliable UDP over lines worse than any player has.
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Tests/Engine/Transport/BadNetwork.h"
#include "Tests/Engine/Transport/TransportFixture.h"

namespace eng {
// The clocks start shortly before their milliseconds wrap.
class KcpTest : public testing::Test {
 protected:
  // 2^32 milliseconds are 4294967.296 seconds, so by default the wrap comes after 60 frames, when
  // many tests have just connected.
  explicit KcpTest(double wrapsIn = 1) { context.clock.realTime = 4294967.296 - wrapsIn; }
  std::shared_ptr<KcpServer> makeServer(KcpServerHandshake::Limits limits = {}) {
    auto server = std::make_shared<KcpServer>(KcpServer::Options{.limits = limits, .socket = network.server()});
    server->start();
    return server;
  }
  std::shared_ptr<KcpClient> makeClient() {
    auto client = std::make_shared<KcpClient>(network.client());
    client->connect({"kcp", "127.0.0.1"});
    return client;
  }
  double now() const { return context.clock.realTime; }
  // Time moves first, then everyone updates, and only then everyone flushes. What is flushed here
  // is thus met by the other side's update in the next frame at the earliest.
  void frame(auto&... ends) {
    context.clock.realTime += 1.0 / 60;
    (ends->update(), ...);
    (ends->flush(), ...);
  }
  Context context;
  Context::Scope scope{context};
  BadNetwork network;
};

// All that one side of a session has said and heard. Each message tells its session, channel, number and length, and
// the rest follows from them.
struct Talk {
  // 8 bytes of session, 1 of channel, 4 of number and 4 of length.
  static constexpr std::size_t kHead = 17;
  // Depends on nothing but its arguments, so hear can build the same message again and compare
  // every byte. Sizes below kHead are raised to it, and the length written is the raised one.
  static Bytes message(std::uint64_t session, int channel, std::uint32_t number, std::size_t size) {
    Bytes m(std::max(kHead, size));
    writeAt(m, 0, session);
    writeAt(m, 8, static_cast<std::uint8_t>(channel));
    writeAt(m, 9, number);
    writeAt(m, 13, static_cast<std::uint32_t>(m.size()));
    // Number 1 has 31 + 17 * 7 = 150 at its first byte after the head. Bytes differ by place and
    // by message, so pieces put together wrongly show.
    for (std::size_t i = kHead; i < m.size(); ++i)
      m[i] = static_cast<std::uint8_t>(number * 31 + i * 7);
    return m;
  }
  // Each call says none to two ordered messages, one in 50 of them up to 30'000 bytes long, a bulk
  // one in about 200 calls, and a loose one in every other call on average.
  void say(Random& random, auto send) {
    const auto next = [&](int channel, int most) {
      send(message(session, channel, said[static_cast<std::size_t>(channel)]++,
                   static_cast<std::size_t>(random.below(most))),
           channel);
    };
    for (int n = random.below(3); n > 0; --n)
      next(channel::kOrdered, random.chance(0.02) ? 30'000 : 200);
    if (random.chance(0.005))
      next(channel::kBulk, 200'000);
    if (random.chance(0.5))
      next(channel::kLoose, 900);
  }
  void hear(ByteSpan m, int channel) {
    ASSERT_GE(m.size(), kHead);
    const auto number = readAt<std::uint32_t>(m, 9);
    // The server's side learns the session from the first message. From then on one that strayed
    // in from another session fails the comparison below.
    if (session == 0)
      session = readAt<std::uint64_t>(m, 0);
    ASSERT_TRUE(std::ranges::equal(m, message(session, channel, number, m.size())));
    std::uint32_t& next = heard[static_cast<std::size_t>(channel)];
    // Loose messages may be missing, but must neither repeat nor go back. On the other channels
    // each number must be exactly the next.
    if (channel == channel::kLoose)
      ASSERT_GE(number, next);
    else
      ASSERT_EQ(number, next);
    next = number + 1;
  }
  std::uint64_t session = 0;
  std::array<std::uint32_t, 3> said{}, heard{};
  // Counts are enough, since hear has insisted on every number in turn. Loose messages may get
  // lost, so their counts are left out.
  bool hasAllOf(const Talk& other) const { return heard[0] == other.said[0] && heard[2] == other.said[2]; }
};

class KcpSoakTest : public KcpTest {
 protected:
  // The test runs 2'400 frames, which is 40 seconds, so the wrap falls in the middle of it.
  KcpSoakTest() : KcpTest(20) {}
};
// Four places are filled with players again and again. Each talks for a while and then either
// vanishes or falls silent until both sides have heard everything reliable.
TEST_F(KcpSoakTest, NothingReliableIsLostDoubledOrOutOfOrder) {
  network.loss = 0.25;
  network.duplicates = 0.05;
  network.delay = 0.02;
  network.jitter = 0.04;
  auto server = makeServer();
  std::map<std::uint32_t, Talk> talks;
  int unread = 0;
  server->connected = [&](std::uint32_t id) {
    server->admit(id);
    // Makes the entry with session 0, which the loop over talks below passes over until the
    // client's first message has named the session.
    talks[id];
  };
  server->received = [&](std::uint32_t id, ByteSpan m, int channel) { talks[id].hear(m, channel); };
  // Players that vanish make the server report failures too, and those are expected. Only data it
  // could not read counts here.
  server->failed = [&](std::uint32_t, ConnectionEnd why, const std::string&) {
    unread += why == ConnectionEnd::UnreadableData;
  };
  struct Player {
    std::shared_ptr<KcpClient> client;
    Talk talk;
    double until = 0;
    bool drains = false;
  };
  std::array<Player, 4> players;
  int sessions = 0, drained = 0;
  for (int step = 0; step < 2'400 && !HasFatalFailure(); ++step) {
    context.clock.realTime += 1.0 / 60;
    server->update();
    for (Player& p : players) {
      if (!p.client) {
        // Replaces the whole player, so the counts start anew with the session. The lowest bit is
        // set because session 0 means unknown. The time to talk is 1 to 16 seconds, counted from
        // before the handshake.
        p = {makeClient(),
             {.session = context.random.bits() | 1},
             now() + 1 + 15 * context.random.fraction(),
             context.random.chance(0.6)};
        // Holding p by reference is sound because players is an array of fixed size whose elements
        // stay where they are.
        p.client->received = [&p](ByteSpan m, int channel) { p.talk.hear(m, channel); };
        ++sessions;
      }
      p.client->update();
      if (p.client->isConnected()) {
        if (now() < p.until)
          p.talk.say(context.random, [&](const Bytes& m, int channel) { p.client->send(m, channel); });
        else if (!p.drains)
          p.client = nullptr;  // without a word
        else {
          const auto it = std::ranges::find(talks, p.talk.session, [](const auto& t) { return t.second.session; });
          ASSERT_NE(it, talks.end());
          // Both directions must be complete, as the server has been talking to this player as
          // well.
          if (it->second.hasAllOf(p.talk) && p.talk.hasAllOf(it->second)) {
            ++drained;
            p.client = nullptr;
          }
          ASSERT_LT(now(), p.until + 60);
        }
      }
      if (p.client)
        p.client->flush();
    }
    for (auto& [id, talk] : talks) {
      // Entries of ended sessions stay in talks, so the server speaks only where a player still
      // has that session and its time to talk is not over. After that both sides are silent and
      // can drain.
      const auto it = std::ranges::find(players, talk.session, [](const Player& p) { return p.talk.session; });
      if (talk.session != 0 && it != players.end() && now() < it->until)
        talk.say(context.random, [&](const Bytes& m, int channel) { server->send(id, m, channel); });
    }
    server->flush();
  }
  EXPECT_EQ(unread, 0);
  EXPECT_GT(sessions, 10);
  EXPECT_GT(drained, 3);
}

TEST_F(KcpTest, AThousandClientsGetInThroughLosses) {
  network.loss = 0.1;
  network.delay = 0.025;
  auto server = makeServer();
  std::size_t opened = 0;
  server->connected = [&](std::uint32_t id) {
    server->admit(id);
    ++opened;
  };
  // No client leaves here, so a session that ends, even one replaced by a new attempt, is a
  // failure.
  server->disconnected = [](std::uint32_t) { FAIL(); };
  std::vector<std::shared_ptr<KcpClient>> clients;
  for (int i = 0; i < 1000; ++i)
    clients.push_back(makeClient());
  const auto in = [&] { return std::ranges::count_if(clients, &KcpClient::isConnected); };
  // 300 frames give everyone 5 seconds. frame moves the clock once for the server, and the clients
  // then take their turn at the same time.
  for (int i = 0; i < 300 && in() < 1000; ++i) {
    frame(server);
    for (auto& client : clients) {
      client->update();
      client->flush();
    }
  }
  EXPECT_EQ(in(), 1000);
  EXPECT_EQ(opened, 1000u);
}

// A reliable message a frame, echoed; each side looks at the network once a frame.
TEST_F(KcpTest, LossesHardlyDelayWhatIsReliable) {
  // The times are for the way there and back: usual is the limit for 95 of 100 messages, longest
  // the one for all. On the second line jitter makes each way 0.1 to 0.3 seconds, so messages also
  // overtake each other.
  const struct {
    double loss, delay, jitter, usual, longest;  // seconds
  } lines[] = {{0.05, 0.025, 0, 0.1, 0.35}, {0.1, 0.1, 0.2, 0.65, 1.2}};
  for (const auto& line : lines) {
    network.loss = line.loss;
    network.delay = line.delay;
    network.jitter = line.jitter;
    auto server = makeServer();
    server->received = [&](std::uint32_t id, ByteSpan m, int channel) { server->send(id, m, channel); };
    auto client = makeClient();
    std::vector<double> took;
    client->received = [&](ByteSpan m, int) { took.push_back(now() - readAt<double>(m, 0)); };
    for (int i = 0; i < 3600; ++i) {
      Bytes m(60);
      writeAt(m, 0, now());
      client->send(m, channel::kOrdered);
      frame(server, client);
    }
    std::ranges::sort(took);
    // 3'600 were sent in 60 seconds. Without this limit messages that never came back would go
    // unnoticed, as only those that did are timed.
    ASSERT_GT(took.size(), 3400u);
    EXPECT_LT(took[took.size() * 95 / 100], line.usual);
    EXPECT_LT(took.back(), line.longest);
  }
}

// Copies cost most of what a server sends, and help only where something gets lost.
TEST_F(KcpTest, AGoodLineSoonCarriesNothingTwice) {
  network.delay = 0.025;
  auto server = makeServer();
  auto client = makeClient();
  int frames = 0;
  // Every third frame sends 300 bytes, 20 times a second, reckoned as 324 on the line. For 5
  // seconds that makes 32'400 bytes, so a result near 1 means single sending and one near 2 means
  // everything twice. What the client sends counts too.
  const auto share = [&](double seconds, int late = 0) {  // of bytes to what they would be without copies
    const std::uint64_t before = network.bytes;
    const double start = now();
    for (; now() < start + seconds; ++frames) {
      context.clock.realTime += 1 / 60.0;
      server->update();
      if (frames % 3 == 0)
        server->send(1, Bytes(300), channel::kOrdered);
      // With late = 6 every 30th server frame stretches by 6/60 = 0.1 seconds between update and
      // flush, while the client goes on at its usual pace.
      const int work = frames % 30 ? 0 : late;  // frames of the client that this one takes
      for (int n = 0; n <= work; ++n) {
        context.clock.realTime += n ? 1 / 60.0 : 0;
        client->update();
        client->flush();
      }
      server->flush();
    }
    return static_cast<double>(network.bytes - before) / (seconds * 20 * 324);
  };
  share(1);
  EXPECT_GT(share(5), 1.8);
  // A long stretch without losses, after which the copies should have stopped.
  share(30);
  EXPECT_LT(share(5), 1.3);
  EXPECT_LT(share(10, 6), 1.3);  // a server whose own frames take too long must not send more
  // A tenth of a second of total loss has to bring the copies back.
  network.loss = 1;
  share(0.1);
  network.loss = 0;
  EXPECT_GT(share(5), 1.8);
}

TEST_F(KcpTest, ALargePacketDoesNotHoldUpPlay) {
  network.delay = 0.025;
  // The bulk message alone takes 500'000 / 200'000 = 2.5 seconds, so many ordered messages have to
  // get past it.
  network.bytesPerSecond = 200'000;
  auto server = makeServer();
  auto client = makeClient();
  double slowest = 0, bulkAt = 0;
  client->received = [&](ByteSpan m, int channel) {
    // The bulk message is all zeros and holds no time to read.
    if (channel == channel::kBulk)
      bulkAt = now();
    else
      slowest = std::max(slowest, now() - readAt<double>(m, 0));
  };
  for (int i = 0; i < 60; ++i)
    frame(server, client);
  server->send(1, Bytes(500'000), channel::kBulk);
  for (const double start = now(); bulkAt == 0 && now() < start + 20;) {
    Bytes m(100);
    writeAt(m, 0, now());
    server->send(1, m, channel::kOrdered);
    frame(server, client);
  }
  EXPECT_GT(bulkAt, 0);
  EXPECT_LT(slowest, 0.15);
}

TEST_F(KcpTest, ADeadLineEndsBothSides) {
  auto server = makeServer();
  auto client = makeClient();
  Lines told;
  server->failed = [&](std::uint32_t, ConnectionEnd why, const std::string&) {
    told.push_back(std::string("server: ") + nameOf(why));
  };
  client->failed = [&](ConnectionEnd why, const std::string&) {
    told.push_back(std::string("client: ") + nameOf(why));
  };
  for (int i = 0; i < 60; ++i)
    frame(server, client);
  ASSERT_TRUE(client->isConnected());
  network.loss = 1;
  // 570 frames are 9.5 seconds, and nobody may give up yet. The 60 after them bring it to 10.5, by
  // when both must have.
  for (int i = 0; i < 570; ++i)
    frame(server, client);
  EXPECT_EQ(told, Lines{});
  const std::uint64_t before = network.datagrams;
  for (int i = 0; i < 60; ++i) {
    server->send(1, Bytes(100), channel::kOrdered);
    frame(server, client);
  }
  // The server is first because frame updates it first.
  EXPECT_EQ(told, (Lines{"server: timed out", "client: timed out"}));
  // Lost datagrams are counted as well. The server is given a new message in every frame, so
  // sending all of them, with repeats, would pass this limit.
  EXPECT_LT(network.datagrams, before + 100);  // a dead line is only tried
}

TEST_F(KcpTest, AFrameThatTakesTooLongEndsNothing) {
  auto server = makeServer();
  auto client = makeClient();
  for (int i = 0; i < 60; ++i)
    frame(server, client);
  server->send(1, Bytes(10), channel::kOrdered);
  client->send(Bytes(10), channel::kOrdered);
  frame(server, client);
  // Longer than the silence that ends a session in ADeadLineEndsBothSides, but here both messages
  // are already waiting to be read.
  context.clock.realTime += 30;
  for (int i = 0; i < 60; ++i)
    frame(server, client);
  EXPECT_TRUE(client->isConnected());
  EXPECT_EQ(server->clientAddress(1), "127.0.0.1");
}

// The new run knows nothing of the old one's conversations, and says so.
TEST_F(KcpTest, ClientsSoonNoticeThatTheServerWasRestarted) {
  auto server = makeServer();
  auto client = makeClient();
  for (int i = 0; i < 60; ++i)
    frame(server, client);
  // Loss is total only while the server stops, so the client cannot learn of the end from a
  // farewell.
  network.loss = 1;
  server->stop();  // nobody hears its farewell
  network.loss = 0;
  server->start();
  ConnectionEnd why{};
  client->failed = [&](ConnectionEnd w, const std::string&) { why = w; };
  // Half a second is far less than the 9.5 seconds of silence a client bears, so TimedOut must
  // come from what the new run answers.
  for (int i = 0; i < 30; ++i)
    frame(server, client);
  EXPECT_FALSE(client->isConnected());
  EXPECT_EQ(why, ConnectionEnd::TimedOut);
}

TEST_F(KcpTest, TheOldestStrangerMakesRoomAndHalfOpenAttemptsTakeNoPlace) {
  auto server = makeServer({.strangers = 2, .halfOpen = 3});
  auto stranger = network.client()();
  DatagramBatch out;
  for (std::uint64_t nonce = 1; nonce < 50; ++nonce) {
    out.add(network.endpoint(kKcpPort), KcpControl{.step = KcpStep::Hello, .nonce = nonce}.bytes());
    stranger->send(out);
    // Cleared before receive, which puts the Connect for this round's cookie into out. It leaves
    // together with the next round's Hello.
    out.clear();
    frame(server);
    stranger->receive([&](const Endpoint& from, ByteSpan d) {
      auto answer = KcpControl::in(d);
      ASSERT_TRUE(answer);
      if (answer->step != KcpStep::Cookie)
        return;
      answer->step = KcpStep::Connect;
      out.add(from, answer->bytes());
    });
  }
  std::array clients{makeClient(), makeClient(), makeClient()};
  Lines told;
  for (auto& client : clients)
    client->failed = [&](ConnectionEnd why, const std::string&) { told.push_back(nameOf(why)); };
  for (int i = 0; i < 60; ++i)
    frame(server, clients[0], clients[1], clients[2]);
  // Two places for strangers and three clients: one is told that it was refused, and the 49
  // attempts before them hold no place.
  EXPECT_EQ(std::ranges::count_if(clients, &KcpClient::isConnected), 2);
  EXPECT_EQ(told, Lines{"refused"});
}

// Those beyond wait at the door, and come in as soon as the server knows some of the others.
TEST_F(KcpTest, StrangersOfOneNetworkAreFew) {
  auto server = makeServer();
  std::vector<std::uint32_t> strangers;
  server->connected = [&](std::uint32_t id) { strangers.push_back(id); };
  std::vector<std::shared_ptr<KcpClient>> clients(Strangers::kMost + 10);
  std::ranges::generate(clients, [&] { return makeClient(); });
  const auto isIn = [](const auto& client) { return client->isConnected(); };
  const auto run = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      frame(server);
      for (auto& client : clients) {
        client->update();
        client->flush();
      }
    }
    return std::ranges::count_if(clients, isIn);
  };
  EXPECT_EQ(run(60), Strangers::kMost);
  for (int i = 0; i < 4; ++i)
    server->admit(strangers[static_cast<std::size_t>(i)]);
  server->disconnect(strangers[4], ConnectionEnd::Refused);
  // Four admitted clients no longer count and one has left, so five of the ten waiting come in:
  // kMost - 1 + 5.
  EXPECT_EQ(run(30), Strangers::kMost + 4);
  // Walks a copy, because connected appends to strangers and that would upset the iterators of a
  // running loop.
  for (const std::uint32_t id : std::vector(strangers))
    server->admit(id);
  // All but the one that was disconnected: kMost + 10 - 1.
  EXPECT_EQ(run(60), Strangers::kMost + 9);
}
TEST_F(KcpTest, StrangersSendOnlyShortPackets) {
  for (const int channel : {channel::kOrdered, channel::kBulk}) {
    auto server = makeServer();
    Lines told;
    server->received = [&](std::uint32_t id, ByteSpan m, int) {
      told.push_back(std::to_string(id) + ": " + std::to_string(m.size()));
    };
    server->failed = [&](std::uint32_t id, ConnectionEnd, const std::string& words) {
      told.push_back(std::to_string(id) + " " + words);
    };
    std::array clients{makeClient(), makeClient()};
    for (int i = 0; i < 10; ++i)
      frame(server, clients[0], clients[1]);
    // Client 2 is now no stranger, while client 1 stays one.
    server->admit(2);
    for (auto& client : clients) {
      client->send(Bytes(Strangers::kLongestPacket), channel);
      client->send(Bytes(Strangers::kLongestPacket + 1), channel);
    }
    for (int i = 0; i < 10; ++i)
      frame(server, clients[0], clients[1]);
    // A blank sorts before a colon, so the failure of client 1 comes first, then its allowed
    // packet, then the two of client 2.
    std::ranges::sort(told);
    ASSERT_EQ(told.size(), 4u);
    EXPECT_TRUE(told[0].starts_with("1 a ")) << told[0];
    EXPECT_EQ(told[3], "2: 4097");
    // The callbacks write to told, which is destroyed before server at the end of the round.
    server->stop();
  }
}
// Datagrams with the sender's address forged would make the server flood whoever owns it.
TEST_F(KcpTest, AReplayedRequestIsAnsweredSeldom) {
  auto server = makeServer();
  auto stranger = network.client()();
  DatagramBatch out;
  const auto send = [&](const KcpControl& control, int times) {
    out.clear();
    while (times-- > 0)
      out.add(network.endpoint(kKcpPort), control.bytes());
    stranger->send(out);
    frame(server);
  };
  send({.step = KcpStep::Hello, .nonce = 1}, 1);
  KcpControl request;
  int answers = 0;
  const auto take = [&](const Endpoint&, ByteSpan d) {
    request = *KcpControl::in(d);
    ++answers;
  };
  stranger->receive(take);
  ASSERT_EQ(request.step, KcpStep::Cookie);
  // The cookie's answer goes back with only its step changed, which makes it a valid request to
  // repeat.
  request.step = KcpStep::Connect;
  for (int i = 0; i < 60; ++i)
    send(request, 100);
  answers = 0;
  stranger->receive(take);
  // 6'000 requests within a second. The answers pile up in the stranger's socket and are counted
  // in one go.
  EXPECT_GE(answers, 10);
  EXPECT_LE(answers, 20);
}

TEST_F(KcpTest, SpeaksIpv6) {
  // Port 0 lets the system choose a free one, which the client then asks the server for.
  auto server = std::make_shared<KcpServer>(KcpServer::Options{.host = "::1", .port = 0});
  try {
    server->start();
  } catch (const std::system_error&) {
    return;  // this machine does not
  }
  EXPECT_EQ(server->address(), "kcp://[::1]:" + std::to_string(server->port()));
  std::string address;
  server->connected = [&](std::uint32_t id) { address = server->clientAddress(id); };
  auto client = std::make_shared<KcpClient>();
  client->connect({"kcp", "::1", server->port()});
  const auto start = std::chrono::steady_clock::now();  // real sockets need real time
  for (const double first = now(); !client->isConnected() && now() < first + 4; std::this_thread::yield()) {
    // The engine's clock follows the real one here, so the limit of 4 seconds is real time as
    // well.
    context.clock.realTime = first + std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    client->update();
    server->update();
    client->flush();
    server->flush();
  }
  EXPECT_TRUE(client->isConnected());
  EXPECT_EQ(address, "::1");
}
}  // namespace eng
