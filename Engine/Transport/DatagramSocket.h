// A socket for datagrams, or what a test puts in its place.
#pragma once
#include <functional>
#include <memory>
#include "Engine/Transport/Endpoint.h"

namespace eng {
class DatagramSocket {
 public:
  using Take = std::function<void(const Endpoint& from, std::span<const std::uint8_t> datagram)>;
  virtual ~DatagramSocket() = default;
  virtual std::uint16_t port() const = 0;
  virtual bool receive(const Take& take) = 0;  // some of what has come; false when nothing is left
  virtual void send(const DatagramBatch& datagrams) = 0;

  // For a thread that serves the socket: until a datagram has come, and others have had `gather` ms to follow it; until
  // somebody wakes it, or the time is over.
  virtual void wait(int milliseconds, int gather) = 0;
  virtual void wake() = 0;
};
using OpenDatagramSocket = std::function<std::unique_ptr<DatagramSocket>()>;
}  // namespace eng
