/*
 * Moves datagrams through one UDP socket in batches of up to 64. receive() and send() fill the
 * same arrays of peers, parts and message headers, so the two must not run at the same time. An
 * eventfd beside the socket lets wake() end a wait(), and its count keeps a wake that comes before
 * the wait begins.
 */
#include "Engine/Transport/UdpSocket.h"
#include <arpa/inet.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <system_error>

namespace eng {
namespace {
// Returns the length that the system wants for this family. IPv4 takes the last 4 of the 16 bytes;
// an IPv6 socket gets all 16.
socklen_t write(sockaddr_storage& to, const Endpoint& from, sa_family_t family) {
  if (family == AF_INET) {
    auto& a = reinterpret_cast<sockaddr_in&>(to);
    a = {.sin_family = AF_INET, .sin_port = htons(from.port), .sin_addr = {}, .sin_zero = {}};
    std::memcpy(&a.sin_addr, from.ip.data() + 12, 4);
    return sizeof a;
  }
  auto& a = reinterpret_cast<sockaddr_in6&>(to);
  a = {.sin6_family = AF_INET6,
       .sin6_port = htons(from.port),
       .sin6_flowinfo = 0,
       .sin6_addr = {},
       .sin6_scope_id = from.scope};
  std::memcpy(&a.sin6_addr, from.ip.data(), 16);
  return sizeof a;
}
}  // namespace

UdpSocket::UdpSocket(const Endpoint& at) {
  constexpr int kind = SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC;
  socket_ = ::socket(AF_INET6, kind, 0);
  if (socket_ < 0 && errno == EAFNOSUPPORT)
    socket_ = ::socket(family_ = AF_INET, kind, 0);
  wake_ = ::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
  const int no = 0, size = 4 << 20;
  // Lets the IPv6 socket reach IPv4 peers too, as mapped addresses.
  if (family_ == AF_INET6)
    ::setsockopt(socket_, IPPROTO_IPV6, IPV6_V6ONLY, &no, sizeof no);
  ::setsockopt(socket_, SOL_SOCKET, SO_RCVBUF, &size, sizeof size);
  ::setsockopt(socket_, SOL_SOCKET, SO_SNDBUF, &size, sizeof size);
  sockaddr_storage address{};
  const socklen_t length = write(address, at, family_);
  if (socket_ < 0 || wake_ < 0 || ::bind(socket_, reinterpret_cast<sockaddr*>(&address), length) != 0) {
    // Kept because close() may change errno. No destructor runs after a throw from here, so both
    // descriptors are closed by hand.
    const int error = errno;
    ::close(socket_);
    ::close(wake_);
    throw std::system_error(error, std::generic_category(), "UDP port " + std::to_string(at.port));
  }
}
UdpSocket::~UdpSocket() {
  ::close(socket_);
  ::close(wake_);
}
std::uint16_t UdpSocket::port() const {
  sockaddr_storage address{};
  socklen_t length = sizeof address;
  ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &length);
  return endpointOf(address).port;
}

bool UdpSocket::receive(const Take& take) {
  // The system overwrites lengths and flags, so the headers are set anew for each call.
  for (std::size_t i = 0; i < kAtOnce; ++i) {
    parts_[i] = {&memory_[i * kLongest], kLongest};
    messages_[i] = {{&peers_[i], sizeof peers_[i], &parts_[i], 1, nullptr, 0, 0}, 0};
  }
  const int count = ::recvmmsg(socket_, messages_.data(), kAtOnce, MSG_DONTWAIT, nullptr);
  // A datagram of more than 1500 bytes comes cut off and is dropped. A failed call, -1, counts as
  // none.
  for (std::size_t i = 0; i < static_cast<std::size_t>(std::max(0, count)); ++i)
    if (!(messages_[i].msg_hdr.msg_flags & MSG_TRUNC))
      take(endpointOf(peers_[i]), {&memory_[i * kLongest], messages_[i].msg_len});
  // An error tells that some earlier datagram did not arrive; others may wait behind it.
  return count == kAtOnce || (count < 0 && errno != EAGAIN && errno != EBADF);
}
void UdpSocket::send(const DatagramBatch& datagrams) {
  for (auto next = datagrams.begin(); next != datagrams.end();) {
    unsigned count = 0;
    for (; count < kAtOnce && next != datagrams.end(); ++count, ++next) {
      const auto bytes = datagrams[*next];
      parts_[count] = {const_cast<std::uint8_t*>(bytes.data()), bytes.size()};
      messages_[count] = {{&peers_[count], write(peers_[count], next->peer, family_), &parts_[count], 1, nullptr, 0, 0},
                          0};
    }
    for (unsigned sent = 0; sent < count;) {  // one that can't be sent must not stop the others
      const int done = ::sendmmsg(socket_, &messages_[sent], count - sent, MSG_DONTWAIT);
      // Of 10, a first call may send 3 and the next return -1: then index 3 is skipped and the
      // rest go on from 4.
      sent += static_cast<unsigned>(std::max(1, done));
    }
  }
}

void UdpSocket::wait(int milliseconds, int gather) {
  std::array<pollfd, 2> all{{{wake_, POLLIN, 0}, {socket_, POLLIN, 0}}};
  ::poll(all.data(), all.size(), milliseconds);
  // When datagrams alone ended the wait, up to `gather` milliseconds more let others join them,
  // unless wake() comes.
  if (!all[0].revents && all[1].revents)
    ::poll(all.data(), 1, gather);
  // Reading sets the count back to 0, else the next wait would return at once.
  std::uint64_t count;
  if (all[0].revents && ::read(wake_, &count, sizeof count) < 0)
    return;
}
void UdpSocket::wake() {
  const std::uint64_t one = 1;
  if (::write(wake_, &one, sizeof one) < 0)
    return;  // it is awake already
}
}  // namespace eng
