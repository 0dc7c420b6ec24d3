// The client's half of the handshake. Each step is repeated until the server shows that it went on, and the hello goes
// to all addresses of the host: the first one that answers is the server.
#pragma once
#include "Engine/Transport/Kcp/KcpControl.h"

namespace eng {
class KcpClientHandshake {
 public:
  KcpClientHandshake(std::uint64_t nonce, std::uint32_t now) : nonce_(nonce), next_(now) {}
  void restart(std::uint32_t now);  // the server has forgotten us
  // The conversation, when this was its acceptance.
  std::optional<std::uint32_t> take(const KcpControl& answer, const Endpoint& from, std::uint32_t now);
  void flush(std::uint32_t now, std::span<const Endpoint> addresses, DatagramBatch& out);

 private:
  std::uint64_t nonce_;
  std::uint32_t next_, cookieAt_ = 0;
  std::optional<KcpControl> cookie_;
  Endpoint server_;  // who gave it
};
}  // namespace eng
