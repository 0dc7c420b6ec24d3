/*
 * Starts the backend as a program of its own and judges it by its log, its exit code and the files
 * it leaves. A test waits for the line with the address before it goes on, since only then does
 * the server listen.
 */
#include <gtest/gtest.h>
#include "Tests/Engine/Base/StartedProgram.h"
#include "Tests/Engine/Base/TestFolder.h"

TEST(BackendTest, TellsItsAddressAndWhatKeepsASecondOneFromStarting) {
  StartedProgram first("Apps.Backend", {"--port=0", "--save="});
  const std::string port = first.lineAfter("http://127.0.0.1:");
  // The first one was started with port 0 and so got a free port from the system. Asking for that
  // same port must fail.
  const std::pair<std::string, const char*> cases[] = {{"--port=" + port, "Address already in use\n"},
                                                       {"--port=many", "--port is a port"},
                                                       {"--prot=1", "There is no option --prot"}};
  for (const auto& [option, words] : cases) {
    StartedProgram second("Apps.Backend", {"--save=", option});
    EXPECT_EQ(second.end(), 1);
    EXPECT_NE(second.log().find(words), std::string::npos) << second.log();
  }
  StartedProgram asked("Apps.Backend", {"-h"});
  EXPECT_EQ(asked.end(), 0);
  EXPECT_NE(asked.log().find("--match-port"), std::string::npos) << asked.log();
  EXPECT_EQ(first.stop(), 0) << first.log();
}
TEST(BackendTest, KeepsItsAccountsAndListsNoCommandsForNobody) {
  const TestFolder data;
  // The started program inherits the environment, so its data lands in the test's folder.
  setenv("XDG_DATA_HOME", data.folder.c_str(), 1);
  StartedProgram first("Apps.Backend", {"--port=0", "--address=0.0.0.0"});
  first.lineAfter("http://127.0.0.1:");
  EXPECT_EQ(first.stop(SIGINT), 0);
  unsetenv("XDG_DATA_HOME");
  EXPECT_EQ(first.log().find("befriend"), std::string::npos) << first.log();
  EXPECT_TRUE(std::filesystem::exists(data.folder / "Quarnel/backend.json"));
}
