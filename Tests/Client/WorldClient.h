// The backend's little world without a network. Requests, replies and events take their time on the engine's clock,
// overtake each other, and get lost when the test wants that.
#pragma once
#include "Api/Client/ApiResponse.h"
#include "Api/Client/UserEventTransformer.h"
#include "Api/StandIn/Accounts.h"
#include "Api/StandIn/Password.h"
#include "Client/AbstractSystem.h"
#include "Engine/Http/Http.h"
#include "Engine/Tasks/Waits.h"
#include "Tests/Api/StandIn/FakeMatchHost.h"

namespace Quarnel::Client {
// Stands in for the client and its three interfaces at once. An operation goes through Send, which
// returns a task at once, while Process carries the request to the accounts and its result back.
// Events take the other way: Tell puts them on the lines of an account, and a Stream reads them
// from there.
class WorldClient final : public IGameClient, IGameAuthApiAsync, IGameApiAsync, ICommonApiAsync {
 public:
  using World = Api::StandIn::World;
  explicit WorldClient(Api::StandIn::MatchHost* host = nullptr)
      : _accounts([this](const std::string& to, const std::string& event) { Tell(to, event); }, host ? host : &matches,
                  Beginning(), TwoPlayers()) {}

  static constexpr std::array<const char*, 2> emails{"marlow@example.org", "other@example.org"};
  static constexpr const char* password = "secret";  // of both
  Api::StandIn::FakeMatchHost matches;
  int requests = 0;                   // so far
  double losses = 0;                  // how likely a request or a reply gets lost
  bool tellsLosses = true;            // at once; otherwise after a while, or something else answers in its place
  std::string lost;                   // the operation whose requests all get lost
  std::string late;                   // the one that a gateway gives up, and that happens up to 20 seconds later
  double slowest = 0.4;               // seconds that each may travel
  std::vector<std::string> refusals;  // what the client was told, so far
  Optional<Instant> stopped;          // the worlds' clock, so that nothing happens by itself

  World& TheWorld(std::size_t of = 0) { return _accounts.Of(ids[of]); }
  Api::StandIn::Accounts& Accounts() { return _accounts; }
  void Advance() { _accounts.Advance(stopped.value_or(eng::now())); }  // happens by itself each second
  // The list is emptied first, so cut lines get no more events. Ending the queue wakes a waiting
  // reader, and isCut discards what is still on its way.
  void CutStreams() {
    for (auto& [account, lines] : _lines)
      for (const auto& line : std::exchange(lines, {})) {
        line->isCut = true;
        line->messages.end();
      }
  }

  void SetAccessToken(Text token) override { _token = token.value_or(""); }
  IGameAuthApiAsync& Auth() override { return *this; }
  IGameApiAsync& Game() override { return *this; }
  ICommonApiAsync& Common() override { return *this; }

 private:
  double Travel() const { return eng::Context::current().random.fraction() * slowest; }
  static double Now() { return eng::Context::current().clock.realTime; }

  // ---- live events
  struct Message {
    std::string text;
    double arrives;
  };
  struct Line {
    eng::Queue<Message> messages;
    double last = 0;  // arrival
    bool isCut = false;
    // An example: a message put at 10.0 that travels 0.4 arrives at 10.4. One put at 10.1 that
    // travels 0.1 would arrive at 10.2 and is held back to 10.4.
    void Put(const std::string& text, double travel) {  // none overtakes the one before
      messages.put({text, last = std::max(last, Now() + travel)});
    }
  };
  class Stream final : public IUserEventStream {
   public:
    explicit Stream(std::shared_ptr<Line> line) : _line(std::move(line)) {}
    Reply<UserEvent> Next() override { return Next(_line); }

