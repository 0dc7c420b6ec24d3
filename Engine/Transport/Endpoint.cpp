/*
 * Converts between the system's socket addresses, text and Endpoint, whose 16 bytes hold both IP
 * families in one form. Text goes through getaddrinfo into a sockaddr_storage and from there
 * through endpointOf(), while host() goes the other way.
 */
#include "Engine/Transport/Endpoint.h"
#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/in.h>
#include <algorithm>
#include <cstring>
#include <memory>

namespace eng {
static constexpr std::array<std::uint8_t, 12> kIpv4{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xff, 0xff};

bool Endpoint::isIpv4() const { return std::ranges::equal(kIpv4, std::span(ip).first(12)); }
std::string Endpoint::host() const {
  std::array<char, INET6_ADDRSTRLEN> text{};
  const bool v4 = isIpv4();
  ::inet_ntop(v4 ? AF_INET : AF_INET6, v4 ? ip.data() + 12 : ip.data(), text.data(), text.size());
  return text.data();
}
Endpoint endpointOf(const sockaddr_storage& address) {
  Endpoint e;
  if (address.ss_family == AF_INET6) {
    const auto& a = reinterpret_cast<const sockaddr_in6&>(address);
    std::memcpy(e.ip.data(), &a.sin6_addr, 16);
    e.scope = a.sin6_scope_id;
    e.port = ntohs(a.sin6_port);
  } else if (address.ss_family == AF_INET) {
    const auto& a = reinterpret_cast<const sockaddr_in&>(address);
    std::ranges::copy(kIpv4, e.ip.begin());
    std::memcpy(e.ip.data() + 12, &a.sin_addr, 4);
    e.port = ntohs(a.sin_port);
  }
  // An address of another family leaves all fields zero.
  return e;
}
std::optional<Endpoint> numericEndpoint(const std::string& host, std::uint16_t port) {
  if (host.empty())
    return Endpoint{.port = port};
  addrinfo wanted{};
  // With this flag getaddrinfo asks no name server and so doesn't wait; a name simply fails.
  wanted.ai_flags = AI_NUMERICHOST;
  wanted.ai_socktype = SOCK_DGRAM;
  addrinfo* found = nullptr;
  if (::getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0)
    return {};
  const std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> owner(found, ::freeaddrinfo);
  sockaddr_storage address{};
  std::memcpy(&address, found->ai_addr, found->ai_addrlen);
  Endpoint result = endpointOf(address);
  // getaddrinfo was given no service, so the port has to be filled in here.
  result.port = port;
  return result;
}
}  // namespace eng
