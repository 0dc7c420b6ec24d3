// Several transports as one, for a client: each address is reached by the first one that knows its scheme. The server's
// side is MultiplexTransportFixed.
#pragma once
#include <vector>
#include "Engine/Transport/Transport.h"

namespace Quarnel::GameServer {
class MultiplexClientTransport final : public eng::ClientTransport {
 public:
  using Transports = std::vector<std::shared_ptr<eng::ClientTransport>>;
  explicit MultiplexClientTransport(Transports all) : _transports(std::move(all)) {}

  bool available() const override;  // one of them is
  void connect(const eng::TransportAddress& to) override;
  bool isConnected() const override { return _chosen && _chosen->isConnected(); }
  std::size_t maxPacketSize(int channel) const override;
  std::size_t batchThreshold(int channel) const override;
  void send(std::span<const std::uint8_t> packet, int channel) override;
  void disconnect() override;
  void update() override;
  void flush() override;

 private:
  void listen(eng::ClientTransport& transport);
  const Transports _transports;
  std::shared_ptr<eng::ClientTransport> _chosen;  // by the last address; none before
};
}  // namespace Quarnel::GameServer
