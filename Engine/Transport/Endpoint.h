// The address and port of a program in the network, and datagrams with those that they come from or go to.
#pragma once
#include <sys/socket.h>
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace eng {
struct Endpoint {
  std::array<std::uint8_t, 16> ip{};  // IPv6; IPv4 stands in it as ::ffff:a.b.c.d
  std::uint32_t scope = 0;            // the network card of a link-local address
  std::uint16_t port = 0;
  bool operator==(const Endpoint&) const = default;
  bool isIpv4() const;
  std::string host() const;  // without the port; IPv4 as people write it
};
Endpoint endpointOf(const sockaddr_storage& address);
// Of an address in numbers; "" is every address of this machine.
std::optional<Endpoint> numericEndpoint(const std::string& host, std::uint16_t port);

// Datagrams one behind the other in the same memory, which stays for the next ones.
class DatagramBatch {
 public:
  struct Item {
    Endpoint peer;
    std::size_t from, size;
  };
  void add(const Endpoint& peer, std::span<const std::uint8_t> datagram) {
    items_.push_back({peer, bytes_.size(), datagram.size()});
    bytes_.insert(bytes_.end(), datagram.begin(), datagram.end());
  }
  void extendLast(std::span<const std::uint8_t> more) {
    items_.back().size += more.size();
    bytes_.insert(bytes_.end(), more.begin(), more.end());
  }
  std::span<const std::uint8_t> operator[](const Item& item) const { return {bytes_.data() + item.from, item.size}; }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  std::size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  void add(const DatagramBatch& others) {
    for (const Item& item : others)
      add(item.peer, others[item]);
  }
  void clear() {
    items_.clear();
    bytes_.clear();
  }

 private:
  std::vector<Item> items_;
  std::vector<std::uint8_t> bytes_;
};
}  // namespace eng
