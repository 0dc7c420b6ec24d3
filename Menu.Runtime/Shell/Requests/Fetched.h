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
    _all->answer.cancel();
    _all->question = std::move(question);
    _all->value = Value();
    _all->state = LoadState();
    _all->whileAsked.clear();
    _all->whileAsked.on(Client::Game::Get<Client::UserEventSystem>()->Connected,
                        [to = std::weak_ptr(_all)](bool connected) {
                          if (const auto all = to.lock(); connected && all->state().kind == LoadState::Failed)
                            AskAgain(all);
                        });
    AskAgain();
    return *this;
  }
  // Another one, whose answer replaces the old one once it is here: the next page of a list.
  void AskNext(Question question) {
    if (!_all->question)
      return void(*this = std::move(question));
    _all->question = std::move(question);
    AskAgain();
  }
  void AskAgain() const { AskAgain(_all); }           // the old answer stays until there is a new one
  Value operator()() const { return _all->value(); }  // empty until it is here
  Client::LoadState State() const { return _all->state(); }

 private:
  using LoadState = Client::LoadState;
  struct All {
    Question question;
    eng::Property<Value> value;
    eng::Property<LoadState> state;
    eng::Latest answer;
    eng::Subscriptions whileAsked;
  };
  static void AskAgain(const std::shared_ptr<All>& all) {
    if (all->state().kind == LoadState::Failed)
      all->state = LoadState();
    all->answer = Follow(all);
  }
  static eng::Task<> Follow(std::weak_ptr<All> to) {
    const auto fail = [to](const std::exception_ptr& failure) {
      if (const auto all = to.lock(); all->state().kind != LoadState::Here)
        all->state = {LoadState::Failed, failure};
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
    to.lock()->value = std::move(value);
    to.lock()->state = {LoadState::Here};
  }
  std::shared_ptr<All> _all = std::make_shared<All>();  // "Try again" may be pressed when the screen has gone
};
}  // namespace Quarnel::Menu
