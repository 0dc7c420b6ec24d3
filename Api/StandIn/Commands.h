#pragma once
#include "Api/StandIn/Backend.h"

namespace Quarnel::Api::StandIn {
// Words for the terminal that make things happen in the little world: "fail /game/store 503".
class Commands {
 public:
  explicit Commands(Backend& backend);
  std::string Help() const;                  // a line for each
  std::string Run(const std::string& line);  // what there is to say about it, if anything

 private:
  struct Command {
    std::string example, purpose;
    std::function<std::string(const std::string& word, int number)> run;
  };
  const std::vector<Command> _commands;
};
}  // namespace Quarnel::Api::StandIn
