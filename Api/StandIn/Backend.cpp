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
    : file_(std::move(settings.save), settings.start),
      accounts_([this](const std::string& account, const std::string& event) { server_.Publish(account, event); },
                settings.host, Now(),
                [this] {
                  SavedGame game = file_.Load();
                  isFresh_ = game.Accounts.empty();
                  return game;
                }()),
      server_(settings.address, settings.port, [this](const HttpCall& call) { return Answer(call); }) {}
Backend::~Backend() {
  try {
    file_.Save(accounts_.Save());
  } catch (const std::exception& e) {
    eng::logError("The game can't be saved: {}", e.what());
  }
}

// ---- time
Instant Backend::Now() const {
  return std::chrono::time_point_cast<eng::Ticks>(std::chrono::system_clock::now() + ahead_);
}
void Backend::Skip(std::chrono::seconds time) {
  const std::lock_guard lock(mutex_);
  ahead_ += time;
  accounts_.Advance(Now());
}
void Backend::Advance() {
  std::unique_lock lock(mutex_);
  const Instant now = Now();
  accounts_.Advance(now);
  if (now < saved_ + std::chrono::seconds(1))
    return;
  saved_ = now;
  const SavedGame game = accounts_.Save();
  lock.unlock();  // no request waits for the disk
  file_.Save(game);
}
void Backend::InAccounts(const std::function<void(Accounts&)>& act) {
  const std::lock_guard lock(mutex_);
  act(accounts_);
  accounts_.Advance(Now());
}

// ---- faults
void Backend::Fail(std::string path, HttpAnswer answer) {
  const std::lock_guard lock(mutex_);
  faults_.insert(faults_.begin(), {std::move(path), std::move(answer)});
}
void Backend::Delay(double seconds) {
  const std::lock_guard lock(mutex_);
  delay_ = seconds;
}
void Backend::Mend() {
  const std::lock_guard lock(mutex_);
  faults_.clear();
  delay_ = 0;
}

// ---- answers
static HttpAnswer AnswerToPing(std::string_view delay) {  // "38": after so many milliseconds
  const auto milliseconds = eng::numberIn<int>(delay);
  return {.way = milliseconds ? HttpAnswer::Way::Whole : HttpAnswer::Way::Silent,
          .delay = std::clamp(milliseconds.value_or(0), 0, 10000) / 1000.0};
}
HttpAnswer Backend::Answer(const HttpCall& call) {
  const std::lock_guard lock(mutex_);
  for (const auto& [path, answer] : faults_)
    if (call.target.starts_with(path) &&
        (path.ends_with('/') || call.target.find_first_of("/?", path.size()) == path.size() || call.target == path))
      return answer;
  constexpr std::string_view ping = "/ping/", images = "/images/";
  if (call.target.starts_with(ping))
    return AnswerToPing(std::string_view(call.target).substr(ping.size()));
  if (call.target.starts_with(images)) {
    std::optional<std::string> picture;
    if (call.target.find("..") == call.target.npos)
      picture = resources_.bytes(call.target.substr(1), eng::ResourceKind::Picture);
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
  answer.delay = delay_;
  return answer;
}
HttpAnswer Backend::AnswerFromWorld(const HttpCall& call) {
  for (const Route& route : routes_)
    if (auto arguments = CallArguments::Of(route.request, call)) {
      World* world = route.signedIn ? accounts_.SignedIn(call.authorization) : nullptr;
      if (route.signedIn && !world)
        throw Refusal{401, "Not signed in"};
      accounts_.address = call.address;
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
      return {.body = route.answer(accounts_, world, *arguments)};
    }
  throw Refusal{404, "There is no such address"};
}
}  // namespace Quarnel::Api::StandIn
