/*
 * Runs a server and a client joined in memory and compares what each was told, line by line. A
 * message is told as its channel, a colon and its text, so order, losses and repeats can be read
 * from the lines. Neither side notices anything until its own update is called, and the tests
 * choose who is updated, when, and on which clock.
 */
#include "Engine/Transport/MemoryTransport.h"
#include "Tests/Engine/Transport/TransportFixture.h"

namespace eng {
// Two engines whose clocks know nothing of each other.
TEST(MemoryTransportTest, ABadLineDelaysAndLosesButKeepsTheOrder) {
  Context here, there;
  there.clock.realTime = 1000;
  MemoryTransport memory(7);
  memory.line() = {.delay = 0.1, .jitter = 0.05, .loss = 0.25, .reordered = 0.1, .duplicates = 0.1};
  TestServer server(memory.server());
  TestClient client(memory.client());
  const auto step = [&] {
    // Each side is updated inside its own context. The clocks advance alike but stay 1'000 seconds
    // apart, so a time taken from one must not be compared with the other.
    for (auto [context, update] : {std::pair(&here, std::function([&] { server.transport->update(); })),
                                   std::pair(&there, std::function([&] { client.transport->update(); }))}) {
      Context::Scope scope(*context);
      context->clock.realTime += 1.0 / 60;
      update();
    }
  };
  {
    Context::Scope scope(there);
    server.transport->start();
    client.transport->connect({"memory", "server"});
  }
  for (int i = 0; i < 30; ++i)
    step();
  ASSERT_EQ(client.told, Lines{"connected"});
  client.told.clear();
  Lines sent;
  for (int i = 0; i < 500; ++i) {
    server.say(1, sent.emplace_back(std::to_string(i)));
    server.say(1, sent.back(), channel::kLoose);
    step();
    // Five steps after the first message only 5/60 = 0.083 seconds have passed, less than the
    // delay of 0.1.
    if (i == 4)
      EXPECT_TRUE(client.told.empty());
  }
  for (int i = 0; i < 60; ++i)
    step();
  Lines ordered, loose;
  for (const std::string& line : client.told)
    (line[0] == '0' ? ordered : loose).push_back(line.substr(2));
  EXPECT_EQ(ordered, sent);
  EXPECT_FALSE(std::ranges::is_sorted(loose, {}, [](const std::string& s) { return std::stoi(s); }));
  const std::set<std::string> different(loose.begin(), loose.end());
  // With a quarter lost, about 375 of 500 should arrive; the limits leave room for chance.
  EXPECT_GT(different.size(), 330u);
  EXPECT_LT(different.size(), 420u);
  // Duplicates make the list longer than the set. A tenth of 375 is about 37, so 20 is a cautious
  // limit.
  EXPECT_GT(loose.size(), different.size() + 20);
}

TEST(MemoryTransportTest, EitherEngineMayGoFirst) {
  // Held by pointers so that each can be destroyed at a chosen moment: memory right after the
  // connect, the client before the server, and the context before the server's transport.
  auto context = std::make_unique<Context>();
  auto scope = std::make_unique<Context::Scope>(*context);
  auto memory = std::make_unique<MemoryTransport>();
  TestServer server(memory->server());
  auto client = std::make_unique<TestClient>(memory->client());
  server.transport->start();
  client->transport->connect({"memory", "server"});
  memory.reset();
  for (int i = 0; i < 3; ++i) {
    server.transport->update();
    client->transport->update();
  }
  ASSERT_EQ(client->told, Lines{"connected"});
  client->say("x");
  // The client goes without another update, yet the server must still hear "x", and hear it before
  // the disconnect.
  client.reset();
  server.transport->update();
  EXPECT_EQ(server.told, (Lines{"1 connected", "1 0:x", "1 disconnected"}));
  scope.reset();
  context.reset();
  server.transport.reset();
}

TEST(MemoryTransportTest, TellsWhyAnAttemptFails) {
  Context context;
  Context::Scope scope(context);
  MemoryTransport memory;
  TestServer server(memory.server());
  TestClient client(memory.client());
  // Updates the client alone, so that the server stands still unless a test steps it, and empties
  // told for the next check.
  const auto after = [&](double seconds) {
    context.clock.realTime += seconds;
    client.transport->update();
    return std::exchange(client.told, {});
  };
  client.transport->connect({"memory", "server"});
  EXPECT_EQ(after(0.1), (Lines{"failed: refused", "disconnected"}));
  server.transport->start();
  client.transport->connect({"memory", "server"});
  EXPECT_EQ(after(4), Lines{});  // nobody steps the server
  // 6 seconds in all, so the attempt must last longer than 4 and end by then.
  EXPECT_EQ(after(2), (Lines{"failed: timed out", "disconnected"}));
  client.transport->connect({"memory", "server"});
  server.transport->update();
  EXPECT_EQ(after(0.1), Lines{"connected"});
  memory.cut();
  EXPECT_EQ(after(0.1), (Lines{"failed: timed out", "disconnected"}));
  // Drops what the server heard earlier, so that only its own view of the cut is compared.
  server.told.clear();
  server.transport->update();
  EXPECT_EQ(server.told, (Lines{"2 failed: timed out", "2 disconnected"}));
}
}  // namespace eng
