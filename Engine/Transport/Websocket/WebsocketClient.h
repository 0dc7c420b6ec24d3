// The client for websockets: the scheme "ws", or "wss" over TLS. Paths are not used.
#pragma once
#include "Engine/Transport/Transport.h"
#include "Engine/Transport/Websocket/WebsocketServer.h"

namespace eng {
class WebsocketClient final : public ClientTransport {
 public:
  // Trusts the system's certificates, those in the file that the variable SSL_CERT_FILE names, and those in `trusted`,
  // a text in PEM.
  explicit WebsocketClient(std::string trusted = {}) : trusted_(std::move(trusted)) {}
  ~WebsocketClient() override { retire(); }

  void connect(const TransportAddress& to) override;
  bool isConnected() const override;
  std::size_t maxPacketSize(int) const override { return kMostWebsocketPacket; }
  std::size_t batchThreshold(int) const override { return kWebsocketBatch; }
  void send(std::span<const std::uint8_t> packet, int channel) override;
  void disconnect() override;
  void update() override;
  void flush() override;

 private:
  struct Session;  // one attempt, and the connection that came of it
  void receive(Session& session);
  void retire();
  std::string trusted_;
  std::shared_ptr<Session> session_;
};
}  // namespace eng
