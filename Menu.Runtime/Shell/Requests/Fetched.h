// Data that a screen asks the backend for by itself. It is asked for at once, and again until there is an answer, when
// the player wants to try again, and when the connection is back:
//
//   void created() override { best = [] { return Game::Get<IGameClient>()->Game().UserLeaderboardGetAsync(0, 20); }; }
//   void display() override {
//     const auto all = best();
//     if (states->Show(best, all && ItemsOf(all->Rows).empty()))      // a StatesView: true when there are contents
//       rows->show<LeaderboardRow>(ItemsOf(all->Rows));
//   }
//   Fetched<Api::UserLeaderboardDto> best;
#pragma once
#include <functional>
#include <memory>
#include "Api/Client/Operation.h"
#include "Client/Game.h"
#include "Client/LoadState.h"
#include "Client/UntilAnswered.h"
#include "Client/UserEventSystem.h"

namespace Quarnel::Menu {
template <class T>
class Fetched {
 public:
  using Value = Api::DataOf<T>;
  using Question = std::function<eng::Task<Value>()>;

  Fetched& operator=(Question question) {  // another one: the last one's answer is forgotten
    const auto all = _all;
    all->answer.cancel();
    all->question = std::move(question);
    all->isAnswered = false;
    all->whileAsked.clear();
    all->whileAsked.on(Client::Game::Get<Client::UserEventSystem>()->Connected,
                       [to = std::weak_ptr(all)](bool connected) {
                         if (const auto asked = to.lock(); connected && asked->told().state.kind == LoadState::Failed)
                           AskAgain(asked);
                       });
    all->told = Told();
    AskAgain(all);
    return *this;
  }
  // Another one, whose answer replaces the old one once it is here, or has failed to come: the next page of a list.
  void AskNext(Question question) {
    if (!_all->question)
      return void(*this = std::move(question));
    _all->question = std::move(question);
    _all->isAnswered = false;
    AskAgain();
  }
  void AskAgain() const { AskAgain(_all); }                 // the old answer stays until there is a new one
  Value operator()() const { return _all->told().answer; }  // empty until it is here
  Client::LoadState State() const { return _all->told().state; }

 private:
  using LoadState = Client::LoadState;
  struct Told {
    Value answer{};
    LoadState state{};
    bool operator==(const Told&) const = default;
  };
  struct All {
    Question question;
    bool isAnswered = false;  // else what is told may be the answer to the question before
    eng::Property<Told> told;
    eng::Latest answer;
    eng::Subscriptions whileAsked;
  };
  // Each change below may reach a follower that drops the Fetched: whoever makes it holds `all` until it has ended.
  static void AskAgain(std::shared_ptr<All> all) {
    if (all->told().state.kind == LoadState::Failed)
      all->told = Told{all->told().answer, {}};
    all->answer = Follow(all);
  }
  static eng::Task<> Follow(std::weak_ptr<All> to) {
    const auto fail = [to](const std::exception_ptr& failure) {
      if (const auto all = to.lock(); all && !all->isAnswered)
        all->told = Told{all->told().answer, {LoadState::Failed, failure}};
    };
    try {
      co_await Client::UntilAnswered([to] { return Ask(to); }, fail);
    } catch (const std::exception&) {
      fail(std::current_exception());
    }
  }
  static eng::Task<> Ask(std::weak_ptr<All> to) {
    eng::Task<Value> answer = to.lock()->question();
    Value value = co_await std::move(answer);
    if constexpr (std::constructible_from<bool, Value>)
      if (!value)
        throw std::logic_error("server error");  // there is none, also when it is asked for again
    const auto all = to.lock();
    all->isAnswered = true;
    all->told = Told{std::move(value), {LoadState::Here}};
  }
  std::shared_ptr<All> _all = std::make_shared<All>();  // "Try again" may be pressed when the screen has gone
};
}  // namespace Quarnel::Menu
