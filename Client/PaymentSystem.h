// All that costs the player money, one payment at a time. A payment belongs to no screen: it runs on when its screen
// has gone, and a failure that nobody waits for any more becomes a toast.
//
//   void display() override { _buy->interactable = price <= gold && !payments.Paying(); }
//   void Buy() { run(Do(_buy, payments.RepairAsync(_tankId))); }
//
// After each payment, however it has ended, the account and the tank are read anew before the next may begin: a lost
// reply leaves it open whether the money is gone.
#pragma once
#include <functional>
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class PaymentSystem final : public AbstractSystem, Publishes<PaymentSystem> {
 public:
  Property<bool> Paying;

  // While another payment runs, each of these ends as cancelled, without a request.
  Reply<TankDto> BuyTankByRarityAsync(int rarity);
  Reply<TankDto> BuyMysteryBoxAsync();
  Task<> BuyBoosterAsync(BoosterType type, int count = 1);
  Task<> LevelUpAsync(std::string tankId, int level);
  Task<> BuyStarAsync(std::string tankId, int slot, int level);
  Task<> RepairAsync(std::string tankId);
  Reply<UserWalletConvertTransactionResultDto> ConvertAsync(int pairCode, Decimal amount, std::string fingerprint);
  Task<> WithdrawAsync(Decimal amount, std::string network, Text subNetwork, std::string currency,
                       std::string fingerprint);

 private:
  void OnInit() override;
  template <class T, class Ask>
  Task<T> PayAsync(Text tankId, Ask ask);
  template <class T>
  static Task<> Keep(std::shared_ptr<T> result, Task<T> reply);
  Task<> SendAsync(Text tankId, std::function<Task<>()> send);
  Task<> ReadAnewAsync(Text tankId);
  eng::Latest _reading;
};
}  // namespace Quarnel::Client
