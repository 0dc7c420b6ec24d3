// The backend's little world without a network. Requests, replies and events take their time on the engine's clock,
// overtake each other, and get lost when the test wants that.
#pragma once
#include "Api/Client/ApiResponse.h"
#include "Api/Client/UserEventTransformer.h"
#include "Api/StandIn/World.h"
#include "Client/AbstractSystem.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
class WorldClient final : public IGameClient, IGameAuthApiAsync, IGameApiAsync, ICommonApiAsync {
 public:
  using World = Api::StandIn::World;

  int account = 0;       // each of the two has a world of its own
  double losses = 0;     // how likely a request or a reply gets lost
  double slowest = 0.4;  // seconds that each may travel

  World& TheWorld(int of) { return worlds_[of]; }
  World& TheWorld() { return worlds_[account]; }
  void CutStreams() {
    for (auto& lines : lines_)
      for (const auto& line : std::exchange(lines, {})) {
        line->isCut = true;
        line->messages.end();
      }
  }

  void SetAccessToken(Text token) override { token_ = token.value_or(""); }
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
    void Put(const std::string& text, double travel) {  // none overtakes the one before
      messages.put({text, last = std::max(last, Now() + travel)});
    }
  };
  class Stream final : public IUserEventStream {
   public:
    explicit Stream(std::shared_ptr<Line> line) : line_(std::move(line)) {}
    Reply<UserEvent> Next() override { return Next(line_); }

   private:
    static Reply<UserEvent> Next(std::shared_ptr<Line> line) {
      while (const auto message = co_await line->messages.take()) {
        if (message->arrives > Now())
          co_await eng::realDelay(message->arrives - Now());
        const auto event = UserEventTransformer::Map({.name = "", .data = message->text});
        if (line->isCut || event)
          co_return line->isCut ? nullptr : event;
      }
      co_return nullptr;
    }
    const std::shared_ptr<Line> line_;
  };
  std::unique_ptr<IUserEventStream> ProfileEvents() override {
    auto line = std::make_shared<Line>();
    if (TheWorld().Knows("Bearer " + token_)) {
      lines_[account].push_back(line);
      line->Put("connected", Travel());
    } else {
      line->messages.end();
    }
    return std::make_unique<Stream>(line);
  }
  World::Send Tell(int to) {
    return [this, to](const std::string& message) {
      for (const auto& line : lines_[to])
        line->Put(message, Travel());
    };
  }

  // ---- requests
  template <class Result, class F>
  Reply<Result> Send(bool signedIn, F run) {
    auto reply = std::make_shared<eng::Completion<DataOf<Result>>>();
    Process(reply, TheWorld(), signedIn ? "Bearer " + token_ : "", std::move(run)).forget();
    return reply->task();
  }
  // Runs to its end, also when nobody waits for the reply any more.
  template <class Data, class F>
  Task<> Process(std::shared_ptr<eng::Completion<Data>> reply, World& world, std::string authorization, F run) {
    try {
      co_await TravelOrGetLost();
      if (!authorization.empty() && !world.Knows(authorization))
        throw ApiException(401, "not signed in");
      if constexpr (std::is_void_v<Data>) {
        run(world);
        co_await TravelOrGetLost();
        reply->set();
      } else {
        Data data = run(world);
        co_await TravelOrGetLost();
        reply->set(std::move(data));
      }
    } catch (const Api::StandIn::Refusal& refusal) {
      reply->fail(std::make_exception_ptr(ApiException(refusal.status, refusal.message)));
    } catch (const std::exception&) {
      reply->fail(std::current_exception());
    }
  }
  Task<> TravelOrGetLost() const {
    co_await eng::realDelay(Travel());
    if (eng::Context::current().random.chance(losses))
      throw std::runtime_error("lost on the way");
  }
  template <class P, class A>
  static P As(const A& argument) {
    if constexpr (std::is_convertible_v<const A&, P>)
      return argument;
    else
      return *argument;
  }
  template <class Result, class Part, class R, class... P>
  static DataOf<Result> Run(World& world, R (Part::*operation)(P...), const auto&... arguments) {
    if constexpr (std::is_convertible_v<R, DataOf<Result>> && !std::is_void_v<R>) {
      return (world.*operation)(As<P>(arguments)...);
    } else {
      (world.*operation)(As<P>(arguments)...);
      return DataOf<Result>();
    }
  }

#define CALL(signedIn, Result, Name, ...)                                                   \
  {                                                                                         \
    return Send<Result>(signedIn, [=](auto& world) -> DataOf<Result> {                      \
      using W = std::decay_t<decltype(world)>; /* only in a template may its member lack */ \
      if constexpr (requires { &W::Name; })                                                 \
        return Run<Result>(world, &W::Name __VA_OPT__(, ) __VA_ARGS__);                     \
      else                                                                                  \
        throw ApiException(501, #Name " is not built");                                     \
    });                                                                                     \
  }
#define OPEN(Result, Name, request, parameters, ...) \
  Reply<Result> Name##Async parameters override CALL(false, Result, Name, __VA_ARGS__)
#define SIGNED(Result, Name, request, parameters, ...) \
  Reply<Result> Name##Async parameters override CALL(true, Result, Name, __VA_ARGS__)
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
#undef OPEN
#undef SIGNED
#undef CALL

  std::string token_;
  std::array<std::vector<std::shared_ptr<Line>>, 2> lines_;
  std::array<World, 2> worlds_{World(Tell(0), {}), World(Tell(1), {})};
};
}  // namespace Quarnel::Client
