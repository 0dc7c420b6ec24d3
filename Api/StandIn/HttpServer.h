// A small HTTP server on a thread of its own. It answers as it is told, also badly, and keeps event streams open.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Quarnel::Api::StandIn {
struct HttpCall {
  std::string method, target, body, authorization;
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
};

class HttpServer {
 public:
  using Handler = std::function<HttpAnswer(const HttpCall&)>;  // called on the server's thread

  HttpServer(std::uint16_t port, Handler handler);  // on this machine only; port 0: any free one
  ~HttpServer();
  std::uint16_t Port() const;
  void Publish(std::string data);  // an event on every open stream; from any thread
  void CloseStreams();

 private:
  class Work;
  std::unique_ptr<Work> work_;
};
}  // namespace Quarnel::Api::StandIn
