/*
 * Sets up the engine with its services and then drives it frame by frame. The constructor checks
 * for a display and lets Provide() register what scenes need; Run() and WaitFor() both go through
 * Step(), which takes in the window's events, looks whether to quit, and steps the engine.
 */
#include "Menu.Runtime/Shell/Program/WindowedProgram.h"
#include <random>
#include "Engine/Application/DesktopServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Http/Http.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/TextureLoader.h"

namespace Quarnel::Menu {
WindowedProgram::WindowedProgram(const eng::Devices::Wishes& window, std::span<char* const> arguments)
    : _devices(window),
      engine(std::make_shared<eng::Library>(eng::besideProgram("Resources"), eng::Library::Client,
                                            std::vector<std::string>{"ui/theme.xml"}),
             std::random_device()()) {
  // Thrown outside the try below, as there is no window that could show it. With SDL_VIDEODRIVER
  // set, an unseen window is enough.
  if (!_devices.isSeen() && !(std::getenv("SDL_VIDEODRIVER") && _devices.window()))
    throw std::runtime_error(
        "There is no display: DISPLAY and WAYLAND_DISPLAY name none that answers. SDL_VIDEODRIVER=dummy runs it "
        "unseen");
  try {
    Provide(window.title, arguments);
  } catch (const std::exception& problem) {
    _devices.showFailure(problem.what());
    // Passed on after it was shown, so a half-provided program is never constructed.
    throw;
  }
}
void WindowedProgram::Provide(const std::string& title, std::span<char* const> arguments) {
  engine.provide<eng::ApplicationServices>(std::make_unique<eng::DesktopServices>(title, "1.0.0", arguments));
  // Needs the services provided in the line above.
  _crashReport.emplace(eng::the<eng::ApplicationServices>());
  engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
  LocalizationManager::SetLanguage("en");
  _devices.serve(engine);
  engine.provide(std::make_unique<eng::Screen>(_devices));
  eng::the<eng::Fonts>();
  eng::the<eng::Screen>().setIcon("mark");
  _everyFrame.on(engine.receive, [] { eng::the<eng::Http>().update(); });
}
bool WindowedProgram::Step() {
  auto& services = eng::the<eng::ApplicationServices>();
  if (!_devices.pump(engine))
    services.quit();  // also for whoever asks next
  // Looked at before the step, so no further frame runs once the program is to quit.
  if (services.quits)
    return false;
  engine.step(_devices.nextFrame());
  return true;
}
void WindowedProgram::Run(const std::string& scene) {
  // Not waited for here: the change goes on while the loop steps the engine.
  engine.changeScene(scene).forget();
  while (Step()) {
  }
}
void WindowedProgram::WaitFor(const eng::Task<>& task) {
  // Also ends when the program quits, so the task may still be running afterwards.
  while (task.running() && Step()) {
  }
}
}  // namespace Quarnel::Menu
