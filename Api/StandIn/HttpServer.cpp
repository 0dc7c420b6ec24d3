#include "Api/StandIn/HttpServer.h"
#include <fmt/format.h>
#include <boost/asio.hpp>
#include <boost/asio/experimental/awaitable_operators.hpp>
#include <boost/beast.hpp>
#include <list>
#include <map>
#include <stdexcept>
#include <thread>
#include "Engine/Base/CrashStack.h"

namespace Quarnel::Api::StandIn {
namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::use_awaitable;
using asio::ip::tcp;
static const auto asResult = asio::as_tuple(use_awaitable);  // of an operation that may fail

// An IPv4 address as such: a server for both kinds tells it as an IPv6 one.
static asio::ip::address Plain(const asio::ip::address& address) {
  return address.is_v6() && address.to_v6().is_v4_mapped()
             ? asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6())
             : address;
}
static std::string AddressOf(const tcp::endpoint& here) {  // "127.0.0.1:18080" or "[::1]:18080"
  const std::string host = here.address().to_string();
  return (here.address().is_v6() ? "[" + host + "]" : host) + ":" + std::to_string(here.port());
}
static std::string NeighbourhoodOf(const asio::ip::address& address) {
  if (address.is_v4())
    return address.to_string();
  return address.is_loopback() ? "127.0.0.1"  // this machine, by both ways
                               : asio::ip::make_network_v6(address.to_v6(), 64).canonical().to_string();
}

