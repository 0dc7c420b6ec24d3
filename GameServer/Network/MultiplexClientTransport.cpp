#include "GameServer/Network/MultiplexClientTransport.h"
#include <algorithm>
#include <stdexcept>
#include <utility>

namespace Quarnel::GameServer {
bool MultiplexClientTransport::available() const {
  return std::ranges::any_of(_transports, [](auto& t) { return t->available(); });
}
void MultiplexClientTransport::listen(eng::ClientTransport& transport) {
  transport.connected = [this] { connected(); };
  transport.received = [this](std::span<const std::uint8_t> packet, int channel) { received(packet, channel); };
  transport.failed = [this](eng::ConnectionEnd why, const std::string& words) { failed(why, words); };
  transport.disconnected = [this] { disconnected(); };
}
void MultiplexClientTransport::connect(const eng::TransportAddress& to) {
  for (auto& transport : _transports) {
    if (!transport->available())
      continue;
    try {
      transport->connect(to);
    } catch (const std::invalid_argument&) {  // the scheme is another's
      continue;
    }
    listen(*transport);
    if (const auto before = std::exchange(_chosen, transport); before && before != transport) {
      before->disconnect();
      before->flush();
    }
    return;
  }
  throw std::invalid_argument("No transport suitable for this platform");
}

// ---- passed on
std::size_t MultiplexClientTransport::maxPacketSize(int channel) const {
  return (_chosen ? _chosen : _transports.at(0))->maxPacketSize(channel);
}
std::size_t MultiplexClientTransport::batchThreshold(int channel) const {
  return (_chosen ? _chosen : _transports.at(0))->batchThreshold(channel);
}
void MultiplexClientTransport::send(std::span<const std::uint8_t> packet, int channel) {
  if (_chosen)
    _chosen->send(packet, channel);
}
void MultiplexClientTransport::disconnect() {
  if (_chosen)
    _chosen->disconnect();
}
void MultiplexClientTransport::update() {
  const auto self = weak_from_this().lock();  // a callback may drop this transport
  if (const auto chosen = _chosen)
    chosen->update();
}
void MultiplexClientTransport::flush() {
  if (_chosen)
    _chosen->flush();
}
}  // namespace Quarnel::GameServer
