#include "GameServer/Network/MultiplexTransportFixed.h"
#include <algorithm>
#include <stdexcept>
#include "Engine/Base/Log.h"

namespace Quarnel::GameServer {
using Transports = std::vector<std::shared_ptr<eng::ServerTransport>>;

MultiplexTransportFixed::MultiplexTransportFixed(Transports all) : transports(std::move(all)) {
  if (transports.empty())
    throw std::invalid_argument("Multiplex transport requires at least 1 underlying transport");
}
bool MultiplexTransportFixed::available() const {
  return std::ranges::any_of(transports, [](auto& t) { return t->available(); });
}
bool MultiplexTransportFixed::active() const {
  return std::ranges::all_of(transports, [](auto& t) { return t->active(); });
}
std::string MultiplexTransportFixed::address() const { return transports[0]->address(); }
std::string MultiplexTransportFixed::ToString() const {
  std::string all;
  for (auto& transport : transports)
    all += (all.empty() ? "" : "\n") + transport->address();
  return all;
}
void MultiplexTransportFixed::start() {
  try {
    for (std::size_t i = 0; i < transports.size(); ++i) {
      listen(i);
      transports[i]->start();
    }
  } catch (...) {
    stop();
    throw;
  }
  for (auto& transport : transports)
    eng::logNotice("Listening at {}", transport->address());
}
void MultiplexTransportFixed::stop() {
  for (auto& transport : transports)
    transport->stop();
}

// ---- numbers
const MultiplexTransportFixed::Base* MultiplexTransportFixed::find(std::uint32_t connection) const {
  const auto it = _connectionIdToBase.find(connection);
  return it == _connectionIdToBase.end() ? nullptr : &it->second;
}
std::uint32_t MultiplexTransportFixed::find(const Base& base) const {
  const auto it = _baseToConnectionId.find(base);
  return it == _baseToConnectionId.end() ? 0 : it->second;
}
void MultiplexTransportFixed::listen(std::size_t index) {
  eng::ServerTransport& transport = *transports[index];
  transport.connected = [this, index](std::uint32_t id) {
    const std::uint32_t connection = ++_connectionIdCounter;
    _connectionIdToBase[connection] = {index, id};
    _baseToConnectionId[{index, id}] = connection;
    connected(connection);
  };
  transport.received = [this, index](std::uint32_t id, std::span<const std::uint8_t> packet, int channel) {
    if (const std::uint32_t connection = find({index, id}))
      received(connection, packet, channel);
  };
  transport.failed = [this, index](std::uint32_t id, eng::ConnectionEnd why, const std::string& words) {
    if (const std::uint32_t connection = find({index, id}))
      failed(connection, why, words);
  };
  transport.disconnected = [this, index](std::uint32_t id) {
    const std::uint32_t connection = find({index, id});
    if (!connection)
      return;
    disconnected(connection);  // first: a listener may ask for its address
    _connectionIdToBase.erase(connection);
    _baseToConnectionId.erase({index, id});
  };
}

// ---- passed on
std::size_t MultiplexTransportFixed::maxPacketSize(int channel) const {
  std::size_t smallest = transports[0]->maxPacketSize(channel);
  for (auto& transport : transports)
    smallest = std::min(smallest, transport->maxPacketSize(channel));
  return smallest;
}
std::size_t MultiplexTransportFixed::batchThreshold(int channel) const {
  std::size_t smallest = transports[0]->batchThreshold(channel);
  for (auto& transport : transports)
    smallest = std::min(smallest, transport->batchThreshold(channel));
  return smallest;
}
void MultiplexTransportFixed::admit(std::uint32_t connection) {
  if (const Base* base = find(connection))
    transports[base->transport]->admit(base->id);
}
void MultiplexTransportFixed::send(std::uint32_t connection, std::span<const std::uint8_t> packet, int channel) {
  if (const Base* base = find(connection))
    transports[base->transport]->send(base->id, packet, channel);
}
void MultiplexTransportFixed::disconnect(std::uint32_t connection, eng::ConnectionEnd why) {
  if (const Base* base = find(connection))
    transports[base->transport]->disconnect(base->id, why);
}
std::string MultiplexTransportFixed::clientAddress(std::uint32_t connection) const {
  const Base* base = find(connection);
  return base ? transports[base->transport]->clientAddress(base->id) : "";
}
void MultiplexTransportFixed::update() {
  const auto self = weak_from_this().lock();  // a callback may drop this transport
  for (auto& transport : transports)
    transport->update();
}
void MultiplexTransportFixed::flush() {
  for (auto& transport : transports)
    transport->flush();
}
}  // namespace Quarnel::GameServer
