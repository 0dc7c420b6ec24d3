/*
 * Collects typed bytes without blocking and cuts them into finished lines; what follows the last
 * newline stays in `_begun` for a later call.
 */
#include "Match.Host/Terminal.h"
#include <poll.h>
#include <unistd.h>
#include <array>

namespace Quarnel::MatchHosting {
bool Terminal::HasSomebody() { return isatty(STDIN_FILENO) && tcgetpgrp(STDIN_FILENO) == getpgrp(); }
static bool HasMore() {
  if (isatty(STDIN_FILENO) && !Terminal::HasSomebody())
    return false;  // in the background, where reading would stop the program
  // The timeout of 0 makes poll() answer at once.
  pollfd input{STDIN_FILENO, POLLIN, 0};
  return poll(&input, 1, 0) > 0;
}
std::vector<std::string> Terminal::TakeLines() {
  std::vector<std::string> lines;
  while (!_hasEnded && HasMore()) {
    std::array<char, 1024> bytes;
    const ssize_t count = read(STDIN_FILENO, bytes.data(), bytes.size());
    // Zero is the end of the input and a negative count an error; either ends reading for good.
    _hasEnded = count <= 0;
    _begun.append(bytes.data(), static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
  }
  for (std::size_t end; (end = _begun.find('\n')) != _begun.npos; _begun.erase(0, end + 1))
    lines.push_back(_begun.substr(0, end));
  return lines;
}
}  // namespace Quarnel::MatchHosting