   private:
    // Static, with the line passed by value, so that a waiting coroutine keeps the line alive even
    // if its Stream is gone.
    static Reply<UserEvent> Next(std::shared_ptr<Line> line) {
      while (const auto message = co_await line->messages.take()) {
        if (message->arrives > Now())
          co_await eng::realDelay(message->arrives - Now());
        // Messages that map to no event are skipped. The cut is looked at after the delay, since
        // it may have happened during it; null tells the reader that the stream is over.
        const auto event = UserEventTransformer::Map({.name = "", .data = message->text});
        if (line->isCut || event)
          co_return line->isCut ? nullptr : event;
      }
      co_return nullptr;
    }
    const std::shared_ptr<Line> _line;
  };
  std::unique_ptr<IUserEventStream> ProfileEvents() override {
    auto line = std::make_shared<Line>();
    // Without a valid token the stream ends before its first event.
    if (const World* world = _accounts.SignedIn("Bearer " + _token)) {
      _lines[world->Id()].push_back(line);
      line->Put("connected", Travel());
    } else {
      line->messages.end();
    }
    return std::make_unique<Stream>(line);
  }
  void Tell(const std::string& to, const std::string& message) {
    for (const auto& line : _lines[to])
      line->Put(message, Travel());
  }

  // ---- requests
  template <class Result, class F>
  Reply<Result> Send(bool signedIn, const char* operation, F run) {
    ++requests;
    // The first request starts the world's clock; until then nothing advances by itself.
    if (!_life.running())
      _life = Live();
    auto reply = std::make_shared<eng::Completion<DataOf<Result>>>(true);  // a request can't be called back
    // The token is copied now, so a request on its way keeps the one it was sent with. Without a
    // token "Bearer " remains, which is not empty and is therefore refused below.
    Process(reply, signedIn ? "Bearer " + _token : "", operation, std::move(run)).forget();
    return reply->task();
  }
  Task<> Live() {
    for (;;) {
      co_await eng::realDelay(1);
      Advance();
    }
  }
  // Runs to its end, also when nobody waits for the reply any more.
  template <class Data, class F>
  Task<> Process(std::shared_ptr<eng::Completion<Data>> reply, std::string authorization, std::string operation,
                 F run) {
    try {
      co_await TravelOrGetLost();
      if (operation == lost)
        throw eng::HttpError("lost on the way");
      // The client hears of the 504 first, yet the operation is still carried out afterwards, as
      // behind a gateway that stopped waiting.
      if (operation == late) {
        reply->fail(std::make_exception_ptr(ApiException(504, "gateway timeout")));
        co_await eng::realDelay(20 * eng::Context::current().random.fraction());
      }
      // Looked up on arrival and not on sending, so a session that ended in the meantime gets a
      // 401.
      World* world = _accounts.SignedIn(authorization);
      if (!authorization.empty() && !world)
        throw ApiException(401, "not signed in");
      Advance();
      const auto act = [&] {
        // A shared_ptr calls its deleter even for null, so the world advances after the operation
        // too, also when that throws.
        const std::shared_ptr<void> after(nullptr, [this](void*) { Advance(); });
        return run(_accounts, world);
      };
      if constexpr (std::is_void_v<Data>) {
        act();
        // The way back can fail as well: then the operation has happened although the client is
        // told of a failure.
        co_await TravelOrGetLost();
        reply->set();
      } else {
        Data data = act();
        co_await TravelOrGetLost();
        reply->set(std::move(data));
      }
    } catch (const Api::StandIn::Refusal& refusal) {
      // A refusal skips the way back, so it reaches the client without a further delay and can't
      // get lost.
      refusals.push_back(refusal.message);
      const auto body = Api::ToJson(Api::JsonErrorDto{.Message = refusal.message}, Api::JsonMode::Transport);
      reply->fail(std::make_exception_ptr(ApiException(refusal.status, refusal.message, body)));
    } catch (const std::exception&) {
      reply->fail(std::current_exception());
    }
  }
  Task<> TravelOrGetLost() const {
    co_await eng::realDelay(Travel());
    auto& dice = eng::Context::current().random;
    if (!dice.chance(losses))
      co_return;
    // Without tellsLosses, a roll of 0 fails at once like a told loss, 1 looks like a 503, 2 like
    // a reply that can't be read, and 3 fails after 20 seconds.
    switch (tellsLosses ? 0 : dice.below(4)) {
      case 1: throw ApiException(503, "lost on the way");
      case 2: throw eng::JsonError("lost on the way");
      case 3: co_await eng::realDelay(20); [[fallthrough]];
      default: throw eng::HttpError("lost on the way");
    }
  }
  // Passes the argument on if it converts to the parameter's type, and otherwise dereferences it.
  // An optional argument must then hold a value.
  template <class P, class A>
  static P As(const A& argument) {
    if constexpr (std::is_convertible_v<const A&, P>)
      return argument;
    else
      return *argument;
  }
  // Returns what the operation gives if that converts to the expected data; otherwise the
  // operation still runs, and the client gets default data.
  template <class Result, class Part, class R, class... P>
  static DataOf<Result> Run(auto& who, R (Part::*operation)(P...), const auto&... arguments) {
    if constexpr (std::is_convertible_v<R, DataOf<Result>> && !std::is_void_v<R>) {
      return (who.*operation)(As<P>(arguments)...);
    } else {
      (who.*operation)(As<P>(arguments)...);
      return DataOf<Result>();
    }
  }

// The operation headers included below expand this into one override for each operation they list.
// The arguments are captured by copy because the call runs after the journey. The text of Name is
// what lost and late are compared with, so they take it without "Async".
#define OPEN(Result, Name, request, parameters, ...)                                          \
  Reply<Result> Name##Async parameters override {                                             \
    return Send<Result>(false, #Name, [=](Api::StandIn::Accounts& accounts, World*) {         \
      return Run<Result>(accounts, &Api::StandIn::Accounts::Name __VA_OPT__(, ) __VA_ARGS__); \
    });                                                                                       \
  }
