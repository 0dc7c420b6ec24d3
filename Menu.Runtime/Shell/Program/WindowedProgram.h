// Every program with a window provides this to its scenes: the window with its input and sound, the player's folder,
// settings from the command line, texts and pictures.
//
//   WindowedProgram program({.title = "Quarnel"}, arguments);
//   program.Run("scenes/1_Menu.xml");
#pragma once
#include <span>
#include "Engine/Application/CrashReport.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Devices.h"

namespace Quarnel::Menu {
class WindowedProgram {
 public:
  // `arguments` are settings, "--name=value", and the link that starts the program. An error without a display, unless
  // the environment asks for one that nobody sees. Whatever else fails is also told in the window.
  WindowedProgram(const eng::Devices::Wishes& window, std::span<char* const> arguments);

  void Run(const std::string& scene);     // until the player or the program wants to leave
  void WaitFor(const eng::Task<>& task);  // the same, or until it has ended

 private:
  void Provide(const std::string& title, std::span<char* const> arguments);
  bool Step();
  eng::Devices _devices;  // outlives the engine

 public:
  eng::Engine engine;

 private:
  eng::Context::Scope _scope{engine};
  eng::Subscriptions _everyFrame;
  std::optional<eng::CrashReport> _crashReport;
};
}  // namespace Quarnel::Menu
