/*
 * Writes log lines with the time in front, and drops them rather than wait where the stream can be
 * used without blocking. write builds the line, with shown replacing marks and control characters,
 * and put sends it. What can't be sent is counted in lost_, and the next line that gets through is
 * preceded by that count.
 */
#include "Engine/Base/TerminalLog.h"
#include <fcntl.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>
#include <cstdlib>
#include <ctime>

namespace eng {
TerminalLog::TerminalLog(int stream) : stream_(stream) {
  struct stat facts{};
  if (::fstat(stream, &facts) == 0) {
    // A socket can't be opened by its /proc path, so put asks with each send not to wait.
    isSocket_ = S_ISSOCK(facts.st_mode);
    // Opened anew, since other programs write to the same stream and count on waiting there.
    if (S_ISFIFO(facts.st_mode) || S_ISCHR(facts.st_mode))
      own_ = ::open(fmt::format("/proc/self/fd/{}", stream).c_str(), O_WRONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
  }
  const char* const terminal = std::getenv("TERM");
  // NO_COLOR counts as soon as it is set, even to an empty value.
  hasColours_ = ::isatty(stream) && !std::getenv("NO_COLOR") && terminal && std::string_view(terminal) != "dumb";
}
TerminalLog::~TerminalLog() {
  if (own_ >= 0)
    ::close(own_);
}

void TerminalLog::write(LogLevel level, std::string_view text) {
  static constexpr const char *names[] = {"", "", "warning: ", "error: "}, *colours[] = {"", "", "\e[33m", "\e[31m"};
  const std::time_t now = std::time(nullptr);
  std::tm parts{};
  ::localtime_r(&now, &parts);
  char time[32];
  std::strftime(time, sizeof time, "%F %T ", &parts);
  const auto kind = static_cast<std::size_t>(level);
  const std::string line = hasColours_
                               ? fmt::format("\e[2m{}\e[0m{}{}{}\e[0m\n", time, colours[kind], names[kind], shown(text))
                               : fmt::format("{}{}{}\n", time, names[kind], shown(text));
  // Taken after the formatting, so that threads queue only for the output. It guards lost_ and
  // isCut_ and keeps lines whole among each other.
  const std::lock_guard lock(mutex_);
  if (lost_ > 0) {
    // The count must go out before any new line. If it can't, this line is lost as well and is
    // added to it.
    if (!put(fmt::format("{}({} lines are lost here)\n", isCut_ ? "\n" : "", lost_)))
      return void(++lost_);
    lost_ = 0;
    isCut_ = false;
  }
  if (!put(line))
    ++lost_;
}
bool TerminalLog::put(std::string_view line) {
  while (!line.empty()) {
    const ssize_t count = isSocket_ ? ::send(stream_, line.data(), line.size(), MSG_DONTWAIT | MSG_NOSIGNAL)
                                    : ::write(own_ >= 0 ? own_ : stream_, line.data(), line.size());
    if (count < 0 && errno == EINTR)
      continue;
    // Also when the stream is full; the rest of the line is given up.
    if (count <= 0)
      return false;
    line.remove_prefix(static_cast<std::size_t>(count));
    // Stays true if the next attempt fails, so that the note about lost lines starts on a line of
    // its own.
    isCut_ = !line.empty();
  }
  return true;
}

// Texts may have marks as labels have them, "<color=red>" and "<b>".
static std::string_view codeOf(std::string_view mark) {
  // "</color>" resets the colour alone and "</b>" the weight alone, so the two can be nested in
  // either order.
  static constexpr std::pair<std::string_view, std::string_view> all[] = {
      {"<color=red>", "\e[31m"},  {"<color=green>", "\e[32m"}, {"<color=yellow>", "\e[33m"},
      {"<color=gray>", "\e[90m"}, {"</color>", "\e[39m"},      {"<b>", "\e[1m"},
      {"</b>", "\e[22m"}};
  for (const auto& [name, code] : all)
    if (mark == name)
      return code;
  return {};
}
std::string TerminalLog::shown(std::string_view text) const {
  std::string all;
  all.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto c = static_cast<unsigned char>(text[i]);
    const auto next = i + 1 < text.size() ? static_cast<unsigned char>(text[i + 1]) : 0;
    if (const auto end = c == '<' ? text.find('>', i) : text.npos; end != text.npos)
      if (const auto code = codeOf(text.substr(i, end + 1 - i)); !code.empty()) {
        // Without colours a known mark is left out; an unknown one is printed as it stands.
        all += hasColours_ ? code : "";
        i = end;
        continue;
      }
    // Further lines are indented by two spaces, and a line break at the very end is dropped, as
    // write adds one: "a\nb\n" becomes "a\n  b".
    if (c == '\n' && i + 1 < text.size())
      all += "\n  ";
    else if (c == 0xc2 && next >= 0x80 && next < 0xa0)  // these steer terminals as well
      all += fmt::format("\\x{:02x}", text[++i] & 0xff);
    else if ((c < ' ' && c != '\t' && c != '\n') || c == 0x7f)
      all += fmt::format("\\x{:02x}", c);
    else if (c != '\n')
      all += text[i];
  }
  return all;
}
}  // namespace eng
