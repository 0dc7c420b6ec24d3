#include "Api/StandIn/HttpServer.h"
#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <deque>
#include <list>
#include <thread>

namespace Quarnel::Api::StandIn {
namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::use_awaitable;
using asio::ip::tcp;

class HttpServer::Work {
 public:
  Work(const std::string& address, std::uint16_t port, Handler handler)
      : _handler(std::move(handler)), _acceptor(_io, {asio::ip::make_address(address), port}) {
    asio::co_spawn(_io, Accept(), asio::detached);
    _thread = std::thread([this] { _io.run(); });
  }
  ~Work() {
    _io.stop();
    _thread.join();
  }
  std::uint16_t Port() const { return _acceptor.local_endpoint().port(); }
  void Publish(std::string listener, std::string data) {
    asio::post(_io, [this, listener = std::move(listener), data = "data: " + std::move(data) + "\n\n"] {
      for (Stream& stream : _streams)
        if (stream.listener == listener) {
          stream.unsent.push_back(data);
          stream.more.cancel();
        }
    });
  }
  void CloseStreams() {
    asio::post(_io, [this] {
      for (Stream& stream : _streams) {
        stream.ends = true;
        stream.more.cancel();
      }
    });
  }

 private:
  struct Stream {
    std::string listener;
    asio::steady_timer more;  // cancelled when there is something to do
    std::deque<std::string> unsent = {};
    bool ends = false;
  };
  static constexpr auto never = std::chrono::hours(1000);
  static constexpr std::size_t largestBody = 64 << 20;

  asio::awaitable<void> Accept() {
    for (;;)
      asio::co_spawn(_io, Serve(co_await _acceptor.async_accept(use_awaitable)), asio::detached);
  }
  asio::awaitable<void> Serve(tcp::socket socket) {
    try {
      socket.set_option(tcp::no_delay(true));
      const std::string here =
          socket.local_endpoint().address().to_string() + ":" + std::to_string(socket.local_endpoint().port());
      for (boost::beast::flat_buffer buffer;;) {
        http::request_parser<http::string_body> parser;
        parser.body_limit(largestBody);
        co_await http::async_read(socket, buffer, parser, use_awaitable);
        const auto& request = parser.get();
        const HttpAnswer answer = _handler({std::string(request.method_string()), std::string(request.target()),
                                            request.body(), std::string(request[http::field::authorization]), here});
        if (answer.way == HttpAnswer::Way::Silent)
          co_await asio::steady_timer(_io, never).async_wait(use_awaitable);
        if (answer.delay > 0)
          co_await asio::steady_timer(_io, std::chrono::microseconds(std::llround(answer.delay * 1e6)))
              .async_wait(use_awaitable);
        if (answer.way == HttpAnswer::Way::Stream) {
          co_await SendEvents(socket, answer);
          co_return;
        }
        http::response<http::string_body> response(static_cast<http::status>(answer.status), 11, answer.body);
        response.set(http::field::content_type, answer.contentType);
        response.prepare_payload();
        if (answer.way == HttpAnswer::Way::Cut)
          response.content_length(answer.body.size() + 1000);
        co_await http::async_write(socket, response, use_awaitable);
        if (answer.way == HttpAnswer::Way::Cut)
          co_return;
      }
    } catch (const boost::system::system_error&) {  // the other side has gone
    }
  }
  asio::awaitable<void> SendEvents(tcp::socket& socket, const HttpAnswer& answer) {
    const auto listed =
        _streams.emplace(_streams.end(), Stream{.listener = answer.listener, .more = asio::steady_timer(_io)});
    const std::shared_ptr<void> end(nullptr, [this, listed](void*) { _streams.erase(listed); });
    listed->unsent = {"HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n\r\n", "data: " + answer.body + "\n\n"};
    for (;;) {
      while (!listed->unsent.empty()) {
        co_await asio::async_write(socket, asio::buffer(listed->unsent.front()), use_awaitable);
        listed->unsent.pop_front();
      }
      if (listed->ends)
        co_return;
      listed->more.expires_after(never);
      co_await listed->more.async_wait(asio::as_tuple(use_awaitable));
    }
  }

  const Handler _handler;
  std::list<Stream> _streams;
  asio::io_context _io{1};  // ends what uses the members before it
  tcp::acceptor _acceptor;
  std::thread _thread;
};

HttpServer::HttpServer(const std::string& address, std::uint16_t port, Handler handler)
    : _work(std::make_unique<Work>(address, port, std::move(handler))) {}
HttpServer::~HttpServer() = default;
std::uint16_t HttpServer::Port() const { return _work->Port(); }
void HttpServer::Publish(std::string listener, std::string data) {
  _work->Publish(std::move(listener), std::move(data));
}
void HttpServer::CloseStreams() { _work->CloseStreams(); }
}  // namespace Quarnel::Api::StandIn
