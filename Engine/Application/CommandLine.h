#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace eng {
struct CommandLineOption {
  std::string name, value;

  // Settings are for whoever asks for them, as "--debug.dummy_mode=1"; all others belong to the program.
  bool isSetting() const { return name.find_first_of("._") != name.npos || name == "debug"; }

  // Each throws an error for the terminal if the value is none.
  bool isYes() const;  // or no
  std::uint16_t port() const;
  [[noreturn]] void refuse() const;  // the program has no such option
};
// "--name=value". "--name" alone turns something on, and "-h" asks for help. Nothing for any other argument.
std::optional<CommandLineOption> optionIn(std::string_view argument);
CommandLineOption optionOf(std::string_view argument);  // an error for any other argument
}  // namespace eng
