/*
 * Carries packets as binary websocket messages over plain TCP or TLS, with one template for both.
 * The handshakes lead to opened(). Reads run in a chain from readPart() over partRead() to
 * deliver() and back, writes from write() to written() until the queue is empty. Each operation
 * holds a pointer to the link, which so outlives it. An end goes through end(), which keeps the
 * first reason and calls close(); cut() closes the socket. Timeouts compare with now_, so they
 * need a fresh time before checkTimes().
 */
#include "Engine/Transport/Websocket/WebsocketLink.h"
#include <algorithm>
#include <boost/asio/bind_allocator.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include "Engine/Tasks/Task.h"
#include "Engine/Transport/RecyclingQueue.h"
#include "Engine/Transport/Websocket/WebsocketServer.h"

namespace eng {
namespace {
namespace beast = boost::beast;
namespace websocket = beast::websocket;
namespace ssl = boost::asio::ssl;
using Error = boost::system::error_code;

constexpr double kHandshakeTime = 5, kPatience = 10, kPingAfter = 2.5, kCloseTime = 1;  // seconds
constexpr std::size_t kMostQueued = 8'000'000, kUsualBuffer = 65'536;
// ServerStopped, number 5, travels as 4005. Websockets leave the codes from 4000 on to private
// use.
constexpr std::uint16_t kFirstCode = 4000;  // of close codes; the number of a ConnectionEnd is added

// For what the library keeps while an operation runs.
template <class T>
struct ReusedMemory {
  using value_type = T;
  ReusedMemory() = default;
  // The library allocates types of its own, so ReusedMemory<void> has to convert to their
  // allocators.
  template <class U>
  ReusedMemory(const ReusedMemory<U>&) {}
  T* allocate(std::size_t count) { return static_cast<T*>(takeTaskMemory(count * sizeof(T))); }
  void deallocate(T* memory, std::size_t count) { giveTaskMemory(memory, count * sizeof(T)); }
  bool operator==(const ReusedMemory&) const = default;
};

using Tcp = WebsocketLink::Socket;

// Next is the layer below the websocket: Tcp, or a TLS stream over it.
template <class Next>
class LinkOver final : public WebsocketLink {
  static constexpr bool kSecure = !std::is_same_v<Next, Tcp>;

 public:
  template <class... A>
  explicit LinkOver(double now, A&&... a) : WebsocketLink(now), stream_(std::forward<A>(a)...) {
    const auto never = websocket::stream_base::none();
    stream_.set_option(websocket::stream_base::timeout{never, never, false});  // the frame loop looks at the time
    stream_.read_message_max(kMostWebsocketPacket);
    stream_.auto_fragment(false);
    stream_.binary(true);
    // Pings, pongs and closes are signs of life too, so a line without packets stays up.
    stream_.control_callback([this](websocket::frame_type, beast::string_view) { heardAt_ = now_; });
    Error ignored;
    socket().set_option(boost::asio::ip::tcp::no_delay(true), ignored);
  }

  // ---- handshakes
  void accept() override {
    if constexpr (kSecure)
      stream_.next_layer().async_handshake(ssl::stream_base::server, then(&LinkOver::acceptUpgrade));
    else
      acceptUpgrade();
  }
  void connect(const std::string& host) override {
    host_ = host;
    if constexpr (kSecure) {
      auto& tls = stream_.next_layer();
      tls.set_verify_mode(ssl::verify_peer);
      // Returns 0 unless the host is an IP address, which the certificate must then contain. A
      // name is checked by SSL_set1_host instead, and also told to the server, which may have a
      // certificate for each of its names.
      if (!X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(tls.native_handle()), host.c_str())) {  // a name
        SSL_set_tlsext_host_name(tls.native_handle(), host.c_str());
        SSL_set1_host(tls.native_handle(), host.c_str());
      }
      tls.async_handshake(ssl::stream_base::client, then(&LinkOver::askForUpgrade));
    } else
      askForUpgrade();
  }

