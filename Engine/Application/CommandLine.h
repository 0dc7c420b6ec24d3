#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace eng {
struct CommandLineOption {
  std::string name, value;

  // Settings are for whoever asks for them, as "--debug.dummy_mode=1"; all others belong to the program.
  bool isSetting() const { return name.find_first_of("._") != name.npos || name == "debug"; }
  bool isYes() const;  // an error if it is neither yes nor no
};
// "--name=value". "--name" alone turns something on, and "-h" asks for help. Nothing for any other argument.
std::optional<CommandLineOption> optionIn(std::string_view argument);
CommandLineOption optionOf(std::string_view argument);  // an error for any other argument
}  // namespace eng
