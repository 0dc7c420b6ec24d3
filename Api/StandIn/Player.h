// The player of this little world: the account, and the line to their client.
#pragma once
#include <algorithm>
#include <functional>
#include "Api/Records/Record.h"
#include "Api/Records/User.h"
#include "Engine/Data/SnakeCase.h"

namespace Quarnel::Api::StandIn {
struct Refusal {  // thrown by operations that fail
  int status;
  std::string message;  // "tank_not_found:..."; clients translate what stands before the colon
};

class Player {
 public:
  using Send = std::function<void(std::string message)>;
  explicit Player(Send send);

  UserDto account;
  UserProfileDto Profile() const;  // as others see them

  void ChangeGold(const Decimal& by);  // refuses to go below zero
  void ChangeUsd(const Decimal& by);

  // Tell(UserEventDataTank{...}) sends the event "tank".
  template <IsRecord Payload>
  void Tell(const Payload& payload) const {
    constexpr std::string_view before = "UserEventData";
    send_(eng::snakeCase(Payload::Table().Name().substr(before.size())) + ":" + ToJson(payload, JsonMode::Transport));
  }
  void Tell(const std::string& event) const { send_(event); }  // one without a payload

 private:
  const Send send_;
};

// The page of a list that a request asks for.
template <class Page, class Item>
Page PageOf(const std::vector<Item>& items, Optional<int> page, Optional<int> size) {
  const std::size_t each = static_cast<std::size_t>(std::clamp(size.value_or(20), 1, 100));
  const std::size_t from = std::min(items.size(), static_cast<std::size_t>(std::max(page.value_or(0), 0)) * each);
  const std::size_t end = std::min(items.size(), from + each);
  Page result{.TotalSize = static_cast<std::int32_t>(items.size()), .Size = static_cast<std::int32_t>(end - from)};
  result.Content.emplace(items.begin() + static_cast<std::ptrdiff_t>(from),
                         items.begin() + static_cast<std::ptrdiff_t>(end));
  return result;
}
}  // namespace Quarnel::Api::StandIn
