// Several transports as one: their connections share one row of numbers, so that nobody behind it sees which one a
// player uses.
#pragma once
#include <map>
#include <vector>
#include "Engine/Transport/Transport.h"

namespace Quarnel::GameServer {
class MultiplexTransportFixed final : public eng::ServerTransport {
 public:
  explicit MultiplexTransportFixed(std::vector<std::shared_ptr<eng::ServerTransport>> transports);

  bool available() const override;  // one of them is
  void start() override;            // all or none
  void stop() override;
  bool active() const override;          // all are
  std::string address() const override;  // of the first
  std::string ToString() const;          // the addresses of all, one a line
  std::size_t maxPacketSize(int channel) const override;
  std::size_t batchThreshold(int channel) const override;
  void admit(std::uint32_t connection) override;
  void send(std::uint32_t connection, std::span<const std::uint8_t> packet, int channel) override;
  void disconnect(std::uint32_t connection, eng::ConnectionEnd why) override;
  std::string clientAddress(std::uint32_t connection) const override;
  void update() override;
  void flush() override;

 private:
  struct Base {
    std::size_t transport;
    std::uint32_t id;  // there
    auto operator<=>(const Base&) const = default;
  };
  void listen(std::size_t index);
  const Base* find(std::uint32_t connection) const;
  std::uint32_t find(const Base& base) const;  // 0: never seen
  std::vector<std::shared_ptr<eng::ServerTransport>> transports;
  std::map<std::uint32_t, Base> _connectionIdToBase;
  std::map<Base, std::uint32_t> _baseToConnectionId;
  std::uint32_t _connectionIdCounter = 0;
};
}  // namespace Quarnel::GameServer
