// The wishes of the command line. `eng::the<SandboxOptions>()`, set before the scene is loaded.
#pragma once
#include "GameServer/Hosting/GeneratedRoom.h"
#include "GameServer/Hosting/ServerAddress.h"

namespace Quarnel::Menu {
struct SandboxOptions {
  enum Mode { Host, Server, Client };  // Host: the match server and a player in one process
  Mode mode = Host;
  std::string playerId;                          // none: the first of the room's humans
  std::string address = "kcp://127.0.0.1:7777";  // of the host, for a client
  GameServer::ServerAddress listen;              // of a server, and of a host that waits for other humans
  bool touch = false;                            // on-screen controls
  GameServer::GeneratedRoom room = UsualRoom();
  std::string failure;  // why the program ended: nobody can join where it should listen

  std::string PlayerId() const { return playerId.empty() && !room.humans.empty() ? room.humans[0] : playerId; }
  static GameServer::GeneratedRoom UsualRoom();                 // against five bots, over in a minute or two
  void Set(std::string_view option, const std::string& value);  // an error tells what is wrong
  void SeatPlayer();  // after all options: gives `playerId` a tank of the room
  static std::string Help();
};
}  // namespace Quarnel::Menu
