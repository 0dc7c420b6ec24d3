// The game.
#include <random>
#include "Engine/Application/CommandLine.h"
#include "Engine/Application/DesktopServices.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Http/Http.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Devices.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/TextureLoader.h"
#include "Ui.Sandbox/SandboxOptions.h"

using namespace Quarnel;

int main(int count, char** arguments) try {
  Menu::SandboxOptions options;
  for (const std::string_view argument : std::span(arguments, static_cast<std::size_t>(count)).subspan(1)) {
    const auto option = eng::optionIn(argument);
    if (!option) {
      fmt::print("./play [--option=value ...]\n\n{}", Menu::SandboxOptions::Help());
      return argument == "--help" ? 0 : 2;
    }
    if (!option->isSetting())
      options.Set(option->name, option->value);
  }

  eng::Devices devices({.title = "Quarnel", .width = 1280, .height = 720});
  eng::Engine engine(
      std::make_shared<eng::Library>("Resources", eng::Library::Client, std::vector<std::string>{"ui/theme.xml"}),
      std::random_device()());
  eng::Context::Scope scope(engine);
  auto services =
      std::make_unique<eng::DesktopServices>("Quarnel", "1.0.0", std::span(arguments, static_cast<std::size_t>(count)));
  if (options.touch)
    services->startSettings.insert({{"mobile_input_auto_detect", "0"}, {"mobile_input", "1"}});
  engine.provide<eng::ApplicationServices>(std::move(services));
  engine.provide<Common::ITextureLoader>(std::make_unique<Menu::TextureLoader>());
  Menu::LocalizationManager::SetLanguage("en");
  engine.provide<GameServer::IMapInstanceService>(std::make_unique<GameServer::MapInstanceServiceObject>());
  devices.serve(engine);
  engine.provide(std::make_unique<eng::Screen>(devices));
  eng::Subscriptions everyFrame;
  everyFrame.on(engine.receive, [] { eng::the<eng::Http>().update(); });
  eng::the<Menu::SandboxOptions>() = options;
  engine.changeScene("scenes/Sandbox.xml").forget();
  while (devices.pump(engine))
    engine.step(devices.nextFrame());
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