class HttpServer::Work {
 public:
  Work(const std::string& address, std::uint16_t port, Handler handler) try
      : _handler(std::move(handler)), _acceptor(_io, {asio::ip::make_address(address), port}) {
    asio::co_spawn(_io, Accept(), asio::detached);
    _thread = std::thread([this] {
      const eng::CrashStack crashStack;
      _io.run();
    });
  } catch (const boost::system::system_error& e) {
    throw std::runtime_error(fmt::format("Nothing can listen at {}:{}: {}", address, port, e.code().message()));
  }
  ~Work() { End(); }
  void End() {
    _io.stop();
    if (_thread.joinable())
      _thread.join();
    for (auto& [line, thread] : _lines) {
      thread.stop();
      thread.join();
    }
  }
  std::string Address() const {
    const tcp::endpoint here = _acceptor.local_endpoint();
    return AddressOf(here.address().is_unspecified() ? tcp::endpoint(asio::ip::address_v4::loopback(), here.port())
                                                     : here);
  }
  void Publish(std::string listener, std::string data) {
    asio::post(_io, [this, listener = std::move(listener), data = "data: " + std::move(data) + "\n\n"] {
      for (Stream& stream : _streams)
        if (stream.listener == listener) {
          stream.unsent += data;
          stream.more.cancel();
          if (stream.unsent.size() > mostUnsent)
            Close(stream.client);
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
  struct Client {
    tcp::socket& socket;
    std::string from = {};   // its neighbourhood
    std::size_t form = 0;    // bytes that its form may take, up to the answer
    bool isSending = false;  // it still comes
  };
  struct Stream {
    std::string listener, from;
    tcp::socket& client;
    asio::steady_timer more;  // cancelled when there is something to do
    std::string unsent = {};
    bool ends = false;
  };
  static constexpr auto never = std::chrono::hours(1000);
  static constexpr std::size_t mostClients = 250, mostStreams = 250;
  static constexpr int mostWaiting = 10;                                       // in a line, of one address
  static constexpr std::size_t largestText = 64 << 10, largestForm = 8 << 20;  // forms carry pictures
  static constexpr std::size_t largestFormsTogether = 64 << 20;
  static constexpr std::size_t mostUnsent = 256 << 10;  // events that a client doesn't read

  asio::awaitable<void> Accept() {
    for (;;) {
      auto [problem, client] = co_await _acceptor.async_accept(asResult);
      if (!problem)
        asio::co_spawn(_io, Serve(std::move(client)), asio::detached);
      if (problem || _clients.size() >= mostClients)
        EndQuietClient();
      if (problem)  // the program can open no more files for now
        co_await asio::steady_timer(_io, std::chrono::milliseconds(100)).async_wait(use_awaitable);
    }
  }
  static void Close(tcp::socket& client) {
    boost::system::error_code ignored;
    client.close(ignored);  // what its routine waits for ends with an error
  }
  // Of the neighbourhood that has most of them, so that a flood pushes out itself.
  void EndQuietClient() {
    std::map<std::string_view, int> counts;
    for (const Client& each : _clients)
      if (each.socket.is_open())
        ++counts[each.from];
    if (counts.empty())
      return EndStream();
    const auto crowd = std::ranges::max_element(counts, {}, [](const auto& entry) { return entry.second; })->first;
    Close(std::ranges::find_if(_clients, [&](const Client& each) {
            return each.socket.is_open() && each.from == crowd;
          })->socket);
  }
  // Of the account and the neighbourhood that have most of them: a flood pushes out itself, also one of many accounts.
  void EndStream() {
    const auto count = [this](const Stream& of) {
      return std::ranges::count(_streams, of.listener, &Stream::listener) +
             std::ranges::count(_streams, of.from, &Stream::from);
    };
    if (const auto one = std::ranges::max_element(_streams, {}, count); one != _streams.end())
      Close(one->client);
  }
  // No when too many are being answered. The largest form that is still being sent makes room for others.
  bool HasRoomFor(Client& client, std::size_t form) {
    client.form = form;
    client.isSending = true;
    for (;;) {
      std::size_t together = 0;
      Client* largest = nullptr;
      for (Client& each : _clients) {
        together += each.form;
        if (&each != &client && each.isSending && each.form > (largest ? largest->form : 0))
          largest = &each;
      }
      if (together <= largestFormsTogether)
        return true;
      if (!largest)
        return false;
      Close(largest->socket);
      largest->form = 0;
    }
  }
  asio::awaitable<void> Serve(tcp::socket client) {
    const auto listed = _clients.insert(_clients.end(), {.socket = client});
    std::shared_ptr<void> end(nullptr, [this, listed](void*) { _clients.erase(listed); });
    try {
      client.set_option(tcp::no_delay(true));
      const tcp::endpoint here = client.local_endpoint();
      const HttpCall any{.address = AddressOf({Plain(here.address()), here.port()}),
                         .from = NeighbourhoodOf(Plain(client.remote_endpoint().address()))};
      listed->from = any.from;
      for (boost::beast::flat_buffer buffer;;) {
        HttpCall call = any;
        if (!co_await Read(*listed, buffer, call))
          co_return;
        _clients.splice(_clients.end(), _clients, listed);
        const HttpAnswer answer = co_await AnswerTo(call);
        listed->form = 0;
        if (answer.way == HttpAnswer::Way::Silent || answer.delay > 0) {
          asio::steady_timer pause(_io, never);
          if (answer.way != HttpAnswer::Way::Silent)
            pause.expires_after(std::chrono::microseconds(std::llround(answer.delay * 1e6)));
          co_await Wait(client, pause);
        }
        if (answer.way == HttpAnswer::Way::Stream) {
          end.reset();
          co_return co_await SendEvents(client, answer, any.from);
        }
        co_await Send(client, answer, call.isLast);
        if (call.isLast || answer.way == HttpAnswer::Way::Cut)
          co_return;
      }
    } catch (const boost::system::system_error&) {  // the other side has gone
    }
  }
  // No when the request is longer than any that somebody needs, or than there is room for.
  asio::awaitable<bool> Read(Client& client, boost::beast::flat_buffer& buffer, HttpCall& call) {
    http::request_parser<http::string_body> parser;
    parser.body_limit(boost::none);
    co_await http::async_read_header(client.socket, buffer, parser, use_awaitable);
    const auto& request = parser.get();
    const bool isForm = request[http::field::content_type].starts_with("multipart/form-data");
    const std::size_t most = isForm ? largestForm : largestText, length = parser.content_length().value_or(most);
    if (length > most || (isForm && !HasRoomFor(client, length))) {
      co_await Send(client.socket, {.status = length > most ? 413 : 503}, true);
      co_await SkipTheRest(client.socket);
      co_return false;
    }
    parser.body_limit(most);  // for a body that doesn't tell its length
    co_await http::async_read(client.socket, buffer, parser, use_awaitable);
    client.isSending = false;
    call.method = request.method_string();
    call.target = request.target();
    call.body = request.body();
    call.authorization = request[http::field::authorization];
    call.host = request[http::field::host];
    call.isLast = !request.keep_alive();
    co_return true;
  }
  // Closed while the client still sends, the connection would break before it has read the answer.
  static asio::awaitable<void> SkipTheRest(tcp::socket& client) {
    client.shutdown(tcp::socket::shutdown_send);
    std::vector<char> skipped(largestText);
    for (std::size_t all = 0; all < 10 * largestForm;)  // the usual end is an error: the client has closed it
      all += co_await client.async_read_some(asio::buffer(skipped), use_awaitable);
  }
  asio::awaitable<HttpAnswer> AnswerTo(const HttpCall& call) {
    const Handler::Line line = _handler.line(call);
    if (line == Handler::None)
      co_return _handler.answer(call);
    const std::pair place(line, call.from);
    int& waiting = _waiting[place];
    if (waiting >= mostWaiting)
      co_return HttpAnswer{.status = 429};
    ++waiting;
    const std::shared_ptr<void> end(nullptr, [&](void*) {
      if (--_waiting[place] == 0)
        _waiting.erase(place);
    });
    const auto answer = [&]() -> asio::awaitable<HttpAnswer> {
      const eng::CrashStack crashStack;
      co_return _handler.answer(call);
    };
    co_return co_await asio::co_spawn(_lines.try_emplace(line, 1).first->second, answer, use_awaitable);
  }
  // Ends with an error when the client goes: it has nothing to say before the answer has come.
  static asio::awaitable<void> Wait(tcp::socket& client, asio::steady_timer& timer) {
    using namespace asio::experimental::awaitable_operators;
    const auto first = co_await (timer.async_wait(asResult) || client.async_wait(tcp::socket::wait_read, asResult));
    if (first.index() == 1)
      throw boost::system::system_error(asio::error::eof);
  }
  static asio::awaitable<void> Send(tcp::socket& client, const HttpAnswer& answer, bool isLast = false) {
    http::response<http::string_body> response(static_cast<http::status>(answer.status), 11, answer.body);
    response.set(http::field::content_type, answer.contentType);
    response.keep_alive(!isLast);
    response.prepare_payload();
    if (answer.way == HttpAnswer::Way::Cut)
      response.content_length(answer.body.size() + 1000);
    co_await http::async_write(client, response, use_awaitable);
  }
  asio::awaitable<void> SendEvents(tcp::socket& client, const HttpAnswer& answer, const std::string& from) {
    const auto listed = _streams.emplace(
        _streams.end(),
        Stream{.listener = answer.listener, .from = from, .client = client, .more = asio::steady_timer(_io)});
    if (_streams.size() > mostStreams)
      EndStream();
    const std::shared_ptr<void> end(nullptr, [this, listed](void*) { _streams.erase(listed); });
    listed->unsent = "HTTP/1.1 200 OK\r\nContent-Type: text/event-stream\r\n\r\ndata: " + answer.body + "\n\n";
    for (;;) {
      while (!listed->unsent.empty()) {
        const std::string events = std::exchange(listed->unsent, {});
        co_await asio::async_write(client, asio::buffer(events), use_awaitable);
      }
      if (listed->ends)
        co_return;
      listed->more.expires_after(never);
      co_await Wait(client, listed->more);
    }
  }

  const Handler _handler;
  std::list<Stream> _streams;
  std::map<std::pair<Handler::Line, std::string>, int> _waiting;  // calls in each line, by where they come from
  std::list<Client> _clients;  // without streams. The one that has been quiet for longest first: it makes room
  asio::io_context _io{1};     // ends what uses the members before it
  std::map<Handler::Line, asio::thread_pool> _lines;  // a thread each
  tcp::acceptor _acceptor;
  std::thread _thread;
};

HttpServer::HttpServer(const std::string& address, std::uint16_t port, Handler handler)
    : _work(std::make_unique<Work>(address, port, std::move(handler))) {}
HttpServer::~HttpServer() = default;
std::string HttpServer::Address() const { return _work->Address(); }
void HttpServer::Publish(std::string listener, std::string data) {
  _work->Publish(std::move(listener), std::move(data));
}
void HttpServer::CloseStreams() { _work->CloseStreams(); }
void HttpServer::End() { _work->End(); }
}  // namespace Quarnel::Api::StandIn
