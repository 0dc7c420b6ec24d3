#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace Quarnel::GameServer {
// One way to a match server, as a text names it: "ws://10.0.0.5:7778/game?room=7".
struct ConnectionData {
  std::string Schema, Address;  // the address of "ws://[::1]:7778" is "::1"
  std::optional<std::uint16_t> Port;
  std::optional<std::string> Path;                                // up to the "?"
  std::optional<std::map<std::string, std::string>> QueryParams;  // as they stand, not decoded
  std::string RawString;

  static std::optional<ConnectionData> TryParse(const std::string& connectionString);
};
}  // namespace Quarnel::GameServer
