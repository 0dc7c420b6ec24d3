/*
 * Checks when TaskManager runs the tasks of a room. The fixture plays the room: it owns the clock
 * and the start event that the manager follows, and it is the spawner that the actions call. Each
 * spawn is noted with the second and the bonus, so a test adds tasks, moves the clock and compares
 * one string. Tasks become due by second, by period, in a drawn second or at the start of the
 * game.
 */
#include <gtest/gtest.h>
#include "Engine/Base/Context.h"
#include "GameServer.Tasks/TaskManager.h"

using namespace Quarnel::GameServer;

namespace {
// A room that is nothing but its clock; it notes when its tasks spawn which bonus: "12:0 14:3".
struct RoomTasksTest : testing::Test, IBonusSpawner {
  eng::Context context;
  eng::Context::Scope scope{context};
  std::vector<std::string> log;
  eng::Property<int> clock;
  eng::Event<bool> onGameStarted;
  std::string seen;
  std::function<void()> whenSpawned = [] {};
  // Has to come after the clock and the event, which it is given here; it is also destroyed before
  // them. The false says that the game has not started yet.
  TaskManager tasks{{clock, false, onGameStarted, *this}};
  RoomTasksTest() {
    context.log.target = [this](eng::LogLevel, const std::string& text) { log.push_back(text); };
  }

