/*
 * Checks how the tasks of a room are read from JSON and written back. The converter reports errors
 * to a handler instead of throwing them, and the fixture gathers them in a list, so a test can
 * compare both the tasks that were kept and the exact complaints. The last test goes one level up,
 * to DefaultRoomTasks, which reads its text on demand and logs a failure.
 */
#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>
#include "Engine/Base/Context.h"
#include "GameServer.Tasks/DefaultRoomTasks.h"
#include "GameServer.Tasks/ManagedTaskJsonConverter.h"

using namespace Quarnel::GameServer;

namespace {
struct ManagedTaskJsonTest : testing::Test {
  ManagedTaskJsonConverter converter;
  std::vector<std::string> errors;
  ManagedTaskJsonTest() {
    converter.exceptionHandler = [this](const std::string& error) { errors.push_back(error); };
  }
  std::vector<ManagedTask> read(std::string_view text) {
    // The view looks into this value, so the value needs a name and must outlive the call.
    const auto json = eng::JsonValue::parse(text);
    return converter.ReadTasks(eng::JsonView(json));
  }
};

TEST_F(ManagedTaskJsonTest, WhatWasWrittenIsRead) {
  // Compared as text, so the order of keys and the form of numbers count too. What a task lacks is
  // left out, down to the empty {} at the end.
  const std::string text =
      R"([{"name":"a","trigger_name":"periodic","trigger_args":{"initial_delay":30,"fixed_rate":20},)"
      R"("action_name":"spawn_bonus","action_args":{"activation_type":"auto"}},)"
      R"({"trigger_name":"at_time","trigger_args":{"time":7},"action_name":"spawn_bonus","action_args":{"type":"extra_chance"}},)"
      R"({"trigger_name":"time_range","trigger_args":{"min":1.5,"max":2}},)"
      R"({"trigger_name":"time_ranges","trigger_args":{"ranges":[{"min":0,"max":5}]}},)"
      R"({"trigger_name":"room_start","trigger_args":{},"action_name":"register_tasks",)"
      R"("action_args":{"tasks":[{"name":"b","action_name":"spawn_bonus","action_args":{}}]}},{}])";
  const auto tasks = read(text);
  EXPECT_EQ(converter.WriteTasks(tasks).text(), text);
  EXPECT_TRUE(errors.empty());
  // Enabled is not in the text; a task that says nothing of it is on.
  EXPECT_TRUE(tasks[0].Enabled);
}
TEST_F(ManagedTaskJsonTest, AnErrorCostsOnlyThePartInWhichItStands) {
  // The flags say whether a trigger and an action are left in the first task. An argument object
  // is built when its key is met, so the name has to stand before it: with trigger_args first the
  // name is still empty, and periodic can't do without arguments. An unknown name is reported only
  // if arguments follow it, which is why "dance" goes unmentioned. A wrong value such as "gold"
  // costs just that value, and the action stays.
  const struct {
    const char* task;
    bool trigger, action;
    std::vector<std::string> errors;
  } cases[] = {
      {R"({"trigger_name":"room_start","action_name":"spawn_bonus"})", true, true, {}},
      {R"({"trigger_name":"room_start","trigger_args":null,"other":[1]})", true, false, {}},
      {R"({"trigger_args":{"fixed_rate":1},"trigger_name":"periodic","action_name":"spawn_bonus"})",
       false,
       true,
       {"Undefined type name=", "Not found default constructor for type Quarnel::GameServer::TaskTriggerPeriodic"}},
      {R"({"trigger_name":"never","trigger_args":{},"action_name":"dance"})",
       false,
       false,
       {"Undefined type name=never"}},
      {R"({"trigger_name":"time_ranges","trigger_args":{}})",
       false,
       false,
       {"[0].trigger_args: \"ranges\" is missing",
        "Not found default constructor for type Quarnel::GameServer::TaskTriggerTimeRanges"}},
      {R"({"trigger_name":"room_start","action_name":"spawn_bonus","action_args":{"type":"gold"}})",
       true,
       true,
       {"[0].action_args.type: there is no such value"}},
      {R"({"trigger_name":5,"action_name":"register_tasks","action_args":{}})",
       false,
       true,
       {"A name in a task is a number"}},
  };
  for (const auto& c : cases) {
    errors.clear();
    // The null and the 7 are dropped without a complaint, and the task after them must still
    // arrive: hence two tasks.
    const auto tasks = read(std::string("[") + c.task + ",null,7,{\"name\":\"next\"}]");
    ASSERT_EQ(tasks.size(), 2u) << c.task;
    // Index 0 of the variant stands for having none.
    EXPECT_EQ(tasks[0].Trigger.index() != 0, c.trigger) << c.task;
    EXPECT_EQ(tasks[0].Action.index() != 0, c.action) << c.task;
    EXPECT_EQ(errors, c.errors) << c.task;
  }
}
TEST_F(ManagedTaskJsonTest, EnumerationsAreReadAsNumbersToo) {
  // 0 and 9 are the numeric values of the two enumerators expected below.
  const auto tasks = read(R"([{"action_name":"spawn_bonus","action_args":{"activation_type":0,"type":9}}])");
  const auto& action = std::get<SpawnBonusAction>(tasks.at(0).Action);
  EXPECT_EQ(action.ActivationType, BonusActivationType::Auto);
  EXPECT_EQ(action.Type, MapBonusType::Darkness);
}
TEST(DefaultRoomTasks, AreReadOnce) {
  eng::Context context;
  eng::Context::Scope scope(context);
  int logged = 0;
  context.log.target = [&](eng::LogLevel, const std::string&) { ++logged; };
  DefaultRoomTasks broken("[{]");
  EXPECT_TRUE(broken.GetDefaultTasks().empty());
  // The second call must not parse again: a failure is remembered as an empty list, so only one
  // line is logged.
  EXPECT_TRUE(broken.GetDefaultTasks().empty());
  EXPECT_EQ(logged, 1);

  std::ifstream file("Resources/match/DefaultRoomTasks.json");  // beside the test programs
  DefaultRoomTasks tasks({std::istreambuf_iterator<char>(file), {}});
  ASSERT_EQ(tasks.GetDefaultTasks().size(), 1u);
  EXPECT_EQ(tasks.GetDefaultTasks()[0].Name, "spawn_default_bonuses");
  // The file holds a single task, which registers the other four when it runs.
  EXPECT_EQ(std::get<RegisterTasksAction>(tasks.GetDefaultTasks()[0].Action).Tasks.size(), 4u);
  // Still the one line from the broken text: the good file adds none.
  EXPECT_EQ(logged, 1);
}
}  // namespace
