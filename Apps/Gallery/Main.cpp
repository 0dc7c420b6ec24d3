// Shows the gallery, the sample screen and the developer's pages.
#include <filesystem>
#include <fstream>
#include "Apps/Gallery/Pages.h"
#include "Engine/Application/Files.h"
#include "Engine/Draw/Bitmap.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Program/WindowedProgram.h"

using namespace eng;
using Gallery::Pages;
static constexpr auto kHelp =
    "Gallery [--server_api_url=URL]           in a window; Page Up and Page Down change the screen\n"
    "Gallery pictures FOLDER [TEMPLATE...]    as PNG files, at three sizes of the screen\n";

static void savePictures(const std::string& folder, const std::vector<std::string>& screens) {
  std::filesystem::create_directories(folder);
  for (const std::string& screen : screens)
    for (const auto [width, height] : {std::pair{1920, 1080}, {1280, 720}, {2340, 1080}}) {
      Engine engine(std::make_shared<Library>(besideProgram("Resources"), Library::Client,
                                              std::vector<std::string>{"ui/theme.xml"}));
      Context::Scope scope(engine);
      the<Screen>().resize(width, height);
      if (SceneObject& made = engine.make(screen); !made.getBelow<Canvas>()) {
        SceneObject& canvas = engine.makeEmpty("canvas");
        canvas.add<Canvas>();
        made.setParent(canvas);
      }
      const std::string name = std::filesystem::path(screen).stem();
      const auto save = [&](const char* moment) {
        for (int i = 0; i < 60; ++i)
          engine.step(0.02);
        std::ofstream(fmt::format("{}/{}{}-{}.png", folder, name, moment, width))
            << encodePicture(*the<Screen>().picture());
      };
      save("");
      if (const auto choices = engine.scene().allBelow<DropDown>(); !choices.empty()) {
        choices.back()->open();
        save("-open");
      }
      if (SceneObject* tanks = engine.scene().find("sample/tanks")) {
        tanks->get<ItemList>()->click(3);
        save("-dialog");
      }
    }
}

int main(int count, char** words) try {
  if (count >= 3 && std::string_view(words[1]) == "pictures") {
    savePictures(words[2], count > 3 ? std::vector<std::string>(words + 3, words + count) : Pages::All());
    return 0;
  }
  if (count > 1 && !std::string_view(words[1]).starts_with("--server_api_url=")) {
    fmt::print("{}", kHelp);
    return words[1] == std::string_view("--help") ? 0 : 2;
  }
  Quarnel::Menu::WindowedProgram program({.title = "Gallery", .width = 1920, .height = 1080},
                                         {words + 1, static_cast<std::size_t>(count - 1)});
  program.Run("gallery/pages.xml");
} catch (const std::exception& e) {
  fmt::print(stderr, "{}\n", e.what());
  return 1;
}
