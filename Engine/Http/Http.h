// Requests and event streams over HTTP. A thread of its own does all the work of the network; what has arrived waits
// for `update`, which the frame loop's network stage calls once a frame.
//
//   const HttpReply reply = co_await the<Http>().send({.address = "https://example.org/flag.png", .redirects = 5});
//
// Tests replace it: a class derived from Http that overrides `send` and `listen` never touches the network.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>
#include "Engine/Tasks/Queue.h"

namespace eng {
struct HttpHeader {
  std::string name, value;
};
struct HttpPart {  // of a form
  std::string field, fileName, contentType, content;
};
struct HttpProgress {
  std::int64_t received = 0;
  std::int64_t length = -1;  // of the whole body; -1 while unknown
};
// Nothing is sent beside what stands here and what HTTP demands.
struct HttpRequest {
  std::string method = "GET";
  std::string address;
  std::vector<HttpHeader> headers = {};
  std::optional<std::string> body = {};
  std::vector<HttpPart> parts = {};  // when there are any, they are the body, as multipart/form-data
  int redirects = 0;                 // how many to follow
  bool files = false;                // also reads a file at a file:// address: the reply has the status 200
  bool completes = false;            // once begun it runs to its end, though the one who waits may be cancelled
  std::function<void(HttpProgress)> progress = {};  // called by `update`, until the task has ended
};
struct HttpReply {
  int status = 0;
  std::string body = {};
};
struct HttpEvent {
  std::string name, data;
};

// No whole reply: not reached, too slow, cut off, too large.
struct HttpError : std::runtime_error {
  explicit HttpError(const std::string& text, int status = 0, bool unsent = false)
      : std::runtime_error(text), status(status), unsent(unsent) {}
  int status;   // 0 when there was no answer that counts
  bool unsent;  // the other side has seen nothing of the request; otherwise it may have done what it was asked for
};

struct HttpSettings {
  double connecting = 20, exchange = 60;  // seconds; an event stream must begin within the latter, then it has no limit
  std::size_t largestReply = 64 << 20, largestEvent = 1 << 20;
  double frame = 0.004;           // seconds that `update` may take; it always hands over at least one reply or event
  std::string certificates = {};  // a file of authorities in place of the system's, or of that in SSL_CERT_FILE
};

class HttpThread;
struct HttpArrival;
enum class HttpWish;

class Http {
 public:
  explicit Http(HttpSettings settings = {});
  Http(const Http&) = delete;
  virtual ~Http();  // all that is under way ends as cancelled

  // Any status is a reply; without a whole one the task fails with an HttpError. An address or header that can't be
  // sent fails it with std::invalid_argument. Cancelling the task closes the connection. Only GET and HEAD may reach
  // the other side twice.
  virtual Task<HttpReply> send(HttpRequest request);

  // Opens a stream of Server-Sent Events, which closes once nobody holds the queue. The queue ends with the stream, and
  // with an HttpError unless the server has ended it. It never opens again by itself.
  virtual std::shared_ptr<Queue<HttpEvent>> listen(HttpRequest request);

  void update();

  // For programs without a frame loop: waits until `update` has something to do, or returns false after `seconds`.
  bool wait(double seconds);

 private:
  struct Exchange {  // with either a reply or events
    std::optional<Completion<HttpReply>> reply = {};
    std::function<void(HttpProgress)> progress = {};
    std::shared_ptr<Queue<HttpEvent>> events = {};
    bool isWanted() const { return reply ? reply->task().running() : events.use_count() > 1; }
    void fail(std::exception_ptr why) const { reply ? reply->fail(why) : events->end(why); }
  };
  std::uint64_t begin(HttpRequest request, HttpWish wish);
  void abortUnwanted();
  void tellProgress();
  void deliver(HttpArrival arrival);
  const HttpSettings settings_;
  std::unique_ptr<HttpThread> thread_;  // from the first request on
  std::map<std::uint64_t, Exchange> exchanges_;
  std::uint64_t last_ = 0;
  bool ends_ = false;
};
}  // namespace eng
