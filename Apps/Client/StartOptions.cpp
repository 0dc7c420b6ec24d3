/*
 * Sorts the words of the command line into what the program itself needs, what describes a battle,
 * and what is passed on untouched. Of goes through them once from left to right, so a later word
 * can undo an earlier one, and checks the battle as a whole at the end. Help puts the options of
 * the battle below its own.
 */
#include "Apps/Client/StartOptions.h"
#include <stdexcept>
#include "Engine/Application/CommandLine.h"

namespace Quarnel {
StartOptions StartOptions::Of(std::span<char*> arguments) {
  StartOptions options;
  options.settings.push_back(arguments[0]);
  for (char* const argument : arguments.subspan(1)) {
    const bool isLink = std::string_view(argument).find("://") != std::string_view::npos && *argument != '-';
    const auto option = isLink ? eng::CommandLineOption() : eng::optionOf(argument);
    if (isLink || option.isSetting()) {
      // Only the pointer is kept, so the arguments must outlive these options.
      options.settings.push_back(argument);
    } else if (option.name == "help") {
      options.help = true;
    } else if (option.name == "backend") {
      options.backend = option.value;
      if (!options.backend.starts_with("http://") && !options.backend.starts_with("https://"))
        throw std::invalid_argument("--backend is an address such as http://10.0.0.5:18080");
    } else if (option.name == "camera") {
      options.camera = option.value;
    } else if (option.name == "fresh") {
      options.fresh = option.isYes();
    } else if (option.name == "verbose") {
      options.verbose = option.isYes();
    } else if (option.name == "battle") {
      // --battle=no returns to the main menu, even after an option that had chosen a battle.
      options.start = option.isYes() ? Battle : MainMenu;
    } else {
      // Every name not known above belongs to the battle and starts one by itself. The mode is
      // asked after each, since Set may have changed it.
      options.battle.Set(option.name, option.value);
      options.start = options.battle.mode == Menu::SandboxOptions::Client ? Guest : Battle;
    }
  }
  // Checked after the loop, because the options that belong together may come in any order.
  options.battle.listen.Check();
  options.battle.SeatPlayer();
  return options;
}
std::string StartOptions::Help() {
  return "./play [--option=value ...] [quarnel://app/hangar]\n\n"
         "Type \"help\" while it runs, and the terminal lists what can be made to happen in the world inside.\n\n"
         "  --backend=URL        plays with another backend instead of the world inside\n"
         "  --fresh              begins the world inside anew\n"
         "  --camera=PICTURE     stands in for a camera, which may read the code to sign in\n"
         "  --verbose            the terminal tells everything, such as each request with its answer\n"
         "  --battle             a battle at once, without a menu; so does each of these:\n\n" +
         Menu::SandboxOptions::Help();
}
}  // namespace Quarnel
