#pragma once
#include <string>
#include <vector>

namespace Quarnel::MatchHosting {
// Reads what is typed into the program's terminal, without ever waiting for it.
class Terminal {
 public:
  static bool HasSomebody();             // who sees this program, and can type
  std::vector<std::string> TakeLines();  // that have been finished since the last time

 private:
  std::string _begun;
  bool _hasEnded = false;
};
}  // namespace Quarnel::MatchHosting
