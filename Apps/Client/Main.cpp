// The game.
#include <csignal>
#include "Apps/Client/StartOptions.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/HttpGameClientProvider.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Draw/DeviceCamera.h"
#include "Engine/Tasks/Waits.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "Match.Host/LocalWorld.h"
#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Menu.Runtime/Shell/Program/WindowedProgram.h"

using namespace Quarnel;

// A file that can't be read and one that is no picture end in the same error, before the camera is
// touched.
static void ProvideCamera(const std::string& picture) {
  const auto file = eng::readFile(picture);
  const auto seen = file ? eng::decodePicture(*file) : nullptr;
  if (!seen)
    throw std::invalid_argument("--camera: there is no picture " + picture);
  // The picture and the permission go together: this replaces what the camera sees, and the next
  // line grants its use.
  eng::the<eng::DeviceCamera>().picture = seen;
  eng::the<eng::ApplicationServices>().cameraAllowed = true;
}

// The world inside. One that has just been made signs its player in; later the stored tokens do.
static std::unique_ptr<MatchHosting::LocalWorld> MakeWorld(bool fresh, Menu::WindowedProgram& program) {
  auto& services = eng::the<eng::ApplicationServices>();
  auto world = std::make_unique<MatchHosting::LocalWorld>(
      MatchHosting::LocalWorld::Settings{.save = services.dataFile("world.json"), .fresh = fresh, .commands = true});
  // The port is known only once the world exists, and the address has to be in the settings before
  // the sign-in below makes its request.
  services.startSettings["server_api_url"] = world->Address();
  // The port differs each time. A second game beside this one mustn't replace the tokens of the saved world.
  services.startSettings["server_api_url_owner"] = world->Backend().IsSaved() ? "local" : "unsaved";
  if (world->Backend().IsFresh())
    program.WaitFor(
        Client::Game::Get<Client::AuthorizationSystem>()->AuthOverDeviceIdAsync({.DeviceId = services.deviceId()}));
  return world;
}
// Reports at once and then after each delay, also when there is no trouble, so that an old one is
// replaced. It has no end of its own and keeps a reference to the world, which must outlive it.
static eng::Task<> TellTroubles(MatchHosting::LocalWorld& world) {
  for (;; co_await eng::realDelay(1))
    eng::the<eng::ApplicationServices>().setTrouble("world", world.Backend().Trouble());
}

int main(int count, char** arguments) try {
  // Read before any window is made, so that help and wrong options end the program without one.
  const StartOptions options = StartOptions::Of({arguments, static_cast<std::size_t>(count)});
  if (options.help) {
    fmt::print("{}", StartOptions::Help());
    return 0;
  }
  std::signal(SIGPIPE, SIG_IGN);  // the game goes on when nobody reads its log any more
  eng::showLogFrom(options.verbose ? eng::LogLevel::Info : eng::LogLevel::Notice);
  Menu::WindowedProgram program({.title = "Quarnel"}, options.settings);
  auto& services = eng::the<eng::ApplicationServices>();
  // The map service is in place before CheckMap and before any scene runs.
  program.engine.provide<GameServer::IMapInstanceService>(std::make_unique<GameServer::MapInstanceServiceObject>());
  if (options.start == StartOptions::Battle)
    options.battle.room.CheckMap();
  if (!options.camera.empty())
    ProvideCamera(options.camera);
  if (options.battle.touch)
    services.startSettings.insert({{"mobile_input_auto_detect", "0"}, {"mobile_input", "1"}});

  // Declared before the task that refers to it: locals are destroyed in reverse order, so the
  // task's holder goes first and the world after it.
  std::unique_ptr<MatchHosting::LocalWorld> world;
  eng::Latest troubles;
  if (!options.backend.empty())
    services.startSettings["server_api_url"] = options.backend;
  // A world inside is made only for the main menu, and not when a backend is chosen already or the
  // dummy mode is 1. The address from --backend is therefore stored before this question.
  if (options.start == StartOptions::MainMenu && !Client::HttpGameClientProvider::IsChosen() &&
      Common::ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) != 1) {
    world = MakeWorld(options.fresh, program);
    troubles = TellTroubles(*world);
  }
  // A guest skips the menu, so the player's id and the address of the battle are handed over here.
  if (options.start == StartOptions::Guest)
    eng::the<Menu::DirectStart>() = {options.battle.PlayerId(), {options.battle.address}};
  // Shared with the scenes, so it has to be filled before Run. The same object brings a failure
  // back afterwards.
  eng::the<Menu::SandboxOptions>() = options.battle;
  program.Run(options.start == StartOptions::MainMenu ? "scenes/1_Menu.xml"
              : options.start == StartOptions::Battle ? "scenes/Sandbox.xml"
                                                      : "scenes/GameScene.xml");
  // Looked at only after the run: the text was left in the shared options meanwhile, and throwing
  // it leads to the message and exit code 1 below.
  if (const std::string& failure = eng::the<Menu::SandboxOptions>().failure; !failure.empty())
    throw std::runtime_error(failure + ". --help lists the options for where it listens");
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
