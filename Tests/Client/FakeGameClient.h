// A backend that writes down what it is asked, and answers when the test says so: also calls that have been cancelled.
//
//   EXPECT_EQ(backend.asked, Calls({"ProfileGet", "GetMeTanks 0 20"}));
//   backend.Answer("ProfileGet", UserDto{.Gold = 5});
#pragma once
#include <any>
#include "Api/Client/ClientUtils.h"
#include "Client/AbstractSystem.h"
#include "Engine/Tasks/Queue.h"

namespace Quarnel::Client {
using Calls = std::vector<std::string>;

class FakeGameClient final : public IGameClient, IGameAuthApiAsync, IGameApiAsync, ICommonApiAsync {
 public:
  Calls asked;                                                  // and not answered yet
  std::vector<std::string> tokens;                              // that were set; "" for none
  std::vector<std::shared_ptr<eng::Queue<UserEvent>>> streams;  // of live events, as they were opened

  // The oldest call of this name, with these arguments if any are given.
  template <IsRecord R>
  void Answer(const std::string& call, R reply) {
    Take<eng::Shared<R>>(call).set(eng::Shared<R>(std::move(reply)));
  }
  template <IsRecord R>
  void AnswerNone(const std::string& call) {
    Take<eng::Shared<R>>(call).set(eng::Shared<R>());
  }
  void Answer(const std::string& call, Any reply) { Take<Any>(call).set(std::move(reply)); }
  void Answer(const std::string& call) { Take<void>(call).set(); }
  template <class Result>
  void Fail(const std::string& call, std::exception_ptr failure = {}) {
    Take<DataOf<Result>>(call).fail(failure ? failure : std::make_exception_ptr(std::runtime_error(call + " fails")));
  }

  void FailAny(const std::string& call, std::exception_ptr failure) {  // whatever it gives
    const auto at = Find(call);
    const auto fail = _fails[static_cast<std::size_t>(at - asked.begin())];
    Remove(at);
    fail(failure);
  }

  void SetAccessToken(Text token) override { tokens.push_back(token.value_or("")); }
  IGameAuthApiAsync& Auth() override { return *this; }
  IGameApiAsync& Game() override { return *this; }
  ICommonApiAsync& Common() override { return *this; }

 private:
  class Stream final : public IUserEventStream {
   public:
    explicit Stream(std::shared_ptr<eng::Queue<UserEvent>> events) : _events(std::move(events)) {}
    Reply<UserEvent> Next() override { return Next(_events); }

   private:
    static Reply<UserEvent> Next(std::shared_ptr<eng::Queue<UserEvent>> events) {
      const auto event = co_await events->take();
      co_return event ? eng::Shared<UserEvent>(*event) : nullptr;
    }
    const std::shared_ptr<eng::Queue<UserEvent>> _events;
  };
  std::unique_ptr<IUserEventStream> ProfileEvents() override {
    return std::make_unique<Stream>(streams.emplace_back(std::make_shared<eng::Queue<UserEvent>>()));
  }

  template <IsRecord R>
  static std::string TextOf(const R& record) {
    return ToJson(record, JsonMode::Transport);
  }
  static std::string TextOf(const FileParameter&) { return "(file)"; }
  static std::string TextOf(const auto& value) { return Api::ClientUtils::ParameterToString(value); }
  template <class T>
  static std::string TextOf(const std::optional<T>& value) {
    return value ? TextOf(*value) : "-";
  }
  template <class T>
  static std::string TextOf(const Needed<T>& value) {
    return TextOf(static_cast<const std::optional<T>&>(value));
  }
  template <class Result>
  Reply<Result> Ask(std::string call, const auto&... arguments) {
    ((call += " " + TextOf(arguments)), ...);
    asked.push_back(std::move(call));
    auto completion = std::make_shared<eng::Completion<DataOf<Result>>>(true);
    _replies.push_back(completion);
    _fails.push_back([completion](std::exception_ptr failure) { completion->fail(failure); });
    return completion->task();
  }
  Calls::iterator Find(const std::string& call) {
    const auto at = std::ranges::find_if(
        asked, [&](const std::string& each) { return each == call || each.starts_with(call + " "); });
    return at == asked.end() ? throw std::logic_error("nobody has asked for " + call) : at;
  }
  void Remove(Calls::iterator at) {
    const auto index = at - asked.begin();
    asked.erase(at);
    _replies.erase(_replies.begin() + index);
    _fails.erase(_fails.begin() + index);
  }
  template <class T>
  eng::Completion<T> Take(const std::string& call) {
    const auto at = Find(call);
    const auto completion =
        std::any_cast<std::shared_ptr<eng::Completion<T>>>(_replies[static_cast<std::size_t>(at - asked.begin())]);
    Remove(at);
    return std::move(*completion);
  }
  std::vector<std::any> _replies;
  std::vector<std::function<void(std::exception_ptr)>> _fails;

#define OPEN(Result, Name, request, parameters, ...) \
  Reply<Result> Name##Async parameters override { return Ask<Result>(#Name __VA_OPT__(, ) __VA_ARGS__); }
#define SIGNED OPEN
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"
#undef OPEN
#undef SIGNED
};
}  // namespace Quarnel::Client