  // ---- packets
  void read() override {
    // A whole packet may be left from a time when nobody listened. Otherwise this starts the chain
    // of reads, once; from then on it keeps itself going.
    if (waiting_)
      deliver();
    else if (!std::exchange(reading_, true))
      readPart();
  }
  void takeAtMost(std::size_t bytes) override { stream_.read_message_max(bytes); }
  void send(std::span<const std::uint8_t> packet) override {
    if (packet.size() > kMostWebsocketPacket)
      throw std::length_error("a packet of " + std::to_string(packet.size()) + " bytes is too long for a websocket");
    if (ended_)
      return;
    // The library needs the bytes until they are written, so they stay in the queue. When that
    // grows, its vectors are moved and keep their memory, so a running write still finds its
    // bytes.
    refill(queue_.push(), packet);
    queuedBytes_ += packet.size();
    if (queuedBytes_ > kMostQueued)
      end(ConnectionEnd::TooMuchData, "the other side takes less than it is sent");
    else if (!writing_)
      write();
  }

  // Last heard at 10: a ping goes out after 12.5, another some 2.5 seconds later if the first has
  // been written, and after 20 the link times out. Once ended, the other side has 1 second to
  // answer the farewell.
  void checkTimes() override {
    if (ended_) {
      if (now_ > endedAt_ + kCloseTime)
        cut();
    } else if (!open_) {
      if (now_ > since_ + kHandshakeTime)
        end(ConnectionEnd::TimedOut, "the other side does not finish its greeting");
    } else if (now_ > heardAt_ + kPatience)
      end(ConnectionEnd::TimedOut, "nothing was heard for 10 seconds");
    else if (now_ > std::max(heardAt_, pingedAt_) + kPingAfter && !std::exchange(pinging_, true)) {
      pingedAt_ = now_;
      stream_.async_ping({}, then(&LinkOver::pinged));
    }
  }

 private:
  auto& socket() { return beast::get_lowest_layer(stream_); }
  auto then(void (LinkOver::*next)()) {  // what follows an operation; keeps this alive until then
    return boost::asio::bind_allocator(
        ReusedMemory<void>(),
        [this, self = shared_from_this(), next](Error error, auto...) { error ? lost(error) : (this->*next)(); });
  }
  void acceptUpgrade() { stream_.async_accept(then(&LinkOver::opened)); }
  void askForUpgrade() {
    const bool ipv6 = host_.find(':') != host_.npos;
    stream_.async_handshake(ipv6 ? "[" + host_ + "]" : host_, "/", then(&LinkOver::opened));
  }
  void opened() {
    open_ = true;
    heardAt_ = now_;
    if (ended_)
      close();
  }
  void pinged() { pinging_ = false; }

