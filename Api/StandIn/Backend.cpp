/*
 * Answers HTTP calls from the worlds in `_accounts`, under `_mutex`, which only `Beside` lets go
 * in the middle of a call. The server's thread enters through `Answer`, which tries the set faults
 * first, then pings, pictures and pages, and last the table that `Routes` builds from the client's
 * lists of operations. An operation in a player's world runs between two calls of that world's
 * `Advance`, so it finds the present state and its effects are worked off afterwards. The owner
 * calls `Backend::Advance` over and over, which moves the same worlds on and saves a copy about
 * once a second.
 */
#include "Api/StandIn/Backend.h"
#include "Api/Client/Operation.h"
#include "Api/StandIn/Pages.h"
#include "Engine/Base/Log.h"

namespace Quarnel::Api::StandIn {
// The argument types come from the operation's signature, so its parameters must stand in the
// order of the request's `{}` steps and then its keys. Only records and files are read from the
// body, wherever they stand.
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
// Renewing a token is not counted as a try in `_attempts`, unlike the other posts below this path.
static bool IsEntry(std::string_view request) {
  return request.starts_with("POST /game/auth/") && !request.starts_with("POST /game/auth/refresh_token");
}
// Each entry of the included lists becomes a route. One from `OPEN` runs on `Accounts` and gets no
// world; one from `SIGNED` uses its world unchecked, so `AnswerFromWorld` has to refuse a call
// without one first.
std::vector<Backend::Route> Backend::Routes() {
  std::vector<Route> routes;
#define OPEN(Result, Name, request, ...)                                                                  \
  routes.push_back({request, false, IsEntry(request), [](Accounts& accounts, World*, CallArguments& in) { \
                      return Run(accounts, &Accounts::Name, in);                                          \
                    }});
#define SIGNED(Result, Name, request, ...) \
  routes.push_back({request, true, false,  \
                    [](Accounts&, World* world, CallArguments& in) { return Run(*world, &World::Name, in); }});
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
  // "/group/match_offer/accept" would also fit "/group/{unique_id}/accept".
  std::ranges::partition(routes, [](const Route& route) { return route.request.find('{') == std::string::npos; });
  return routes;
}

static HttpServer::Handler::Line LineOf(const HttpCall& call) {
  using Handler = HttpServer::Handler;
  // The first prefix that fits decides, and the target still has its query here.
  constexpr std::pair<std::string_view, Handler::Line> lines[] = {{"/game/auth/sign_in", Handler::Passwords},
                                                                  {"/game/auth/generate_code", Handler::Passwords},
                                                                  {"/game/auth/add_email_auth", Handler::Passwords},
                                                                  {"/game/me/change_password", Handler::Passwords},
                                                                  {codePath, Handler::Passwords},
                                                                  {"/qrcode/recognize", Handler::Pictures}};
  const auto found = std::ranges::find_if(lines, [&](const auto& each) { return call.target.starts_with(each.first); });
  return found != std::end(lines) ? found->second : Handler::None;
}
static Instant ClockTime() { return std::chrono::time_point_cast<eng::Ticks>(std::chrono::system_clock::now()); }
// The worlds never go back. Where the clock has been set back behind them, they count what it has gone on since then.
static Instant TimeAfter(const SavedGame& game) {
  const Instant clock = ClockTime();
  // Saved at world time 12:00 while the clock showed 11:00, and loaded when it shows 11:30: the
  // worlds resume at 12:30. If the clock is even behind the saved `Clock`, the time between is
  // unknown and they resume at 12:00.
  const bool counts = clock < game.Time && game.Clock != Instant() && game.Clock < clock;
  return counts ? game.Time + (clock - game.Clock) : std::max(clock, game.Time);
}
// The order of the members in the class matters: `_file` must exist before the lambda loads from
// it, and `_isFresh` and `_booted` must stand before `_accounts`, or their own initializers would
// overwrite what the lambda sets.
Backend::Backend(Settings settings)
    : _file(std::move(settings.save), settings.start),
      _accounts([this](const std::string& account, const std::string& event) { _server.Publish(account, event); },
                settings.host, ClockTime(),
                [this] {
                  SavedGame game = _file.Load();
                  _isFresh = game.Accounts.empty();
                  // `Now` adds `Uptime` again, so it starts at exactly the time found here and
                  // from then on ignores changes of the clock.
                  _booted = TimeAfter(game) - Uptime();
                  return game;
                }()),
      _server(settings.address, settings.port,
              {.answer = [this](const HttpCall& call) { return Answer(call); }, .line = LineOf}) {
  // The server exists by now and calls `Answer` on its own thread, hence the lock.
  const std::lock_guard lock(_mutex);
  _accounts.beside = [this](const std::function<void()>& work) { Beside(work); };
}
Backend::~Backend() {
  _server.End();  // first: whatever it still confirms is saved as well
  _file.Save(ToSave());
}
std::string Backend::Trouble() {
  const std::lock_guard lock(_mutex);
  return _trouble;
}
// The worlds answer others meanwhile.
void Backend::Beside(const std::function<void()>& work) {
  // The caller must hold the lock, and has to expect changed worlds when this returns. The deleter
  // runs even for a null pointer, so the lock is taken again also when `work` throws.
  _mutex.unlock();
  const std::shared_ptr<void> afterwards(nullptr, [this](void*) { _mutex.lock(); });
  work();
}

// ---- time
eng::Ticks Backend::Uptime() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);  // which also counts while the computer sleeps
  return std::chrono::duration_cast<eng::Ticks>(std::chrono::seconds(time.tv_sec) +
                                                std::chrono::nanoseconds(time.tv_nsec));
}
SavedGame Backend::ToSave() const {
  SavedGame game = _accounts.Save();
  // Pairs the worlds' time with the clock's, from which `TimeAfter` works out how long the game
  // was away.
  game.Clock = ClockTime();
  return game;
}
void Backend::Skip(std::chrono::seconds time) {
  const std::lock_guard lock(_mutex);
  _ahead += time;
  _accounts.Advance(Now());
}
void Backend::Advance() {
  std::unique_lock lock(_mutex);
  _accounts.Advance(Now());
  if (Uptime() < _saved + std::chrono::seconds(1))
    return;
  // Marked before the lock is released, so that the second until the next save counts from here
  // and not from the end of the writing.
  _saved = Uptime();
  const SavedGame game = ToSave();
  lock.unlock();  // no request waits for the disk
  _file.Save(game);
  lock.lock();
  // Copied under the lock, so `Trouble` can answer other threads without touching `_file`, which
  // may be writing.
  _trouble = _file.Trouble();
}
void Backend::InAccounts(const std::function<void(Accounts&)>& act) {
  // `act` must not call back into a method that locks, such as `Skip` or `Fail`: the mutex can't
  // be taken twice by one thread.
  const std::lock_guard lock(_mutex);
  act(_accounts);
  _accounts.Advance(Now());
}

