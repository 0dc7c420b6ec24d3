// Ways to carry packets between a server and its clients. `update()` at the start of each frame receives, `flush()` at
// its end sends; neither ever waits for the network. All callbacks run inside `update()`. They may call everything
// here, also stop, connect anew, or drop the last pointer to the transport.
//
// A packet arrives whole or not at all; its bytes are only valid until `received` returns. To send more than
// `maxPacketSize` throws std::length_error.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>

namespace eng {
namespace channel {
inline constexpr int kOrdered = 0;  // all arrive, in their order
inline constexpr int kLoose = 1;    // may get lost, come twice or in another order; a websocket treats them like 0
inline constexpr int kBulk = 2;     // all arrive in their order, but beside channel 0 and without holding it up
}  // namespace channel

// Why a connection ended. The numbers travel.
enum class ConnectionEnd : std::uint8_t {
  Left,
  TimedOut,        // the other side was silent for too long, or has never answered
  Refused,         // the server has no place, or nothing listens there
  UnreadableData,  // the other side broke the protocol
  TooMuchData,     // the other side sends more than is allowed, or takes less than it is sent
  ServerStopped,
  Unreachable,  // no such host, no way there, a line that was cut, or a certificate that does not fit
};
const char* nameOf(ConnectionEnd end);

struct TransportAddress {
  std::string scheme;      // "kcp", "ws", "wss"
  std::string host;        // a name, or an IPv4 or IPv6 address without brackets
  std::uint16_t port = 0;  // 0: the usual one of the scheme
  std::string path = {};
};
// "kcp://[::1]:7777". Without a host it is this machine's name.
std::string serverAddress(const std::string& scheme, std::string host, std::uint16_t port);

// A function that a transport calls. Assigning replaces the one before, and is allowed while that runs.
template <class... Values>
class TransportCallback {
 public:
  template <class F>
  void operator=(F call) {
    call_ = std::make_shared<const std::function<void(Values...)>>(std::move(call));
  }
  void operator()(Values... values) const {
    if (const auto kept = call_)
      (*kept)(values...);
  }

 private:
  std::shared_ptr<const std::function<void(Values...)>> call_;
};

// The most that one packet may hold, and how much to collect in one where there is a choice.
class PacketLimits {
 public:
  virtual std::size_t maxPacketSize(int channel) const = 0;
  virtual std::size_t batchThreshold(int channel) const { return maxPacketSize(channel); }

 protected:
  ~PacketLimits() = default;
};

class ClientTransport : public PacketLimits, public std::enable_shared_from_this<ClientTransport> {
 public:
  virtual ~ClientTransport() = default;
  virtual bool available() const { return true; }  // whether this machine can use it

  // Begins an attempt, which always ends in `connected` or `disconnected`: a name that does not exist is told there
  // too. Throws std::invalid_argument for a scheme that belongs to another transport. Ends an attempt or a connection
  // before it, whose callbacks no longer come.
  virtual void connect(const TransportAddress& to) = 0;
  virtual bool isConnected() const = 0;
  virtual void send(std::span<const std::uint8_t> packet, int channel) = 0;  // nothing without a connection
  // Packets sent before still go out. `disconnected` follows in the next update; without an attempt nothing happens.
  virtual void disconnect() = 0;

  virtual void update() = 0;
  virtual void flush() = 0;

  TransportCallback<> connected;
  TransportCallback<std::span<const std::uint8_t>, int> received;  // packet, channel
  TransportCallback<ConnectionEnd, const std::string&> failed;     // why and in words, just before `disconnected`
  TransportCallback<> disconnected;                                // once for each attempt
};

// Connections are numbered 1, 2, 3, ... and a number is never used again. Each begins as a stranger's, of whom one
// network may have few at a time, and who may send short packets only, until `admit`: see Strangers.h.
class ServerTransport : public PacketLimits, public std::enable_shared_from_this<ServerTransport> {
 public:
  virtual ~ServerTransport() = default;
  virtual bool available() const { return true; }
  virtual void start() = 0;  // throws when it can't, for instance since the port is taken
  virtual void stop() = 0;   // ends all connections without callbacks; nothing when it does not run
  virtual bool active() const = 0;
  virtual std::string address() const = 0;  // for clients, like "kcp://machine:7777"

  // Nothing happens when the connection is gone.
  virtual void admit(std::uint32_t) {}  // it is known now whose it is; nothing to do where no stranger can come
  virtual void send(std::uint32_t connection, std::span<const std::uint8_t> packet, int channel) = 0;
  // Packets sent before still go out. `disconnected` follows in the next update.
  virtual void disconnect(std::uint32_t connection, ConnectionEnd why = ConnectionEnd::Left) = 0;
  // Without the port, so that a client that comes back is known again. Empty once `disconnected` has returned.
  virtual std::string clientAddress(std::uint32_t connection) const = 0;

  virtual void update() = 0;
  virtual void flush() = 0;

  TransportCallback<std::uint32_t> connected;
  TransportCallback<std::uint32_t, std::span<const std::uint8_t>, int> received;
  TransportCallback<std::uint32_t, ConnectionEnd, const std::string&> failed;  // just before `disconnected`
  TransportCallback<std::uint32_t> disconnected;
};
}  // namespace eng
