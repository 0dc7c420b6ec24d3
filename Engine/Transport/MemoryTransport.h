// One server and any number of clients in one process and thread, with a line between them as bad as a test wants it.
// The ends own the line together, so they may go in any order, and each may live in an engine of its own. The engines'
// real time drives it; the same seed gives the same losses.
//
//   MemoryTransport memory;
//   server.start(memory.server());
//   client.start(memory.client(), {"memory", "server"});
#pragma once
#include "Engine/Transport/Transport.h"

namespace eng {
struct MemoryLine {       // each way; shares are from 0 to 1, times in seconds
  double delay = 0;       // of every packet
  double jitter = 0;      // up to so much more
  double loss = 0;        // share of loose packets; others are sent again and come later by `resend`, maybe repeatedly
  double reordered = 0;   // share of loose packets that come later by `resend`, behind others
  double duplicates = 0;  // share of loose packets
  double resend = 0.05;
};

class MemoryTransport {
 public:
  explicit MemoryTransport(std::uint64_t seed = 1);
  std::shared_ptr<ServerTransport> server() const;  // always the same one
  // A new one, which the server sees under this address.
  std::shared_ptr<ClientTransport> client(std::string address = "127.0.0.1") const;
  MemoryLine& line() const;  // may change at any time, for what is sent from then on
  void cut() const;          // ends all connections as a dead line does: both sides time out

 private:
  struct Wire;
  class Server;
  class Client;
  std::shared_ptr<Wire> wire_;
  std::shared_ptr<Server> server_;
};
}  // namespace eng
