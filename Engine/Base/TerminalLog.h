// Writes a log for people to read: the time first, colours where a terminal shows them. What came from outside can't
// steer the terminal, nor look like a line of its own.
//
// The program never waits for a reader who has stopped, as "| less" does: lines that don't fit are lost, and the next
// one tells it.
#pragma once
#include <mutex>
#include <string>
#include <string_view>
#include "Engine/Base/Log.h"

namespace eng {
class TerminalLog {
 public:
  explicit TerminalLog(int stream);  // a file descriptor, which stays open for as long as this
  TerminalLog(const TerminalLog&) = delete;
  ~TerminalLog();

  void write(LogLevel level, std::string_view text);  // from any thread

 private:
  std::string shown(std::string_view text) const;
  bool put(std::string_view line);
  const int stream_;
  int own_ = -1;  // the same stream, but writing to it never waits; none where that isn't to be had
  bool isSocket_ = false, hasColours_ = false;
  std::mutex mutex_;
  int lost_ = 0;        // lines since the last one that was written
  bool isCut_ = false;  // it was written in part
};
}  // namespace eng
