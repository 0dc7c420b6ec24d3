/*
 * Hands orders from whichever thread calls to the one that plays the matches. Open() and Leave()
 * turn their calls into notes, kept in order of arrival, and Take() empties the list.
 */
#pragma once
#include <mutex>
#include <variant>
#include "Api/StandIn/Accounts.h"

namespace Quarnel::MatchHosting {
// Takes orders from any thread, until the one that plays them looks.
class OrderInbox final : public Api::StandIn::MatchHost {
 public:
  struct Leaving {
    std::string account, id, playerId;
  };
  using Note = std::variant<Api::StandIn::MatchOrder, Leaving>;

  void Open(Api::StandIn::MatchOrder order) override { Put(std::move(order)); }
  void Leave(std::string account, std::string id, std::string playerId) override {
    Put(Leaving{std::move(account), std::move(id), std::move(playerId)});
  }
  std::vector<Note> Take() {
    const std::lock_guard lock(_mutex);
    // The exchange keeps the lock short: the notes are worked on after it is released.
    return std::exchange(_notes, {});
  }

 private:
  void Put(Note note) {
    const std::lock_guard lock(_mutex);
    _notes.push_back(std::move(note));
  }
  std::mutex _mutex;
  std::vector<Note> _notes;
};
}  // namespace Quarnel::MatchHosting
