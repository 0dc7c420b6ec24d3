/*
 * Plays the offline client against an engine whose time the tests move by hand, then tries the
 * message broker alone. The fixture makes its engine current, builds the client inside that scope
 * and fills it with a few tanks. Calls give tasks, and the helpers read a task's state directly
 * instead of waiting, so a test has to step the engine far enough before it looks at a slow
 * result. Listen runs beside the test and gathers the events of a stream into one string.
 */
#include <gtest/gtest.h>
#include "Api/Offline/GameClientClientDummy.h"
#include "Engine/Scene/Engine.h"

namespace Quarnel::Api {
namespace {
class GameClientClientDummyTest : public testing::Test {
 protected:
  // The tests count on this stock: a single slowdown booster, and three tanks of which "2" is the
  // one whose search ends in a match.
  GameClientClientDummyTest() {
    engine.log.target = {};
    client.User = UserDto{.UniqueId = "u1", .BoosterSlowdown = 1};
    for (const char* id : {"0", "1", "2"})
      client.Tanks.put(id, TankDto{.UniqueId = id});
  }
  template <class T>
  static auto Get(const eng::Task<T>& task) {
    // The task must have finished, since nothing here steps the engine. A stored failure is thrown
    // again, so the test reports its cause.
    if (task.state()->failure)
      std::rethrow_exception(task.state()->failure);
    return task.state()->value.value();
  }
  // Gives "" for success, but also for a task that is still running.
  static std::string Failure(const auto& task) {
    task.state()->seen = true;
    return task.state()->failure ? eng::textOf(task.state()->failure) : "";
  }
  // Folds both outcomes into one string: the request's id, such as "1", or the text of the
  // refusal, such as "already search".
  std::string Search(const char* tank) {
    const auto task = game.MatchmakingSearchAsync(SearchMatchRequestDto{.TankId = tank});
    return task.state()->failure ? Failure(task) : Get(task)->RequestId.value_or("none");
  }
  void Step(double seconds) { engine.step(seconds); }
  // The states that the events of a stream tell, each with a + when it carries data.
  eng::Task<> Listen(std::string& seen) {
    const auto stream = game.ProfileEvents();
    // A matchmaking event is told by the state that holds while it is handled, so the order in
    // which state and event change shows in the string.
    while (const auto event = co_await stream->Next())
      seen += (event->Event == UserEventType::Matchmaking ? ToString(*Get(game.MatchmakingInfoAsync())->State)
                                                          : ToString(event->Event)) +
              (event->Data ? "+ " : " ");
  }

