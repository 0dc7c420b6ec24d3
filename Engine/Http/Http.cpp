/*
 * Keeps the frame loop's side of each exchange under a number, while a thread of its own does the
 * transfers. `begin` hands a request to that thread, and `update` takes what came back out of the
 * inbox and passes it to the waiting task or queue by that number. `exchanges_` is touched only on
 * this side, so it needs no lock.
 */
#include "Engine/Http/Http.h"
#include <cmath>
#include "Engine/Http/HttpThread.h"

namespace eng {
Http::Http(HttpSettings settings) : settings_(std::move(settings)) {}
Http::~Http() {
  // Whoever is told of the end below may try to send again; `begin` then throws instead of
  // starting a new thread.
  ends_ = true;
  thread_.reset();
  while (!exchanges_.empty())
    exchanges_.extract(exchanges_.begin()).mapped().fail(std::make_exception_ptr(Cancelled()));
}
std::uint64_t Http::begin(HttpRequest request, HttpWish wish) {
  if (ends_)
    throw Cancelled();
  // Throws before the thread learns of the request; `send` and `listen` turn that into a failed
  // task or queue.
  HttpTransfer::check(request);
  if (!thread_)
    thread_ = std::make_unique<HttpThread>(settings_);
  thread_->begin(++last_, std::move(request), wish);
  return last_;
}

Task<HttpReply> Http::send(HttpRequest request) {
  Completion<HttpReply> reply(request.completes);
  Task<HttpReply> task = reply.task();
  auto progress = std::exchange(request.progress, {});  // what it holds must not end on the other thread
  try {
    const std::uint64_t exchange = begin(std::move(request), progress ? HttpWish::ReplyAndProgress : HttpWish::Reply);
    exchanges_.emplace(exchange, Exchange{.reply = std::move(reply), .progress = std::move(progress)});
  } catch (...) {
    reply.fail(std::current_exception());
  }
  return task;
}
std::shared_ptr<Queue<HttpEvent>> Http::listen(HttpRequest request) {
  auto events = std::make_shared<Queue<HttpEvent>>();
  request.progress = {};
  request.headers.push_back({"Accept", "text/event-stream"});
  request.headers.push_back({"Cache-Control", "no-cache"});
  try {
    // The entry is made after the thread has begun, yet no arrival can miss it: arrivals wait in
    // the inbox until `update` delivers them.
    exchanges_.emplace(begin(std::move(request), HttpWish::Events), Exchange{.events = events});
  } catch (...) {
    events->end(std::current_exception());
  }
  return events;
}

void Http::update() {
  if (!thread_)
    return;
  abortUnwanted();
  // Progress comes before the arrivals, since a reply removes the exchange and its callback.
  tellProgress();
  const Clock& clock = Context::current().clock;
  // A tick is a ten-millionth of a second: 0.004 seconds are 40000 ticks.
  const std::int64_t end = clock.ticks() + std::llround(settings_.frame * 1e7);
  do {
    std::optional<HttpArrival> arrival = thread_->inbox.take();
    if (!arrival)
      return;
    deliver(std::move(*arrival));
  } while (clock.ticks() < end);
}
void Http::abortUnwanted() {
  std::erase_if(exchanges_, [this](const auto& entry) {
    const bool unwanted = !entry.second.isWanted();
    if (unwanted)
      thread_->abort(entry.first);
    return unwanted;
  });
}
void Http::tellProgress() {
  // Looked up and asked anew for each one, because an earlier callback may have cancelled this
  // task.
  for (const auto& [id, progress] : thread_->inbox.takeProgress())
    if (const auto found = exchanges_.find(id); found != exchanges_.end() && found->second.isWanted())
      found->second.progress(progress);
}
void Http::deliver(HttpArrival arrival) {
  const auto found = exchanges_.find(arrival.exchange);
  if (found == exchanges_.end())
    return;
  if (HttpEvent* event = std::get_if<HttpEvent>(&arrival.what)) {
    const auto events = found->second.events;
    events->put(std::move(*event));
    return;
  }
  // Taken out of the map before anyone is told, so that the entry is gone if they begin or end
  // other exchanges.
  const Exchange exchange = std::move(exchanges_.extract(found).mapped());
  if (const HttpError* error = std::get_if<HttpError>(&arrival.what))
    exchange.fail(std::make_exception_ptr(*error));
  else if (exchange.reply)
    exchange.reply->set(std::get<HttpReply>(std::move(arrival.what)));
  else
    exchange.events->end();
}
bool Http::wait(double seconds) { return thread_ && thread_->inbox.wait(seconds); }
}  // namespace eng
