// A UDP socket for IPv6 and IPv4 alike that moves many datagrams with one call to the system.
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include "Engine/Transport/DatagramSocket.h"

namespace eng {
class UdpSocket final : public DatagramSocket {
 public:
  // Listens at `at`, where port 0 is any free one. Throws std::system_error.
  explicit UdpSocket(const Endpoint& at);
  UdpSocket(const UdpSocket&) = delete;
  ~UdpSocket() override;
  std::uint16_t port() const override;
  bool receive(const Take& take) override;
  void send(const DatagramBatch& datagrams) override;
  void wait(int milliseconds, int gather) override;
  void wake() override;

 private:
  static constexpr std::size_t kAtOnce = 64, kLongest = 1500;
  int socket_ = -1, wake_ = -1;
  sa_family_t family_ = AF_INET6;  // AF_INET where the system has no IPv6
  std::vector<std::uint8_t> memory_ = std::vector<std::uint8_t>(kAtOnce * kLongest);
  std::array<sockaddr_storage, kAtOnce> peers_;
  std::array<iovec, kAtOnce> parts_;
  std::array<mmsghdr, kAtOnce> messages_;
};
}  // namespace eng
