/*
 * Types command lines as a person would and judges them by the text they answer and by the state
 * of the Backend behind them. Both tests go through Run, which skips a minute of the backend's
 * time after each line, so that slower effects have come about before the next one.
 */
#include <gtest/gtest.h>
#include "Api/StandIn/Commands.h"
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
namespace {
class CommandsTest : public testing::Test {
 protected:
  std::string Run(const std::string& line) {
    std::string answer = commands.Run(line);
    backend.Skip(std::chrono::minutes(1));  // what it has begun goes on
    return answer;
  }
  // Has to stay above commands, which is built with it, as members are initialised in the order of
  // declaration.
  Backend backend;
  Commands commands{backend};
};

TEST_F(CommandsTest, EachDoesWhatItsExampleSays) {
  for (const char* line :
       {"befriend clara", "offline anna", "invite ysolde", "deposit 20", "gold 500", "version 2.0.0"})
    EXPECT_EQ(Run(line), "") << line;
  EXPECT_EQ(backend->RelationTo("clara"), RelationshipType::PendingIncoming);
  EXPECT_FALSE(backend->IsOnline("anna"));
  EXPECT_NE(Run("dance").find("There is no such command"), std::string::npos);
}
// Somebody types the name of every command with whatever comes to mind.
TEST_F(CommandsTest, NoneEndsTheProgram) {
  const std::string help = commands.Help();
  for (const std::string_view line : eng::split(help, '\n'))
    for (const char* word : {"", " marlow", " anna", " nobody", " -1", " 0", " 2147483647", " 99999999999", " / 99999",
                             " capture_the_flag 5", " no_such_mode 5", " base_capture -5"}) {
      const std::string name(eng::split(eng::trimmed(line), ' ')[0]);
      if (!name.empty())
        Run(name + word);
    }
  Run("invite marlow");
  EXPECT_EQ(Run("mend"), "");
  // The sums typed above include -1 and 99999999999, and none of them may leave a debt.
  EXPECT_GE(backend->ProfileGet().Gold, 0);
}
}  // namespace
}  // namespace Quarnel::Api::StandIn