  void note(const std::string& what) { seen += (seen.empty() ? "" : " ") + std::to_string(clock()) + ":" + what; }
  // The "kind" tells a spawn by activation type from one by bonus type, which is noted as a bare
  // number.
  void SpawnBonusByActivationType(BonusActivationType type) override { note("kind" + std::to_string(int(type))); }
  void SpawnBonusByType(MapBonusType type) override {
    // Exp plays the spawn that fails.
    if (type == MapBonusType::Exp)
      throw std::runtime_error("no place left");
    note(std::to_string(int(type)));
    whenSpawned();
  }
  void runTo(int second) {
    // Goes second by second, so that no second is skipped; tests that want a jump assign the clock
    // themselves.
    while (clock() < second)
      clock = clock() + 1;
  }
  static ManagedTask when(TaskTrigger trigger, MapBonusType bonus = MapBonusType::Jump) {
    return {std::move(trigger), SpawnBonusAction{bonus}};
  }
};

TEST_F(RoomTasksTest, RunInTheOrderOfTheirSecondsAlsoWhenTheClockJumps) {
  tasks.AddTask(when(TaskTriggerAtTime{5}, MapBonusType::Bomb));
  tasks.AddTask(when(TaskTriggerAtTime{3}, MapBonusType::Fly));
  tasks.AddTask(when(TaskTriggerAtTime{5}, MapBonusType::Shield));
  tasks.AddTask(when(TaskTriggerAtTime{0}));
  EXPECT_EQ(seen, "") << "second 0 has been told already";
  clock = 2;
  clock = 6;
  // The jump from 2 to 6 passes 3 and 5: the earlier second goes first, and for the same second
  // the task added first.
  EXPECT_EQ(seen, "2:0 6:3 6:1 6:4");
}
TEST_F(RoomTasksTest, StartStopAndGo) {
  const int id = tasks.AddTask(when(TaskTriggerAtTime{5}));
  ManagedTask disabled = when(TaskTriggerAtTime{5}, MapBonusType::Bomb);
  disabled.Enabled = false;
  const int idle = tasks.AddTask(disabled);
  tasks.StartTask(id);
  // One stop is enough, although the task was started both by AddTask and by StartTask.
  tasks.StopTask(id);
  runTo(6);
  EXPECT_EQ(seen, "");
  tasks.StartTask(id);
  // Starting twice still makes one run. Second 5 has passed, so it comes with the next change of
  // the clock.
  tasks.StartTask(id);
  tasks.StartTask(idle);
  runTo(7);
  EXPECT_EQ(seen, "7:0 7:1");
  tasks.StartTask(id);
  tasks.RemoveTask(id);
  runTo(8);
  // A removed task's id is no longer known.
  EXPECT_FALSE(tasks.ExecuteTask(id));
  EXPECT_EQ(seen, "7:0 7:1");
}
TEST_F(RoomTasksTest, APeriodIsCountedFromTheLastRun) {
  const int id = tasks.AddTask(when(TaskTriggerPeriodic{5, 10}));
  runTo(14);
  clock = 16;
  runTo(30);
  tasks.StopTask(id);
  runTo(50);
  tasks.StartTask(id);
  runTo(56);
  tasks.StopAllTasks();
  runTo(99);
  // The run due at 15 comes at 16 because of the jump, and the next is 16 + 10 = 26, not 25. A new
  // start counts the initial delay afresh: 50 + 5 = 55.
  EXPECT_EQ(seen, "5:0 16:0 26:0 55:0");
}
TEST_F(RoomTasksTest, APeriodIsAtLeastASecond) {
  for (int rate : {0, -1000}) {
    tasks.AddTask(when(TaskTriggerPeriodic{std::numeric_limits<int>::min(), rate}));
    clock = clock() + 1;
  }
  clock = clock() + 1;
  EXPECT_EQ(seen, "1:0 2:0 2:0 3:0 3:0");
  // Adding it is the test: the current second plus this delay doesn't fit into an int.
  tasks.AddTask(when(TaskTriggerPeriodic{std::numeric_limits<int>::max(), 1}));
}
TEST_F(RoomTasksTest, APeriodCanEndInItsOwnRun) {
  const int id = tasks.AddTask(when(TaskTriggerPeriodic{1, 1}));
  // Stops the task from within its own action; it must not be scheduled again when the action
  // returns.
  whenSpawned = [&] { tasks.StopTask(id); };
  runTo(5);
  EXPECT_EQ(seen, "1:0");
}
TEST_F(RoomTasksTest, RangesDrawTheirSecondsOnce) {
  // Fractions are cut off, so the second range can only give 15. The third is still to come when
  // the task is stopped at 20.
  const int id = tasks.AddTask(when(TaskTriggerTimeRanges{{{2, 4.9f}, {15.9f, 15.9f}, {30, 40}}}));
  // Its limits lie far outside an int; it must neither fail nor add a run to these fifty seconds.
  tasks.AddTask(when(TaskTriggerTimeRange{-3e38f, 3e38f}, MapBonusType::Bomb));
  runTo(20);
  tasks.StopTask(id);
  runTo(50);
  EXPECT_TRUE(seen.ends_with(" 15:0")) << seen;
  EXPECT_EQ(std::ranges::count(seen, ':'), 2) << seen;
}
TEST_F(RoomTasksTest, TheStartOfTheGameIsNeverMissed) {
  tasks.AddTask(when(TaskTriggerRoomStart{}));
  const int stopped = tasks.AddTask(when(TaskTriggerRoomStart{}, MapBonusType::Bomb));
  tasks.StopTask(stopped);
  EXPECT_EQ(seen, "");
  onGameStarted(true);
  EXPECT_EQ(seen, "0:0");
  tasks.StartTask(stopped);
  // The game has begun, so a late start runs at once without waiting for the clock.
  EXPECT_EQ(seen, "0:0 0:1");
}
TEST_F(RoomTasksTest, ATaskAddsOthersThatMayBeDueAtOnce) {
  // It names a bonus and an activation type; the type of activation wins, hence "kind2".
  const ManagedTask both{TaskTriggerAtTime{2}, SpawnBonusAction{MapBonusType::Bomb, BonusActivationType::Passive}};
  tasks.AddTask({TaskTriggerPeriodic{3, 1}, RegisterTasksAction{{both, when(TaskTriggerAtTime{4})}}});
  runTo(4);
  // At 3 the task for second 2 is overdue and runs at once. At 4 the waiting Jump goes first, then
  // the periodic task adds a second pair, both due immediately.
  EXPECT_EQ(seen, "3:kind2 4:0 4:kind2 4:0");
}
TEST_F(RoomTasksTest, ATaskThatCantBeDoneDisturbsNoOther) {
  tasks.AddTask({TaskTriggerAtTime{1}});
  tasks.AddTask({{}, SpawnBonusAction{}});
  tasks.AddTask(when(TaskTriggerAtTime{1}, MapBonusType::Exp));
  tasks.AddTask(when(TaskTriggerAtTime{1}));
  runTo(1);
  EXPECT_EQ(seen, "1:0");
  ASSERT_EQ(log.size(), 2u);
  // Ids count from 0, so the third task is number 2. Its exception ends in the log, and the fourth
  // task still runs in the same second.
  EXPECT_EQ(log.back(), "The room's task 2 (without a name) failed: no place left");
}
TEST_F(RoomTasksTest, ALaterTaskTakesThePlaceOfOneWithItsName) {
  const auto named = [](std::optional<std::string> name, MapBonusType bonus) {
    ManagedTask task = when(TaskTriggerAtTime{1}, bonus);
    task.Name = std::move(name);
    return task;
  };
  ManagedTask off = named("c", MapBonusType::Fly);
  off.Enabled = false;
  tasks.AddTasks({named("a", MapBonusType::Jump), named("b", MapBonusType::Bomb), named("c", MapBonusType::Fly),
                  named({}, MapBonusType::Shield), named("a", MapBonusType::Darkness), off});
  runTo(1);
  // The second "a" and the disabled "c" have replaced the first ones. The order is not that of the
  // list: the task without a name comes first, then "a" and "b".
  EXPECT_EQ(seen, "1:4 1:9 1:1");
}
}  // namespace