// ---- faults
void Backend::Fail(std::string path, HttpAnswer answer) {
  const std::lock_guard lock(_mutex);
  // `Answer` takes the first fault that fits, so a later one wins over an earlier one, even over
  // one for a narrower path.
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
  // "38" gives 0.038 seconds, "-5" none and "20000" the limit of 10. What is no number is never
  // answered.
  return {.way = milliseconds ? HttpAnswer::Way::Whole : HttpAnswer::Way::Silent,
          .delay = std::clamp(milliseconds.value_or(0), 0, 10000) / 1000.0};
}
static HttpAnswer Show(std::string page, int status = 200) {
  return {.status = status, .body = std::move(page), .contentType = "text/html; charset=utf-8"};
}
// For the player of this machine without a question, for all others with their password.
HttpAnswer Backend::AnswerWithCode(const HttpCall& call) {
  const std::string port = call.address.substr(call.address.rfind(':'));
  // Being on this machine isn't enough: the browser must also have asked for this very address or
  // for localhost with the same port. Under any other host name it gets the sign-in page.
  const bool isFromHere = call.from == "127.0.0.1" && (call.host == call.address || call.host == "localhost" + port);
  if (call.method == "GET" && isFromHere && !call.target.ends_with("?other")) {
    const World& world = _accounts.Playing();
    return Show(CodePage(world.account.User.Nickname.value_or(""), *_accounts.MakeCode(world).Code));
  }
  if (call.method != "POST")
    return Show(SignInPage());
  // The form's body is turned into a query so that `CallArguments` can read it. A form writes a
  // space as "+", which `Decoded` would leave alone, so "Anna+B" becomes "Anna%20B".
  HttpCall form{.method = call.method, .target = std::string(codePath) + "?"};
  for (const char sign : call.body)
    form.target += sign == '+' ? "%20" : std::string(1, sign);
  try {
    CallArguments arguments = *CallArguments::Of("POST " + std::string(codePath) + "?nickname&password", form);
    const LoginCommand who{.Nickname = arguments.Take<Text>(), .Password = arguments.Take<Text>()};
    // Counted before the password is checked. A wrong one throws past `Forget` and so stays
    // counted.
    _attempts.Begin(call.from, Now());
    const std::string code = *_accounts.GenerateAuthCodeByUser(who).Code;
    _attempts.Forget(call.from);
    return Show(CodePage(who.Nickname.value_or(""), code));
  } catch (const Refusal& refusal) {
    return Show(SignInPage(refusal.message), refusal.status);
  }
}
static bool IsBelow(std::string_view target, std::string_view path) {  // or the path itself
  if (!target.starts_with(path))
    return false;
  // "/game/store" covers "/game/store/x" and "/game/store?y", but not "/game/stores". An empty
  // path covers every target that begins with a slash.
  const std::string_view rest = target.substr(path.size());
  return rest.empty() || path.ends_with('/') || rest.starts_with('/') || rest.starts_with('?');
}
// Answers beside the operations: the way to a region, pictures, and pages for a browser.
Optional<HttpAnswer> Backend::AnswerBesideOperations(const HttpCall& call) {
  constexpr std::string_view ping = "/ping/", images = "/images/", transactions = "/transactions/";
  if (call.target.starts_with(ping))
    return AnswerToPing(std::string_view(call.target).substr(ping.size()));
  if (call.target.starts_with(images)) {
    std::optional<std::string> picture;
    // A target with ".." gets 404 without a look into the resources.
    if (call.target.find("..") == call.target.npos)
      picture = _resources.bytes(call.target.substr(1), eng::ResourceKind::Picture);
    return picture ? HttpAnswer{.body = std::move(*picture), .contentType = "image/png"} : HttpAnswer{.status = 404};
  }
  // Compared without the query, since "?other" has to arrive here as well.
  if (call.target.substr(0, call.target.find('?')) == codePath)
    return AnswerWithCode(call);
  if (call.target.starts_with(transactions)) {
    const auto rows = _accounts.Transaction(call.target.substr(transactions.size()));
    return Show(TransactionPage(rows), rows.empty() ? 404 : 200);
  }
  return {};
}
HttpAnswer Backend::Answer(const HttpCall& call) {
  const std::lock_guard lock(_mutex);
  // Faults come before everything else, even pings and pages, and keep their own delay instead of
  // `_delay`.
  for (const auto& [path, answer] : _faults)
    if (IsBelow(call.target, path))
      return answer;
  const auto refusal = [&](int status, const std::string& message) {
    return HttpAnswer{.status = status,
                      .body = ToJson(JsonErrorDto{.Message = message, .Path = call.target}, JsonMode::Transport)};
  };
  HttpAnswer answer;
  try {
    if (const auto plain = AnswerBesideOperations(call))
      return *plain;
    answer = AnswerFromWorld(call);
  } catch (const Refusal& refused) {
    answer = refusal(refused.status, refused.message);
  } catch (const std::runtime_error& e) {  // an unreadable body, or a number that is too large
    answer = refusal(400, e.what());
  } catch (const std::exception& e) {
    // The query stays out of the log, as it can hold what a player has entered.
    eng::logError("{} {} fails: {}", call.method, call.target.substr(0, call.target.find('?')), e.what());
    answer = refusal(500, "The server has made a mistake");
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
      // The route's own `answer` is never run for this one. The stream listens under the world's
      // id, the name by which events are published.
      if (route.request.starts_with("GET /game/me/events"))
        return {.body = "connected", .way = HttpAnswer::Way::Stream, .listener = world->Id()};
      // Runs after the answer's body has been made, so what this `Advance` changes isn't in it.
      const std::shared_ptr<void> after(nullptr, [&](void*) {  // also after a refusal
        if (world)
          world->Advance(Now());
      });
      if (!route.isEntry)
        return {.body = route.answer(_accounts, world, *arguments)};
      _attempts.Begin(call.from, Now());
      // A sign-in to a known account gives its try back. One that adds an account keeps it, as
      // does a refused one, which throws before `Forget`.
      const std::size_t known = _accounts.Count();
      const HttpAnswer answer{.body = route.answer(_accounts, world, *arguments)};
      if (_accounts.Count() == known)
        _attempts.Forget(call.from);
      return answer;
    }
  throw Refusal{404, "There is no such address"};
}
}  // namespace Quarnel::Api::StandIn
