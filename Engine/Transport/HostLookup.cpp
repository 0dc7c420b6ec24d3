/*
 * Turns a host into at most eight endpoints: numbers are converted inside the constructor, and
 * anything else goes to a detached thread that shares only the state with the object.
 */
#include "Engine/Transport/HostLookup.h"
#include <netdb.h>
#include <cstring>
#include <thread>

namespace eng {
static std::vector<Endpoint> lookUp(const std::string& host, std::uint16_t port) {
  addrinfo wanted{};
  wanted.ai_flags = AI_ADDRCONFIG;
  // Without a socket type, getaddrinfo would list an address once for each type.
  wanted.ai_socktype = SOCK_DGRAM;
  addrinfo* first = nullptr;
  if (::getaddrinfo(host.c_str(), nullptr, &wanted, &first) != 0)
    return {};
  const std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> owner(first, ::freeaddrinfo);
  std::vector<Endpoint> found;
  for (const addrinfo* a = first; a && found.size() < 8; a = a->ai_next) {
    sockaddr_storage address{};
    std::memcpy(&address, a->ai_addr, a->ai_addrlen);
    found.push_back(endpointOf(address));
    found.back().port = port;
  }
  return found;
}

HostLookup::HostLookup(std::string host, std::uint16_t port) {
  if (const auto numeric = host.empty() ? std::nullopt : numericEndpoint(host, port)) {
    state_->found = {*numeric};
    state_->done = true;
    return;
  }
  std::thread([state = state_, host = std::move(host), port] {
    state->found = lookUp(host, port);
    // Set last: this atomic store publishes the list, so whoever sees done() may read found()
    // without a lock.
    state->done = true;
  }).detach();
}
}  // namespace eng
