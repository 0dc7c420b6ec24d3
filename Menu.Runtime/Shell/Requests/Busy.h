// Whether a request of the player is under way. `display()` reads it, and stays the only one who decides whether a
// button can be used:
//
//   void display() override { _invite->interactable = !_inviting(); }
//   void Invite() { run(_inviting.During(Game::Get<FriendSystem>()->SendInviteAsync(_playerId))); }
//
// A failure becomes a toast. What costs money goes through the PaymentSystem, which tells by itself that it is busy.
#pragma once
#include <memory>
#include "Engine/Tasks/Task.h"

namespace Quarnel::Menu {
class Busy {
 public:
  bool operator()() const { return (*_count)() > 0; }
  template <class T>
  eng::Task<T> During(eng::Task<T> request) const {
    return Count(_count, std::move(request));
  }

 private:
  using Counter = std::shared_ptr<eng::Property<int>>;  // a request may outlive the screen
  template <class T>
  static eng::Task<T> Count(Counter count, eng::Task<T> request) {
    struct Counted {
      eng::Property<int>& count;
      explicit Counted(eng::Property<int>& c) : count(c) { count = count() + 1; }
      ~Counted() { count = count() - 1; }
    } counted(*count);
    co_return co_await std::move(request);
  }
  Counter _count = std::make_shared<eng::Property<int>>();
};
}  // namespace Quarnel::Menu
