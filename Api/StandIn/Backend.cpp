#include "Api/StandIn/Backend.h"
#include "Api/Client/Operation.h"

namespace Quarnel::Api::StandIn {
template <class Part, class Result, class... A>
static std::string Run(World& world, Result (Part::*operation)(A...), CallArguments& in) {
  std::tuple<A...> arguments{in.Take<A>()...};  // braces: from left to right
  const auto run = [&](A&... a) { return (world.*operation)(std::move(a)...); };
  if constexpr (std::is_void_v<Result>) {
    std::apply(run, arguments);
    return "";
  } else {
    return ToJson(std::apply(run, arguments), JsonMode::Transport);
  }
}
std::vector<Backend::Route> Backend::Routes() {
  std::vector<Route> routes;
#define ROUTE(signedIn, Name, request)                                                                      \
  routes.push_back({request, signedIn, [](auto& world, CallArguments& in) -> std::string {                  \
                      using W = std::decay_t<decltype(world)>; /* only in a template may its member lack */ \
                      if constexpr (requires { &W::Name; })                                                 \
                        return Run(world, &W::Name, in);                                                    \
                      else                                                                                  \
                        throw Refusal{501, #Name " is not built"};                                          \
                    }});
#define OPEN(Result, Name, request, ...) ROUTE(false, Name, request)
#define SIGNED(Result, Name, request, ...) ROUTE(true, Name, request)
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
  // "/group/match_offer/accept" would also fit "/group/{unique_id}/accept".
  std::ranges::partition(routes, [](const Route& route) { return route.request.find('{') == std::string::npos; });
  return routes;
}

Backend::Backend(std::uint16_t port, MatchPlace place)
    : world_([this](std::string event) { server_.Publish(std::move(event)); }, std::move(place)),
      server_(port, [this](const HttpCall& call) { return Answer(call); }) {
  (*this)->pingAddress = Address() + "/";
}
void Backend::Fail(std::string path, HttpAnswer answer) {
  const std::lock_guard lock(mutex_);
  faults_.insert(faults_.begin(), {std::move(path), std::move(answer)});
}
void Backend::Mend() {
  const std::lock_guard lock(mutex_);
  faults_.clear();
}

HttpAnswer Backend::Answer(const HttpCall& call) {
  const std::lock_guard lock(mutex_);
  for (const auto& [path, answer] : faults_)
    if (call.target.starts_with(path) &&
        (path.ends_with('/') || call.target.find_first_of("/?", path.size()) == path.size() || call.target == path))
      return answer;
  const auto refusal = [&](int status, const std::string& message) {
    return HttpAnswer{status, ToJson(JsonErrorDto{.Message = message, .Path = call.target}, JsonMode::Transport)};
  };
  try {
    return AnswerFromWorld(call);
  } catch (const Refusal& refused) {
    return refusal(refused.status, refused.message);
  } catch (const std::exception& e) {  // an unreadable body
    return refusal(400, e.what());
  }
}
HttpAnswer Backend::AnswerFromWorld(const HttpCall& call) {
  for (const Route& route : routes_)
    if (auto arguments = CallArguments::Of(route.request, call)) {
      if (route.signedIn && !world_.Knows(call.authorization))
        throw Refusal{401, "not signed in"};
      if (route.request.starts_with("GET /game/me/events"))
        return {.body = "connected", .way = HttpAnswer::Way::Stream};
      return {.body = route.answer(world_, *arguments)};
    }
  throw Refusal{404, "no such address"};
}
}  // namespace Quarnel::Api::StandIn
