// One websocket, plain or over TLS: a binary message is a packet, both ways. All of it happens while its io_context is
// polled, which the frame loop does.
#pragma once
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <functional>
#include "Engine/Transport/Transport.h"

namespace eng {
class WebsocketLink : public std::enable_shared_from_this<WebsocketLink> {
 public:
  // Knows its kind of executor; to find it out each time would take memory for every packet.
  using Socket = boost::asio::basic_stream_socket<boost::asio::ip::tcp, boost::asio::io_context::executor_type>;
  // Plain without a context for TLS. Times are in seconds.
  static std::shared_ptr<WebsocketLink> make(Socket socket, boost::asio::ssl::context* tls, double now);
  virtual ~WebsocketLink() = default;

  virtual void accept() = 0;                          // the handshake as a server,
  virtual void connect(const std::string& host) = 0;  // or as a client, with a certificate that has to fit the host
  bool isOpen() const { return open_; }               // it is done

  // Gets each packet, from the first call of `read` on and while `listens` is true. What comes else waits for another
  // `read`, and the other side with it.
  std::function<void(std::span<const std::uint8_t>)> received;
  bool listens = false;
  virtual void read() = 0;

  virtual void takeAtMost(std::size_t bytes) = 0;               // in a packet; more ends it
  virtual void send(std::span<const std::uint8_t> packet) = 0;  // throws std::length_error beyond kMostWebsocketPacket
  // Each once a frame: before anything is read, and after it.
  void setTime(double now) { now_ = now; }
  virtual void checkTimes() = 0;

  // Packets sent before still go out, for at most a second. `failure` says in words what went wrong, unless somebody
  // wanted the end.
  void end(ConnectionEnd why, std::string failure = {});
  bool ended() const { return ended_; }
  ConnectionEnd why() const { return why_; }
  const std::string& failure() const { return failure_; }
  bool closed() const { return closed_; }  // nothing is left to be done

 protected:
  explicit WebsocketLink(double now) : now_(now) {}
  virtual void close() = 0;
  bool open_ = false, ended_ = false, closed_ = false;
  ConnectionEnd why_{};
  std::string failure_;
  double now_, endedAt_ = 0;
};
}  // namespace eng
