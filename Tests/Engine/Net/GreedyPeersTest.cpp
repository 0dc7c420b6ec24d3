// Clients that ask for more than they may get, over a transport that sends at the end of each frame.
#include <gtest/gtest.h>
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetServer.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Transport/Kcp/KcpClient.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Tests/Engine/Scene/TemplateFolder.h"
#include "Tests/Engine/Transport/BadNetwork.h"

namespace eng {
struct GreedyPeersTest : testing::Test, TemplateFolder {
  // An engine that stands for a program of its own. All of them live in this one process, so each
  // call goes through in, which makes that engine the current one for the<...>().
  struct Process {
    explicit Process(const TemplateFolder& templates) : engine(templates.library()) {
      engine.log.target = [](auto...) {};
    }
    template <class F>
    auto in(F call) {
      const Context::Scope scope(engine);
      return call();
    }
    void ask(const auto& message, int times, int channel) {
      in([&] {
        while (times--)
          the<NetClient>().send(message, channel);
      });
    }
    bool isConnected() {
      return in([] { return the<NetClient>().isConnected(); });
    }
    Engine engine;
  };
  GreedyPeersTest() {
    server.in([&] {
      the<NetServer>().start(std::make_shared<KcpServer>(KcpServer::Options{.socket = network.server()}));
      // One small request is answered with 20,000 messages, far more than the connection can carry
      // away in a frame.
      the<NetServer>().handle<NetSpawn>([](const NetConnectionRef& from, const NetSpawn& asked) {
        for (int i = 0; i < 20'000; ++i)
          from->send(asked);
      });
    });
    for (Process* client : {&honest, &curious, &insatiable})
      client->in(
          [&] { the<NetClient>().connect(std::make_shared<KcpClient>(network.client()), {"kcp", "127.0.0.1"}); });
  }
  void frame() {
    for (Process* each : {&server, &honest, &curious, &insatiable})
      each->engine.step(1 / 60.0);
  }
  BadNetwork network;
  // Made after the template folder, a base class, from which each of them takes its library.
  Process server{*this}, honest{*this}, curious{*this}, insatiable{*this};
};

TEST_F(GreedyPeersTest, CostNobodyElseAnything) {
  // Gives the three clients time to connect before anything is measured.
  for (int i = 0; i < 20; ++i)
    frame();
  double lastAnswer = honest.engine.clock.time, longestGap = 0;
  honest.in([&] {
    the<NetClient>().handle<NetPong>([&](const NetPong&) {
      const double now = honest.engine.clock.time;
      // The exchange stores the new time and returns the old one: answers at 1.00 and 1.05 make a
      // gap of 0.05.
      longestGap = std::max(longestGap, now - std::exchange(lastAnswer, now));
    });
  });
  // Two seconds of frames; the flood of spawns starts after the first.
  for (int i = 0; i < 120; ++i) {
    honest.ask(NetPing(), 1, 1);
    curious.ask(NetPing(), 100, 1);  // an answer is longer than its question
    if (i == 60)
      insatiable.ask(NetSpawn(), 1, 0);
    frame();
  }
  EXPECT_LT(longestGap, 0.1);
  // The handler measures a gap only when the next answer comes, so answers that stopped for good
  // would go unnoticed without this check.
  EXPECT_GT(lastAnswer, honest.engine.clock.time - 0.1);
  EXPECT_TRUE(honest.isConnected() && curious.isConnected());
  // The server drops the one who asked for too much, while the curious client with its many pings
  // may stay.
  EXPECT_FALSE(insatiable.isConnected());
}
}  // namespace eng
