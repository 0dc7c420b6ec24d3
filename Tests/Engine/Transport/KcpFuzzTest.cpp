// Peers that have passed the handshake and lie about everything else, in both directions.
#include <sanitizer/allocator_interface.h>
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Tests/Engine/Transport/BadNetwork.h"
#include "Tests/Engine/Transport/TransportFixture.h"

namespace eng {
// The tests here feed the output of lies to one real endpoint, which echoes what it accepts, and
// expectOrder checks what that endpoint hands up.
class KcpFuzzTest : public testing::Test {
 protected:
  static constexpr int kPeers = 60, kDatagrams = 60;

  // One to four segments, most of them plausible. Data tells its number, so that a wrong order is noticed.
  Bytes lies(std::uint32_t conversation) {
    DatagramBatch out;
    KcpPacker packer(out, {});
    for (int n = random.between(1, 5); n > 0; --n) {
      const bool bulk = random.chance(0.2);
      // The bulk stream has the next conversation number and counts its segments apart from the
      // ordered one.
      std::uint32_t& number = numbers[bulk];
      KcpSegment s{.conversation = conversation + bulk,
                   .command = KcpCommand::Data,
                   .fragment = static_cast<std::uint8_t>(random.chance(0.01) ? random.below(256) : 0),
                   .window = static_cast<std::uint16_t>(random.chance(0.1) ? random.below(65536) : 200),
                   .time = near(kcpFrameTime()),
                   .number = number - static_cast<std::uint32_t>(random.below(20)),  // again
                   .expected = near(0)};
      // Of 100 segments about 20 get another command, 48 the next unused number, and 32 keep a
      // number from 19 below the next one up to that one itself, which is not used up by this.
      if (random.chance(0.2)) {
        s.command = KcpCommand(random.chance(0.9) ? random.between(81, 86) : random.below(256));
        s.number = near(number);
      } else if (random.chance(0.6))
        s.number = number++;
      if (random.chance(0.05))
        s.number = number + 256 * static_cast<std::uint32_t>(random.below(4));  // whole windows ahead
      Bytes data(static_cast<std::size_t>(random.between(5, 200)));
      // The number stands at offset 1, where expectOrder reads it back. It is written after the
      // last change to s.number, so header and content agree.
      data[0] = random.chance(0.1);
      writeAt(data, 1, s.number);
      // One in ten is cut to 0 to 4 bytes, too short to hold the number; expectOrder passes over
      // these.
      s.data = ByteSpan(data).first(static_cast<std::size_t>(random.chance(0.1) ? random.below(5) : data.size()));
      packer.add(s);
    }
    const ByteSpan all = out[*out.begin()];
    Bytes datagram(all.begin(), all.end());
    // A flipped bit in the segment's own number would make it differ from the one in the data, and
    // expectOrder would blame the receiver for a wrong order.
    if (random.chance(0.05))
      datagram[static_cast<std::size_t>(random.below(12))] ^= 1 << random.below(8);  // before the number
    // The new length is below the old one, so at least one byte goes, and sometimes the whole
    // datagram.
    if (random.chance(0.05))
      datagram.resize(static_cast<std::size_t>(random.below(static_cast<int>(datagram.size()))));
    return datagram;
  }
  // Unsigned sums wrap, so near(0) gives numbers from just below 2^32 as well: -3 becomes
  // 4294967293.
  std::uint32_t near(std::uint32_t middle) {
    return random.chance(0.05) ? static_cast<std::uint32_t>(random.bits())
                               : middle + static_cast<std::uint32_t>(random.between(-100, 100));
  }
  KcpControl anyControl(std::uint32_t conversation) {
    return {.step = KcpStep(random.below(8)),
            .why = ConnectionEnd(random.below(256)),
            .nonce = random.bits(),
            .number = random.chance(0.5) ? conversation : near(0),
            .proof = random.bits()};
  }
  void expectOrder(std::uint32_t from, ByteSpan m, int channel) {
    if (channel != channel::kOrdered || m.size() < 5 || m.size() > 200)
      return;
    ++heardOrdered;
    const auto n = readAt<std::uint32_t>(m, 1);
    // The first message of another sender only sets last. After that numbers must rise, but may
    // leave gaps, because messages too short to tell theirs are skipped above.
    if (std::exchange(lastFrom, from) == from)
      ASSERT_GT(n, last);
    last = n;
  }
  // In half of the steps no time passes, so the endpoint also gets several updates at the same
  // instant.
  void step() { context.clock.realTime += random.chance(0.5) ? 1.0 / 60 : 0; }
  void send(DatagramSocket& from, std::uint16_t port, ByteSpan datagram) {
    DatagramBatch out;
    out.add(network.endpoint(port), datagram);
    from.send(out);
  }

