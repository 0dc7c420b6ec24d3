// The player of one account's little world, and the line to their client.
#pragma once
#include <algorithm>
#include <functional>
#include "Api/StandIn/SavedGame.h"
#include "Engine/Data/SnakeCase.h"

namespace Quarnel::Api::StandIn {
struct Refusal : std::exception {  // thrown by operations that fail
  Refusal(int status, std::string message) : status(status), message(std::move(message)) {}
  const char* what() const noexcept override { return message.c_str(); }
  int status;
  std::string message;  // "tank_not_found:..."; clients translate what stands before the colon
};

void WritePayment(Account& account, UserWalletHistoryRow row, Instant when);  // into the history
std::string TransactionId(const Account& account, std::int64_t payment);      // of an approved one, by its number

class Player {
 public:
  using Send = std::function<void(const std::string& message)>;
  Player(Account account, Instant now, Send send) : account(std::move(account)), now(now), _send(std::move(send)) {}

  Account account;      // whoever changes it need not tell the client: World does
  Instant now;          // the world's clock
  Instant lastCall;     // of the client
  std::string address;  // "10.0.0.5:18080", at which the client has come: all that lies here is named by it

  const std::string& Id() const { return *account.User.UniqueId; }
  UserProfileDto AsOthersSee() const;

  // Refuse to go below zero. What has a cause ("game", "convert") stands in the history.
  void ChangeGold(const Decimal& by, const char* cause = nullptr) { Change(account.User.Gold, by, "gold", cause); }
  void ChangeUsd(const Decimal& by, const char* cause = nullptr) { Change(account.User.Usd, by, "usd", cause); }
  void Write(UserWalletHistoryRow row) { WritePayment(account, std::move(row), now); }

  // Tell(UserEventDataTank{...}) sends the event "tank".
  template <IsRecord Payload>
  void Tell(const Payload& payload) const {
    constexpr std::string_view before = "UserEventData";
    _send(eng::snakeCase(Payload::Table().Name().substr(before.size())) + ":" + ToJson(payload, JsonMode::Transport));
  }
  void Tell(const std::string& event) const { _send(event); }  // one without a payload

 private:
  void Change(Decimal& balance, const Decimal& by, const char* unit, const char* cause);
  const Send _send;
};

// The page of a list that a request asks for.
template <class Item>
std::vector<Optional<Item>> PartOf(const std::vector<Item>& items, Optional<int> page, Optional<int> size) {
  const std::size_t each = static_cast<std::size_t>(std::clamp(size.value_or(20), 1, 100));
  const std::size_t from = std::min(items.size(), static_cast<std::size_t>(std::max(page.value_or(0), 0)) * each);
  const auto first = items.begin() + static_cast<std::ptrdiff_t>(from);
  return {first, first + static_cast<std::ptrdiff_t>(std::min(items.size() - from, each))};
}
template <class Page, class Item>
Page PageOf(const std::vector<Item>& items, Optional<int> page, Optional<int> size) {
  Page result{.Content = PartOf(items, page, size), .TotalSize = static_cast<std::int32_t>(items.size())};
  result.Size = static_cast<std::int32_t>(result.Content->size());
  return result;
}
}  // namespace Quarnel::Api::StandIn
