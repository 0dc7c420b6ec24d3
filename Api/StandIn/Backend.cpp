#include "Api/StandIn/Backend.h"
#include "Api/Client/Operation.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
template <class Who, class Part, class Result, class... A>
static std::string Run(Who& who, Result (Part::*operation)(A...), CallArguments& in) {
  std::tuple<A...> arguments{in.Take<A>()...};  // braces: from left to right
  const auto run = [&](A&... a) { return (who.*operation)(std::move(a)...); };
  if constexpr (std::is_void_v<Result>) {
    std::apply(run, arguments);
    return "";
  } else {
    return ToJson(std::apply(run, arguments), JsonMode::Transport);
  }
}
std::vector<Backend::Route> Backend::Routes() {
  std::vector<Route> routes;
#define OPEN(Result, Name, request, ...)                                                \
  routes.push_back({request, false, [](Accounts& accounts, World*, CallArguments& in) { \
                      return Run(accounts, &Accounts::Name, in);                        \
                    }});
#define SIGNED(Result, Name, request, ...) \
  routes.push_back(                        \
      {request, true, [](Accounts&, World* world, CallArguments& in) { return Run(*world, &World::Name, in); }});
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
  // "/group/match_offer/accept" would also fit "/group/{unique_id}/accept".
  std::ranges::partition(routes, [](const Route& route) { return route.request.find('{') == std::string::npos; });
  return routes;
}

Backend::Backend(Settings settings)
    : _file(std::move(settings.save), settings.start),
      _accounts([this](const std::string& account, const std::string& event) { _server.Publish(account, event); },
                settings.host, Now(),
                [this] {
                  SavedGame game = _file.Load();
                  _isFresh = game.Accounts.empty();
                  return game;
                }()),
      _server(settings.address, settings.port, [this](const HttpCall& call) { return Answer(call); }) {}
Backend::~Backend() {
  try {
    _file.Save(_accounts.Save());
  } catch (const std::exception& e) {
    eng::logError("The game can't be saved: {}", e.what());
  }
}

// ---- time
Instant Backend::Now() const {
  return std::chrono::time_point_cast<eng::Ticks>(std::chrono::system_clock::now() + _ahead);
}
void Backend::Skip(std::chrono::seconds time) {
  const std::lock_guard lock(_mutex);
  _ahead += time;
  _accounts.Advance(Now());
}
void Backend::Advance() {
  std::unique_lock lock(_mutex);
  const Instant now = Now();
  _accounts.Advance(now);
  if (now < _saved + std::chrono::seconds(1))
    return;
  _saved = now;
  const SavedGame game = _accounts.Save();
  lock.unlock();  // no request waits for the disk
  _file.Save(game);
}
void Backend::InAccounts(const std::function<void(Accounts&)>& act) {
  const std::lock_guard lock(_mutex);
  act(_accounts);
  _accounts.Advance(Now());
}

// ---- faults
void Backend::Fail(std::string path, HttpAnswer answer) {
  const std::lock_guard lock(_mutex);
  _faults.insert(_faults.begin(), {std::move(path), std::move(answer)});
}
void Backend::Delay(double seconds) {
  const std::lock_guard lock(_mutex);
  _delay = seconds;
}
void Backend::Mend() {
  const std::lock_guard lock(_mutex);
  _faults.clear();
  _delay = 0;
}

// ---- answers
static HttpAnswer AnswerToPing(std::string_view delay) {  // "38": after so many milliseconds
  const auto milliseconds = eng::numberIn<int>(delay);
  return {.way = milliseconds ? HttpAnswer::Way::Whole : HttpAnswer::Way::Silent,
          .delay = std::clamp(milliseconds.value_or(0), 0, 10000) / 1000.0};
}
HttpAnswer Backend::Answer(const HttpCall& call) {
  const std::lock_guard lock(_mutex);
  for (const auto& [path, answer] : _faults)
    if (call.target.starts_with(path) &&
        (path.ends_with('/') || call.target.find_first_of("/?", path.size()) == path.size() || call.target == path))
      return answer;
  constexpr std::string_view ping = "/ping/", images = "/images/";
  if (call.target.starts_with(ping))
    return AnswerToPing(std::string_view(call.target).substr(ping.size()));
  if (call.target.starts_with(images)) {
    std::optional<std::string> picture;
    if (call.target.find("..") == call.target.npos)
      picture = _resources.bytes(call.target.substr(1), eng::ResourceKind::Picture);
    return picture ? HttpAnswer{.body = std::move(*picture), .contentType = "image/png"} : HttpAnswer{.status = 404};
  }
  const auto refusal = [&](int status, const std::string& message) {
    return HttpAnswer{.status = status,
                      .body = ToJson(JsonErrorDto{.Message = message, .Path = call.target}, JsonMode::Transport)};
  };
  HttpAnswer answer;
  try {
    answer = AnswerFromWorld(call);
  } catch (const Refusal& refused) {
    answer = refusal(refused.status, refused.message);
  } catch (const std::exception& e) {  // an unreadable body
    answer = refusal(400, e.what());
  }
  answer.delay = _delay;
  return answer;
}
HttpAnswer Backend::AnswerFromWorld(const HttpCall& call) {
  for (const Route& route : _routes)
    if (auto arguments = CallArguments::Of(route.request, call)) {
      World* world = route.signedIn ? _accounts.SignedIn(call.authorization) : nullptr;
      if (route.signedIn && !world)
        throw Refusal{401, "Not signed in"};
      _accounts.address = call.address;
      if (world) {
        world->address = call.address;
        world->Advance(Now());
      }
      if (route.request.starts_with("GET /game/me/events"))
        return {.body = "connected", .way = HttpAnswer::Way::Stream, .listener = world->Id()};
      const std::shared_ptr<void> after(nullptr, [&](void*) {  // also after a refusal
        if (world)
          world->Advance(Now());
      });
      return {.body = route.answer(_accounts, world, *arguments)};
    }
  throw Refusal{404, "There is no such address"};
}
}  // namespace Quarnel::Api::StandIn
