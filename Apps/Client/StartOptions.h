// The options on the command line of the game.
#pragma once
#include <span>
#include "Ui.Sandbox/SandboxOptions.h"

namespace Quarnel {
struct StartOptions {
  enum Start { MainMenu, Battle, Guest };  // a battle without a menu; a guest of somebody else's
  Start start = MainMenu;
  bool help = false;
  std::string backend;  // its address; empty: the world inside
  std::string camera;   // a picture that stands in for what a camera sees
  bool fresh = false;   // the world inside begins anew
  bool verbose = false;
  Menu::SandboxOptions battle;
  std::vector<char*> settings;  // the rest: settings and the link that starts the program

  static StartOptions Of(std::span<char*> arguments);  // an error tells what is wrong
  static std::string Help();
};
}  // namespace Quarnel
