#pragma once
#include <memory>
#include <string>
#include "Engine/Transport/Transport.h"

namespace Quarnel::GameServer {
// The address at which a match server listens, over reliable UDP and websockets at once.
struct ServerAddress {
  std::string host;  // all of this machine when empty
  std::uint16_t kcpPort = 7777, webSocketPort = 7778;
  std::string certificateFile, keyFile;  // PEM; with them the websocket server speaks TLS

  bool Set(std::string_view option, const std::string& value);  // of a command line; false: it is another's
  void Check() const;                                           // after all options: an error if one lacks another
  static const char* Help();                                    // a line for each
  std::shared_ptr<eng::ServerTransport> Transport() const;
};
}  // namespace Quarnel::GameServer