// Runs on the world of the signed-in player. The pointer can be dereferenced because Process
// refuses a request with a token that finds no world.
#define SIGNED(Result, Name, request, parameters, ...)                            \
  Reply<Result> Name##Async parameters override {                                 \
    return Send<Result>(true, #Name, [=](Api::StandIn::Accounts&, World* world) { \
      return Run<Result>(*world, &World::Name __VA_OPT__(, ) __VA_ARGS__);        \
    });                                                                           \
  }
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
#undef OPEN
#undef SIGNED

  // The same moment at any time of the day: else a seed would play something else an hour later.
  static Instant Beginning() {
    using namespace std::chrono;
    // Sets the engine's own wall clock, from which later calls of eng::now() go on.
    eng::Context::current().clock.wall = sys_days(2026y / 3 / 4) + 10h;
    return eng::now();
  }
  static constexpr std::array<const char*, 2> ids{"marlow", "other"};
  static Api::StandIn::SavedGame TwoPlayers() {
    // Both players start with the same progress and differ in id and email. The password is hashed
    // once and shared, also by later clients.
    auto one = Api::StandIn::Tables::EstablishedPlayer(eng::now()), other = one;
    other.User.UniqueId = ids[1];
    static const std::string hashed = Api::StandIn::Hashed(password);
    for (std::size_t i = 0; auto* account : {&one, &other}) {
      account->User.Email = emails[i];
      account->User.LoginMethods = {{"email"}};
      // The index moves on here, at its last use for this account; a line that needs it has to
      // stand above.
      account->SignIns = {std::string("email ") + emails[i++]};
      account->Password = hashed;
    }
    return {.Version = 1, .Time = eng::now(), .Accounts = {one, other}};
  }
  std::string _token;
  // Declared before the accounts, whose callback reaches it through Tell, so it is built before
  // them and destroyed after them.
  std::map<std::string, std::vector<std::shared_ptr<Line>>> _lines;  // by account
  Api::StandIn::Accounts _accounts;
  Task<> _life;
};
}  // namespace Quarnel::Client
