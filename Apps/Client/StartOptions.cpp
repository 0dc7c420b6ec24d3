#include "Apps/Client/StartOptions.h"
#include <stdexcept>
#include "Engine/Application/CommandLine.h"

namespace Quarnel {
static bool IsYes(const eng::CommandLineOption& option) {
  if (option.value != "yes" && option.value != "no")
    throw std::invalid_argument("--" + option.name + " is yes or no");
  return option.value == "yes";
}

StartOptions StartOptions::Of(std::span<char*> arguments) {
  StartOptions options;
  options.settings.push_back(arguments[0]);
  for (char* const argument : arguments.subspan(1)) {
    std::string text = argument;
    if (text.starts_with("--") && text.find('=') == text.npos)
      text += "=yes";
    const auto option = eng::optionIn(text);
    if (!option || option->isSetting()) {
      options.settings.push_back(argument);
    } else if (option->name == "help") {
      options.help = true;
    } else if (option->name == "backend") {
      options.backend = option->value;
    } else if (option->name == "camera") {
      options.camera = option->value;
    } else if (option->name == "fresh") {
      options.fresh = IsYes(*option);
    } else if (option->name == "battle") {
      options.start = IsYes(*option) ? Battle : MainMenu;
    } else {
      options.battle.Set(option->name, option->value);
      options.start = options.battle.mode == Menu::SandboxOptions::Client ? Guest : Battle;
    }
  }
  return options;
}
std::string StartOptions::Help() {
  return "./play [--option=value ...] [quarnel://app/hangar]\n\n"
         "Type \"help\" while it runs, and the terminal lists what can be made to happen in the world inside.\n\n"
         "  --backend=URL        plays with another backend instead of the world inside\n"
         "  --fresh              begins the world inside anew\n"
         "  --camera=PICTURE     stands in for a camera, which may read the code to sign in\n"
         "  --battle             a battle at once, without a menu; so does each of these:\n\n" +
         Menu::SandboxOptions::Help();
}
}  // namespace Quarnel
