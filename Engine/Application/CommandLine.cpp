/*
 * Splits program arguments into names and values, and reads a value as yes or no or as a port. For
 * what isn't an option, optionIn gives nothing and optionOf throws.
 */
#include "Engine/Application/CommandLine.h"
#include <stdexcept>
#include "Engine/Base/Text.h"

namespace eng {
bool CommandLineOption::isYes() const {
  if (value != "yes" && value != "no")
    throw std::invalid_argument("--" + name + " is yes or no");
  return value == "yes";
}
std::uint16_t CommandLineOption::port() const {
  if (const auto number = numberIn<std::uint16_t>(value))
    return *number;
  throw std::invalid_argument("--" + name + " is a port, a number up to 65535");
}
void CommandLineOption::refuse() const {
  throw std::invalid_argument("There is no option --" + name + ". --help lists all options");
}
std::optional<CommandLineOption> optionIn(std::string_view argument) {
  if (argument == "-h")
    return CommandLineOption{"help", "yes"};
  if (!argument.starts_with("--") || argument.size() < 3)
    return {};
  const auto equals = argument.find('=');
  // In "--name=value" equals is 6, so 4 characters are taken from 2 on. Without an equals sign the
  // count is huge and substr stops at the end.
  CommandLineOption option{std::string(argument.substr(2, equals - 2)), {}};
  // "--debug" gets "1" since it is a setting; "--help" gets "yes", which isYes accepts.
  option.value = equals != argument.npos ? argument.substr(equals + 1) : option.isSetting() ? "1" : "yes";
  return option;
}
CommandLineOption optionOf(std::string_view argument) {
  if (auto option = optionIn(argument))
    return *option;
  throw std::invalid_argument("\"" + std::string(argument) + "\" is not understood. --help lists all options");
}
}  // namespace eng