  void readPart() { stream_.async_read_some(buffer_, kUsualBuffer, then(&LinkOver::partRead)); }
  // A message may come in parts. Each refreshes heardAt_, so a long packet on a slow line does not
  // time out.
  void partRead() {
    heardAt_ = now_;
    if (!stream_.is_message_done())
      return readPart();
    if (!stream_.got_binary())
      return end(ConnectionEnd::UnreadableData, "a text came where packets are expected");
    // No further read begins while a packet waits, so at most one is held here and TCP slows the
    // sender down.
    waiting_ = true;
    deliver();
  }
  void deliver() {
    if (!listens || ended_)
      return;
    // Cleared before the callback, so that a read() from inside it does not deliver the same
    // packet again.
    waiting_ = false;
    heardAt_ = now_;  // it may have come long ago, before a slow frame
    struct ReadOn {   // also when the packet's reader throws
      LinkOver& link;
      // The packet's bytes lie in buffer_, so they go after the callback. Memory beyond 65536
      // bytes is given back, so that one long packet does not hold it for good.
      ~ReadOn() {
        link.buffer_.consume(link.buffer_.size());
        if (link.buffer_.capacity() > kUsualBuffer)
          link.buffer_.shrink_to_fit();
        if (!link.ended_)
          link.readPart();
      }
    } readOn{*this};
    const auto bytes = buffer_.cdata();
    received({static_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
  }

  void write() {
    writing_ = true;
    stream_.async_write(boost::asio::buffer(queue_.front()), then(&LinkOver::written));
  }
  // The front may leave the queue now that the library is done with it. After an end the rest of
  // the queue still goes out before the farewell, as long as checkTimes() does not cut it off.
  void written() {
    writing_ = false;
    queuedBytes_ -= queue_.front().size();
    if (queue_.front().capacity() > kUsualBuffer)
      queue_.front() = {};
    queue_.pop();
    if (!queue_.empty())
      write();
    else if (ended_)
      close();
  }

  // ---- the end
  std::string faultOfCertificate() {  // none: empty
    long fault = X509_V_OK;
    if constexpr (kSecure)
      fault = SSL_get_verify_result(stream_.next_layer().native_handle());
    if (fault == X509_V_ERR_HOSTNAME_MISMATCH || fault == X509_V_ERR_IP_ADDRESS_MISMATCH)
      return "The certificate is not for " + host_;
    return fault == X509_V_OK ? ""
                              : std::string("The certificate isn't trusted: ") + X509_verify_cert_error_string(fault);
  }
  // Goes from the special to the general: message_too_big is of the websocket category too, so it
  // is asked for before that. A bad certificate shows as a failed TLS handshake, so its fault is
  // looked up before the error's own message is used.
  void lost(Error error) {
    if (ended_)
      return;
    const std::uint16_t code = stream_.reason().code;
    if (error == websocket::error::closed || code != websocket::close_code::none) {  // or our answer did not arrive
      // 4001 becomes TimedOut. 1001 or 4007 lies outside 4000 to 4006 and counts as Left, without
      // a text.
      const bool ours = code >= kFirstCode && code <= kFirstCode + static_cast<int>(ConnectionEnd::Unreachable);
      const auto why = ours ? ConnectionEnd(code - kFirstCode) : ConnectionEnd::Left;
      end(why, why == ConnectionEnd::Left ? "" : std::string("the other side says: ") + nameOf(why));
    } else if (error == websocket::error::message_too_big || error == websocket::error::buffer_overflow)
      end(ConnectionEnd::TooMuchData, "a packet is too long");
    else if (error == websocket::error::upgrade_declined)
      end(ConnectionEnd::Refused, "the server takes no websockets");
    else if (error.category() == make_error_code(websocket::error::closed).category())
      end(ConnectionEnd::UnreadableData, error.message());
    else if (const std::string fault = faultOfCertificate(); !fault.empty())
      end(ConnectionEnd::Unreachable, fault);
    else if (error == beast::http::error::end_of_stream || error == boost::asio::error::eof)
      end(ConnectionEnd::Unreachable, "the other side has gone");
    else
      end(ConnectionEnd::Unreachable, error.message());
    cut();
  }
  void close() override {
    // Before the handshake is done no close frame can be sent.
    if (!open_)
      return cut();
    // A running write has to finish first: written() calls this again once the queue is empty.
    // closing_ keeps a second farewell from starting.
    if (writing_ || std::exchange(closing_, true))
      return;
    websocket::close_reason reason(static_cast<std::uint16_t>(kFirstCode + static_cast<int>(why_)));
    reason.reason = nameOf(why_);
    stream_.async_close(reason, [this, self = shared_from_this()](Error) { cut(); });
  }
  void cut() {
    Error ignored;
    socket().close(ignored);
    closed_ = true;
  }

  websocket::stream<Next> stream_;
  std::string host_;
  beast::flat_buffer buffer_;
  RecyclingQueue<std::vector<std::uint8_t>> queue_;
  std::size_t queuedBytes_ = 0;
  bool reading_ = false, waiting_ = false, writing_ = false, pinging_ = false, closing_ = false;
  double since_ = now_, heardAt_ = since_, pingedAt_ = since_;
};
}  // namespace

std::shared_ptr<WebsocketLink> WebsocketLink::make(Socket socket, ssl::context* tls, double now) {
  if (tls)
    return std::make_shared<LinkOver<beast::ssl_stream<Tcp>>>(now, std::move(socket), *tls);
  return std::make_shared<LinkOver<Tcp>>(now, std::move(socket));
}
void WebsocketLink::end(ConnectionEnd why, std::string failure) {
  if (std::exchange(ended_, true))
    return;
  why_ = why;
  failure_ = std::move(failure);
  endedAt_ = now_;
  // Comes last, since it sends why_ and since written() looks at ended_ to know that a farewell is
  // due.
  close();
}
}  // namespace eng
