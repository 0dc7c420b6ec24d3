#include "Ui.Sandbox/SandboxOptions.h"
#include <stdexcept>
#include "Engine/Base/Text.h"

namespace Quarnel::Menu {
GameServer::GeneratedRoom SandboxOptions::UsualRoom() {
  auto room = GameServer::GeneratedRoom::AgainstBots();
  room.roomTimings = GameServer::RoomTimings{.delayWaitOtherUsers = 2, .mainGameTimer = 75};
  return room;
}
std::string SandboxOptions::Help() {
  return std::string(
             "W A S D or the arrows drive, Space fires, Q and E use what you have picked up.\n\n"
             "  --role=host          or server, client\n"
             "  --address=kcp://127.0.0.1:7777   of the host, for a client; or ws://127.0.0.1:7778\n"
             "  --player=player_0    who you are\n"
             "  --kcp=7777 --ws=7778 the ports of a server, and of a host that waits for other humans\n"
             "  --touch=no           whether to show on-screen controls\n") +
         UsualRoom().Help();
}
void SandboxOptions::Set(std::string_view option, const std::string& value) {
  const auto port = [&] {
    const auto number = eng::numberIn<std::uint16_t>(value);
    return number ? *number : throw std::invalid_argument("a port is a number up to 65535, not '" + value + "'");
  };
  if (option == "role") {
    mode = value == "host"     ? Host
           : value == "server" ? Server
           : value == "client" ? Client
                               : throw std::invalid_argument("--role is one of host, server, client");
  } else if (option == "address")
    address = value;
  else if (option == "player")
    playerId = value;
  else if (option == "kcp")
    kcpPort = port();
  else if (option == "ws")
    webSocketPort = port();
  else if (option == "touch")
    touch = value == "yes";
  else
    room.Set(option, value);
}
}  // namespace Quarnel::Menu
