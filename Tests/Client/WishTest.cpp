// A player who changes their mind about battles, at random, on a line that delays and loses.
#include <gtest/gtest.h>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Engine.h"
#include "Tests/Client/WorldClient.h"

namespace Quarnel::Client {
namespace {
// Plays random changes of mind against WorldClient and then compares the stake held by the backend
// with the one the player wants last. A stake of 0 stands for no battle, on both sides.
class WishTest : public testing::TestWithParam<int> {
 protected:
  WishTest() { engine.log.target = {}; }
  void Run(double seconds) {
    for (double t = 0; t < seconds; t += 0.1)
      engine.step(0.1);
  }
  template <class T>
  T OneOf(std::initializer_list<T> items) {
    return items.begin()[engine.random.below(static_cast<int>(items.size()))];
  }
  // Takes the step that is open to the player: cancel a search that the client shows, drop one
  // whose request is still running, or else start a new one. The pause of up to 4 seconds can be
  // shorter than a request's journey, so changes overtake their own requests.
  void ChangeMind() {
    const auto state = matchmaking.State();
    if (state && !matchmaking.IsDone() && MatchmakingSystem::IsSearching(*state)) {  // its window is open
      matchmaking.CancelSearch();
      stake = 0;
    } else if (stake && search.running()) {
      matchmaking.DropSearch();
      stake = 0;
    } else {
      stake = OneOf({5, 25, 100});
      ++searches;
      search = matchmaking.SearchAsync("tank-2", "death_match", stake);
    }
    story += fmt::format("{}, ", stake);
    Run(engine.random.fraction() * 4);
  }

  // The seed makes a failing round repeatable. Engine and scope have to come before the backend,
  // whose constructor reads the current context.
  eng::Engine engine{{}, static_cast<std::uint64_t>(GetParam())};
  eng::Context::Scope scope{engine};
  WorldClient& backend = *new WorldClient;  // belongs to the engine
  Game& game = Game::Build(std::unique_ptr<IGameClient>(&backend));
  MatchmakingSystem& matchmaking = *Game::Get<MatchmakingSystem>();
  Task<> search;
  int stake = 0;  // of the battle that the player wants
  int searches = 0;
  std::string story;
};

TEST_P(WishTest, TheBackendEndsWithWhatThePlayerWantsOrThePlayerIsTold) {
  Game::Get<AuthorizationSystem>()->SignInOverEmailAsync(backend.emails[0], backend.password).forget();
  Run(3);
  const auto& world = backend.TheWorld();
  for (int round = 0; round < 40; ++round) {
    backend.losses = OneOf({0., 0.1, 0.3});
    backend.tellsLosses = engine.random.chance(0.5);
    backend.slowest = OneOf({0.3, 2., 5.});
    backend.late = engine.random.chance(0.2) ? "MatchmakingSearch" : "";
    story.clear();
    searches = 0;
    for (int changes = engine.random.between(1, 6); changes > 0; --changes)
      ChangeMind();
    // The line becomes good again, and 65 seconds leave room for repeated requests and for
    // searches that happen up to 20 seconds late.
    backend.losses = 0;
    backend.slowest = 0.3;
    Run(65);
    const bool isTold = stake && search.state()->failure;       // that it may still come
    const bool isClear = searches < 2 || backend.late.empty();  // two that are heard late can't be told apart
    if (isClear && !isTold)
      ASSERT_EQ(world.account.Stake, stake) << "round " << round << ", with stakes of " << story << backend.late;
    // Cleared only after the check, which still reads it. Cancelling and waiting then gives the
    // next round a clean start.
    backend.late.clear();
    matchmaking.CancelSearch();
    stake = 0;
    Run(10);
  }
}
// The end of the range is excluded: the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Seeds, WishTest, testing::Range(1, 4));
}  // namespace
}  // namespace Quarnel::Client
