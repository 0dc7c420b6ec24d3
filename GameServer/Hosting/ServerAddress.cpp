#include "GameServer/Hosting/ServerAddress.h"
#include <stdexcept>
#include "Engine/Application/CommandLine.h"
#include "Engine/Transport/Kcp/KcpServer.h"
#include "Engine/Transport/Websocket/WebsocketServer.h"
#include "GameServer/Network/MultiplexTransportFixed.h"

namespace Quarnel::GameServer {
const char* ServerAddress::Help() {
  return "  --host=10.0.0.5      the address to listen at; all of this machine when left out\n"
         "  --kcp=7777 --ws=7778 the ports for reliable UDP and for websockets\n"
         "  --certificate=FILE --key=FILE   PEM files, for websockets over TLS\n";
}
bool ServerAddress::Set(std::string_view option, const std::string& value) {
  const eng::CommandLineOption given{std::string(option), value};
  if (option == "host")
    host = value;
  else if (option == "kcp")
    kcpPort = given.port();
  else if (option == "ws")
    webSocketPort = given.port();
  else if (option == "certificate")
    certificateFile = value;
  else if (option == "key")
    keyFile = value;
  else
    return false;
  return true;
}
void ServerAddress::Check() const {
  if (certificateFile.empty() != keyFile.empty())
    throw std::invalid_argument("--certificate=FILE and --key=FILE go together: nothing is encrypted with one of them");
}
std::shared_ptr<eng::ServerTransport> ServerAddress::Transport() const {
  return std::make_shared<MultiplexTransportFixed>(std::vector<std::shared_ptr<eng::ServerTransport>>{
      std::make_shared<eng::KcpServer>(eng::KcpServer::Options{.host = host, .port = kcpPort}),
      std::make_shared<eng::WebsocketServer>(eng::WebsocketServer::Options{
          .host = host, .port = webSocketPort, .certificateFile = certificateFile, .keyFile = keyFile})});
}
}  // namespace Quarnel::GameServer
