// A small HTTP server on a thread of its own. It answers as it is told, also badly, and keeps event streams open.
//
// Strangers may reach it: the neighbourhood with most clients makes room for new ones, no request is longer than the
// operations need, and pictures that many send at once share their memory. Live events go on meanwhile.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Quarnel::Api::StandIn {
struct HttpCall {
  std::string method = {}, target = {}, body = {}, authorization = {};
  std::string address = {};  // of this server, as the client has found it: "10.0.0.5:18080"
  std::string host = {};     // the same, as the client names it: a page of the web may have led a browser here
  bool isLast = false;       // the client wants the connection closed after the answer
  std::string from = {};  // the client's; "127.0.0.1" is this machine. Neighbours in an IPv6 network have one together
};
struct HttpAnswer {
  enum class Way {
    Whole,
    Cut,     // ends in the middle of the body
    Silent,  // never comes
    Stream   // `body` is the first event
  };
  int status = 200;
  std::string body = {};
  Way way = Way::Whole;
  double delay = 0;  // seconds
  std::string contentType = "application/json";
  std::string listener = {};  // of a stream
};

class HttpServer {
 public:
  struct Handler {
    std::function<HttpAnswer(const HttpCall&)> answer;  // called on the server's thread
    // Calls that take long are answered one after the other in a line, on its own thread. Nobody else waits for them.
    enum Line { None, Passwords, Pictures };
    std::function<Line(const HttpCall&)> line = [](const HttpCall&) { return None; };
  };

  // At one of this machine's addresses, or at "0.0.0.0" for all of them; port 0: any free one.
  HttpServer(const std::string& address, std::uint16_t port, Handler handler);
  ~HttpServer();
  std::string Address() const;                           // "127.0.0.1:18080", for clients on this machine
  void Publish(std::string listener, std::string data);  // an event on all of their streams; from any thread
  void CloseStreams();
  void End();  // returns when the last answer has been made: no other thread calls the handler any more

 private:
  class Work;
  std::unique_ptr<Work> _work;
};
}  // namespace Quarnel::Api::StandIn
