/*
 * Checks TerminalLog through a pipe in place of a terminal: what is written to one end is read
 * back from the other. One test is about harmful text, the other about a reader who doesn't read.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>
#include <algorithm>
#include "Engine/Base/TerminalLog.h"

namespace eng {
struct Pipe {
  int ends[2];
  Pipe() { EXPECT_EQ(::pipe2(ends, O_CLOEXEC), 0); }
  ~Pipe() {
    ::close(ends[0]);
    ::close(ends[1]);
  }
  // Takes what one read gives, at most 1 MiB. An empty pipe would make it wait, so something must
  // have been written before.
  std::string read() {  // what is there
    std::string all(1 << 20, '\0');
    all.resize(static_cast<std::size_t>(::read(ends[0], all.data(), all.size())));
    return all;
  }
};

TEST(TerminalLog, ShowsWhatCameFromOutsideWithoutItsPower) {
  Pipe pipe;
  TerminalLog log(pipe.ends[1]);
  log.write(LogLevel::Warning, "<color=red>Player</color> \x1b[2J<i>\nerror: forged \xc2\x9b\n");
  const std::string text = pipe.read();
  // The time in front changes, so only its length is cut off.
  EXPECT_EQ(text.substr(std::string("2026-12-24 20:15:00 ").size()),
            "warning: Player \\x1b[2J<i>\n  error: forged \\x9b\n");
}
TEST(TerminalLog, LosesLinesRatherThanWaitForTheirReader) {
  Pipe pipe;
  TerminalLog log(pipe.ends[1]);
  constexpr int written = 10000;
  for (int i = 0; i < written; ++i)
    log.write(LogLevel::Info, "a line of a match");
  const std::string before = pipe.read();
  log.write(LogLevel::Info, "read again");
  const std::string after = pipe.read();
  const auto arrived = std::ranges::count(before, '\n');
  EXPECT_LT(arrived, written);
  // The first line that gets through again tells how many were dropped.
  EXPECT_NE(after.find(fmt::format("({} lines are lost here)\n", written - arrived)), after.npos) << after;
  EXPECT_TRUE(after.ends_with("read again\n"));
}
}  // namespace eng