  // The order matters: the scope needs the engine, the client is built while the scope is in
  // force, and game refers into the client.
  eng::Engine engine;
  eng::Context::Scope scope{engine};
  GameClientClientDummy client;
  IGameApiAsync& game = client.Game();
};

TEST_F(GameClientClientDummyTest, TheSearchWithTheThirdTankFindsAMatchByItself) {
  std::string seen;
  const eng::Task<> listening = Listen(seen);
  EXPECT_EQ(Search("0"), "1");
  EXPECT_EQ(Search("2"), "already search");
  // A search with tank "0" finds nothing, even after a minute.
  Step(60);
  EXPECT_EQ(seen, "Connected Search ");
  game.MatchmakingCancelAsync().forget();
  EXPECT_EQ(Search("7"), "tank not found");
  // Refused searches use up no number: after 1 came two refusals, and this is 2.
  EXPECT_EQ(Search("2"), "2");
  seen = "";
  Step(5.1);
  game.MatchmakingCancelAsync().forget();  // too late
  Step(5);
  const auto state = Get(game.MatchmakingInfoAsync());
  // 5.1 and 5 seconds make 10.1, of which the whole seconds are told.
  EXPECT_EQ(state->Search->DurationSeconds, 10);
  EXPECT_EQ(state->Game->Connections, List<Text>({"wss://127.0.0.1:7778", "kcp://127.0.0.1:7777"}));
  Step(5);
  EXPECT_EQ(Get(game.MatchmakingInfoAsync())->Result->Exp, 100);
  EXPECT_EQ(seen, "PrepareGame Game+ Completed ");
  listening.cancel();
}
TEST_F(GameClientClientDummyTest, ANewSearchOrAConsumedResultEndsTheMatchThatWasFound) {
  Search("2");
  Step(7);
  // While a match is found, a new search is accepted and replaces it. The steps of the old match
  // must not reach the new search, hence the 20 seconds that follow.
  EXPECT_EQ(Search("0"), "2");
  Step(20);
  EXPECT_EQ(Get(game.MatchmakingInfoAsync())->State, MatchSearchState::Search);
  game.MatchmakingCancelAsync().forget();
  Search("2");
  Step(7);
  game.GameMarkResultConsumedAsync("").forget();
  Step(20);
  EXPECT_EQ(Get(game.MatchmakingInfoAsync())->State, MatchSearchState::None);
}
TEST_F(GameClientClientDummyTest, BoostersAreBoughtOneByOneAndUsed) {
  std::string seen;
  const eng::Task<> listening = Listen(seen);
  // Kept over the purchase to show that a reply is a snapshot: it still says 1 when the profile
  // says 2.
  const auto before = Get(game.ProfileGetAsync());
  Get(game.UserBuyBoosterAsync(BoosterBuyRequest{.Type = BoosterType::Slowdown, .Count = 5}));
  Get(game.UserBuyBoosterAsync(BoosterBuyRequest{.Type = BoosterType::None}));
  EXPECT_EQ(Get(game.ProfileGetAsync())->BoosterSlowdown, 2);
  EXPECT_EQ(before->BoosterSlowdown, 1);

  // Using a booster takes about a second, so the task has to run at first and be finished after
  // 1.1.
  const auto use = [&](Optional<BoosterType> type, const char* tank) {
    const auto task = game.UserUseBoosterAsync(BoosterUseRequest{.Type = type, .TankId = tank});
    EXPECT_TRUE(task.running());
    Step(1.1);
    return Failure(task);
  };
  EXPECT_EQ(use(BoosterType::Microstun, "0"), "no have boosters");
  EXPECT_EQ(use({}, "0"), "no have boosters");
  EXPECT_EQ(use(BoosterType::Slowdown, "x"), "tank not exists");
  // Neither the purchases nor the three refusals have sent an event.
  EXPECT_EQ(seen, "Connected ");
  EXPECT_EQ(use(BoosterType::Slowdown, "0"), "");
  EXPECT_EQ(seen, "Connected User+ Tank+ ");
  EXPECT_EQ(Get(game.GetMeTankByUniqueIdAsync("0"))->Booster, BoosterType::Slowdown);
  EXPECT_EQ(Failure(game.GetMeTankByUniqueIdAsync("x")), "tank not found");
  listening.cancel();
}
TEST_F(GameClientClientDummyTest, ListsComeInPages) {
  const auto tanks = Get(game.GetMeTanksAsync(1, 2));
  // Pages count from 0: page 1 of size 2 skips "0" and "1". The total of 3 and the single tank
  // here make 4.
  EXPECT_EQ((*tanks->Content)[0]->UniqueId, "2");
  EXPECT_EQ(tanks->TotalSize + tanks->Size, 4);

  const auto history = [&](Text type, int page) {
    const auto reply = Get(game.UserPostWalletHistoryAsync(type, page, {}));
    return reply->Content->empty() ? "none"
                                   : fmt::format("{}-{}", *reply->Content->front()->Id, *reply->Content->back()->Id);
  };
  // Without a size a page has 20 rows, so page 49 starts at 49 * 20 = 980 and page 50 lies behind
  // the last row, 999.
  EXPECT_EQ(history({}, 49), "980-999");
  EXPECT_EQ(history({}, 50), "none");
  // Every second row is a deposit: twenty of them run from 0 to 38.
  EXPECT_EQ(history("deposit", 0), "0-38");
  EXPECT_EQ(history("convert", 0), "none");
  const auto row = *Get(game.UserPostWalletHistoryAsync({}, 7, 1))->Content->front();
  EXPECT_EQ(row.Amount.text() + *row.Network + *row.Currency + *row.Status, "7.002ethereumUSDTapproved");
  EXPECT_EQ(row.CreatedAt.parts().hour * 60 + row.CreatedAt.parts().minute, 7);
}
TEST_F(GameClientClientDummyTest, WhatIsMissingFailsAtTheCall) {
  EXPECT_THROW(game.UserGetStoreListAsync().forget(), NotImplementedError);
  EXPECT_EQ(Failure(client.Common().CommonGenerateTankAsync()), "CommonGenerateTank is not implemented");
  EXPECT_EQ((*Get(game.TankLeaderboardGetAsync())->Rows)[0]->TankUniqueId, "0");
  // The leaderboard is made from the tanks, and without them it fails instead of coming back
  // empty.
  client.Tanks.clear();
  EXPECT_NE(Failure(game.TankLeaderboardGetAsync()), "");
}

TEST(AsyncMessageBroker, EachSubscriptionGetsWhatIsPublishedInItsTime) {
  AsyncMessageBroker<int> broker;
  // A take that is still running means that the queue is empty, which ends the reading without
  // waiting.
  const auto read = [](eng::Queue<int>& queue) {
    std::string values;
    for (auto next = queue.take(); !next.running(); next = queue.take())
      values += std::to_string(**next.state()->value);
    return values;
  };
  broker.Publish(0);
  const auto all = broker.Subscribe();
  auto left = broker.Subscribe();
  broker.Publish(1);
  // A dropped subscription must not disturb the next Publish.
  left.reset();
  const auto second = broker.Subscribe();
  broker.Publish(2);
  EXPECT_EQ(read(*all), "12");
  EXPECT_EQ(read(*second), "2");
  broker.Dispose();
  broker.Publish(3);
  EXPECT_EQ(read(*all), "");
  // Disposing stops the delivery but doesn't end the queues, so a reader sees no end.
  EXPECT_FALSE(all->ended());
}
}  // namespace
}  // namespace Quarnel::Api
