// Values that the build wrote into the program, from the built-in resource "server_environments": a JSON object of
// texts. They have nothing to do with the operating system's environment.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace Quarnel::Common {
class BuildEnvironment {
 public:
  static constexpr std::string_view ENVIRONMENTS_NAME_FILE = "server_environments";
  static constexpr std::string_view GAMESERVER_ADDRESS = "GAMESERVER_ADDRESS";
  static constexpr std::string_view WSS_ENABLE = "WSS_ENABLE";              // "true": websocket connections use TLS
  static constexpr std::array AllowedList{GAMESERVER_ADDRESS, WSS_ENABLE};  // those that the game knows

  // Read once. An unreadable resource is an error, also for the next one who asks.
  static std::optional<std::string> GetValueOrDefault(std::string_view key);

 private:
  std::optional<std::map<std::string, std::string, std::less<>>> _values;
};
}  // namespace Quarnel::Common
