// Shows the gallery, the sample screen and the developer's pages.
#include <filesystem>
#include <fstream>
#include "Apps/Gallery/Pages.h"
#include "Engine/Application/CommandLine.h"
#include "Engine/Application/Files.h"
#include "Engine/Draw/Bitmap.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Program/WindowedProgram.h"

using namespace eng;
static constexpr auto kHelp =
    "Gallery [TEMPLATE...]                    in a window; Page Up and Page Down change the screen\n"
    "Gallery pictures FOLDER [TEMPLATE...]    as PNG files, at three sizes of the screen\n\n"
    "  TEMPLATE               a screen below Resources/, such as menu/hangar.xml; all of the gallery when left out\n"
    "  --server_api_url=URL   the backend that the last page calls\n";

// Each screen is drawn at each of the three sizes without a window, and some a second time after a
// click or with a list open.
static void savePictures(const std::string& folder, const std::vector<std::string>& screens) {
  std::filesystem::create_directories(folder);
  for (const std::string& screen : screens)
    for (const auto [width, height] : {std::pair{1920, 1080}, {1280, 720}, {2340, 1080}}) {
      // A new engine for each picture size, so that no state of one screen reaches the next.
      Engine engine(std::make_shared<Library>(besideProgram("Resources"), Library::Client,
                                              std::vector<std::string>{"ui/theme.xml"}));
      // Makes this engine the current one, which the<Screen>() and makeScreen rely on.
      Context::Scope scope(engine);
      the<Screen>().resize(width, height);
      Gallery::makeScreen(screen);
      const std::string name = std::filesystem::path(screen).stem();
      // Sixty steps of 0.02 let 1.2 seconds pass in the engine, so that what was just begun can
      // settle before the picture. For gallery/widgets.xml at 1280 an empty moment gives
      // widgets-1280.png.
      const auto save = [&](const char* moment) {
        for (int i = 0; i < 60; ++i)
          engine.step(0.02);
        std::ofstream(fmt::format("{}/{}{}-{}.png", folder, name, moment, width))
            << encodePicture(*the<Screen>().picture());
      };
      save("");
      // Only the last of the drop-down lists is opened.
      if (const auto choices = engine.scene().allBelow<DropDown>(); !choices.empty()) {
        choices.back()->open();
        save("-open");
      }
      // Only a screen with this path in its scene gets the extra picture; the click on the item at
      // index 3 comes before it.
      if (SceneObject* tanks = engine.scene().find("sample/tanks")) {
        tanks->get<ItemList>()->click(3);
        save("-dialog");
      }
    }
}

int main(int count, char** arguments) try {
  // The program's name stays in front, as in the arguments themselves.
  std::vector<char*> settings{arguments[0]};
  std::vector<std::string> words;
  for (char* argument : std::span(arguments, static_cast<std::size_t>(count)).subspan(1)) {
    const auto option = optionIn(argument);
    // What is no option is a word: a template, or pictures with its folder.
    if (!option) {
      words.push_back(argument);
    } else if (option->isSetting()) {
      settings.push_back(argument);
    } else {
      // Help that was asked for is a success; any other unknown option prints the same text but
      // returns 1.
      fmt::print("{}", kHelp);
      return option->name == "help" ? 0 : 1;
    }
  }
  std::string folder;
  if (!words.empty() && words[0] == "pictures") {
    if (words.size() < 2)
      throw std::invalid_argument("pictures: the folder for them is missing");
    folder = words[1];
    // Takes away pictures and the folder, so that only templates are left.
    words.erase(words.begin(), words.begin() + 2);
  }
  // No templates means all. The list comes from a fresh Screens, since no engine is there yet to
  // hold the shared one.
  const auto screens = words.empty() ? Gallery::Screens().all : words;
  if (!folder.empty()) {
    savePictures(folder, screens);
    return 0;
  }
  Quarnel::Menu::WindowedProgram program({.title = "Gallery"}, settings);
  // Has to come before Run, because Pages shows its first screen as soon as it is created.
  the<Gallery::Screens>().all = screens;
  program.Run("gallery/pages.xml");
} catch (const std::exception& e) {
  fmt::print(stderr, "{}\n", e.what());
  return 1;
}
