#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace eng {
struct CommandLineOption {
  std::string name, value;
};
// "--name=value". Nothing for any other argument.
inline std::optional<CommandLineOption> optionIn(std::string_view argument) {
  const auto equals = argument.find('=');
  if (!argument.starts_with("--") || equals == argument.npos)
    return {};
  return CommandLineOption{std::string(argument.substr(2, equals - 2)), std::string(argument.substr(equals + 1))};
}
}  // namespace eng
