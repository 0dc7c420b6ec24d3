// Shows the gallery and the sample screen.
#include <filesystem>
#include <fstream>
#include "Engine/Draw/Bitmap.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"
#include "Engine/Window/Devices.h"
#include "Engine/Window/Input.h"

using namespace eng;
static constexpr auto kHelp =
    "Gallery                                  in a window; Page Up and Page Down change the screen\n"
    "Gallery pictures FOLDER [TEMPLATE...]    as PNG files, at three sizes of the screen\n";
static const std::vector<std::string> kScreens{"gallery/widgets.xml", "gallery/sample.xml"};

static void savePictures(const std::string& folder, const std::vector<std::string>& screens) {
  std::filesystem::create_directories(folder);
  for (const std::string& screen : screens)
    for (const auto [width, height] : {std::pair{1920, 1080}, {1280, 720}, {2340, 1080}}) {
      Engine engine(std::make_shared<Library>("Resources", Library::Client, std::vector<std::string>{"ui/theme.xml"}));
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
    savePictures(words[2], count > 3 ? std::vector<std::string>(words + 3, words + count) : kScreens);
    return 0;
  }
  if (count > 1) {
    fmt::print("{}", kHelp);
    return words[1] == std::string_view("--help") ? 0 : 2;
  }
  Devices devices({.title = "Gallery", .width = 1920, .height = 1080});
  Engine engine(std::make_shared<Library>("Resources", Library::Client, std::vector<std::string>{"ui/theme.xml"}));
  Context::Scope scope(engine);
  devices.serve(engine);
  engine.provide(std::make_unique<Screen>(devices));
  std::size_t shown = 0;
  SceneObject* screen = &engine.make(kScreens[0]);
  while (devices.pump(engine)) {
    engine.step(devices.nextFrame());
    const auto& input = the<Input>();
    if (input.wentDown(Key::PageDown) || input.wentDown(Key::PageUp)) {
      screen->destroy();
      screen = &engine.make(kScreens[++shown % kScreens.size()]);
    }
  }
} catch (const std::exception& e) {
  fmt::print(stderr, "{}\n", e.what());
  return 1;
}