  Context context;
  Context::Scope scope{context};
  BadNetwork network;
  Random random{5};
  std::array<std::uint32_t, 2> numbers{};  // the next ones of the ordered and the bulk stream
  std::uint32_t lastFrom = 0, last = 0;
  int heardOrdered = 0;                                             // from liars
  // Runs after each test: with 60 peers more than 300 ordered messages must have been accepted, or
  // the test proved little.
  ~KcpFuzzTest() override { EXPECT_GT(heardOrdered, 5 * kPeers); }  // else they lie too badly
};

TEST_F(KcpFuzzTest, AHostileClientHarmsNobody) {
  auto server = std::make_shared<KcpServer>(KcpServer::Options{.limits = {.halfOpen = 8}, .socket = network.server()});
  server->start();
  auto honest = std::make_shared<KcpClient>(network.client());
  honest->connect({"kcp", "127.0.0.1"});
  std::size_t echoes = 0, sent = 0;
  honest->received = [&](ByteSpan, int) { ++echoes; };
  server->connected = [&](std::uint32_t id) { server->admit(id); };
  server->received = [&](std::uint32_t id, ByteSpan m, int channel) {
    // The honest client got in before any other and so has id 1. Its "hello" holds no number to
    // check.
    if (id != 1)
      expectOrder(id, m, channel);
    server->send(id, m, channel);
  };
  const auto frame = [&] {
    step();
    server->update();
    honest->update();
    if (honest->isConnected() && ++sent)
      honest->send(bytesOf("hello"), channel::kOrdered);
    server->flush();
    honest->flush();
  };
  while (!honest->isConnected())
    frame();
  // Measured once the honest session stands, so that the limit at the end covers only what came
  // with the hostile peers and the traffic since.
  const std::size_t before = __sanitizer_get_current_allocated_bytes();
  for (int peer = 0; peer < kPeers && !HasFatalFailure(); ++peer) {
    // A new port for each peer. The socket goes at the end of the round without a farewell, and
    // the server is left with the session.
    auto socket = network.client()();
    numbers = {};
    std::uint32_t conversation = 0;
    send(*socket, kKcpPort, KcpControl{.step = KcpStep::Hello, .nonce = 1}.bytes());
    for (int i = 0; i < kDatagrams; ++i) {
      frame();
      socket->receive([&](const Endpoint&, ByteSpan d) {
        auto answer = KcpControl::in(d);
        if (!answer)
          return;
        if (answer->step == KcpStep::Accept)
          conversation = answer->number;
        // Whatever the answer was, it goes back as a Connect with its other fields untouched, so
        // what the server put into its answer to the Hello returns to it.
        answer->step = KcpStep::Connect;
        send(*socket, kKcpPort, answer->bytes());
      });
      if (conversation)
        send(*socket, kKcpPort,
             random.chance(0.98) ? lies(conversation) : bytesOf(textIn(anyControl(conversation).bytes())));
    }
  }
  for (int i = 0; i < 60; ++i)
    frame();
  EXPECT_TRUE(honest->isConnected());
  // Up to 19 messages may still be on their way; the 60 frames without a liar were there to let
  // the rest come back.
  EXPECT_GT(echoes + 20, sent);
  EXPECT_LT(__sanitizer_get_current_allocated_bytes() - before, 30'000'000u);
}

TEST_F(KcpFuzzTest, AHostileServerHarmsNoClient) {
  for (int peer = 0; peer < kPeers && !HasFatalFailure(); ++peer) {
    auto client = std::make_shared<KcpClient>(network.client());
    client->connect({"kcp", "127.0.0.1"});
    client->received = [&, peer](ByteSpan m, int channel) {
      // Counted from 1, because lastFrom starts at 0: peer 0 would pass for a known sender, and
      // its first message, number 0, would fail against last = 0.
      expectOrder(static_cast<std::uint32_t>(peer + 1), m, channel);
      client->send(m, channel);
    };
    auto server = network.server()();
    numbers = {};
    std::uint16_t port = 0;
    for (int i = 0; i < kDatagrams; ++i) {
      step();
      client->update();
      client->flush();
      server->receive([&](const Endpoint& from, ByteSpan d) {
        port = from.port;
        if (auto asked = KcpControl::in(d); asked && asked->step <= KcpStep::Connect) {
          // Leans on the order of KcpStep: the value after a request has to be its answer.
          asked->step = KcpStep(static_cast<int>(asked->step) + 1);
          // The conversation that lies(2) then speaks in, with 3 for its bulk stream.
          asked->number = 2;
          send(*server, port, asked->bytes());
        }
      });
      if (port)
        send(*server, port, random.chance(0.98) ? lies(2) : bytesOf(textIn(anyControl(2).bytes())));
    }
  }
}
}  // namespace eng
