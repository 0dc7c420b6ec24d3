#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace eng {
struct CommandLineOption {
  std::string name, value;

  // Settings are for whoever asks for them, as "--debug.dummy_mode=1"; all others belong to the program.
  bool isSetting() const { return name.find_first_of("._") != name.npos || name == "debug"; }
};
// "--name=value". Nothing for any other argument.
inline std::optional<CommandLineOption> optionIn(std::string_view argument) {
  const auto equals = argument.find('=');
  if (!argument.starts_with("--") || equals == argument.npos)
    return {};
  return CommandLineOption{std::string(argument.substr(2, equals - 2)), std::string(argument.substr(equals + 1))};
}
}  // namespace eng
