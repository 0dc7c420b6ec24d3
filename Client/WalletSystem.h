// The player's crypto wallets and the terms of deposits, withdrawals and conversions. Balances stand in the account of
// the GarageSystem. Players pay through the PaymentSystem.
#pragma once
#include "Client/DataSystem.h"

namespace Quarnel::Client {
struct CurrencyType {  // what the terms of conversions call the currencies
  static constexpr const char *GOLD = "gold", *USD = "usd";
};
struct ActiveStatusType {  // of a WalletOperationConfig; the player may use only what is active
  static constexpr const char *ACTIVE = "active", *INACTIVE = "inactive";
};

class WalletSystem final : public DataSystem, Publishes<WalletSystem> {
 public:
  WalletSystem() : DataSystem(WhenCut::FinishesReload, {}) {}

  Record<std::vector<UserCryptoWalletDto>> Wallets;
  Record<WalletOperationConfig> Withdrawal, Deposit;
  auto GetConvertConfigObservable(std::string currency1, std::string currency2) const {  // for `on`
    return [this, key = GetConvertKey(currency1, currency2)] { return _pairConvert[key]; };
  }

  Task<> UpdateWalletAsync() { return Own(LoadWalletsAsync()); }

  // One at a time: another one ends as cancelled. Lasts until the address is here, also when the player has left the
  // screen.
  Property<bool> Creating;
  Task<> CreateWalletAsync(std::string network, Text subNetwork, std::string currency);

  Reply<PageDtoUserWalletHistoryRow> GetHistoryAsync(Text type, int page, int size);

 private:
  friend class PaymentSystem;

  // `fingerprint` is that of the terms that the player has seen. Terms change: when the backend refuses, the present
  // ones are here before the task fails.
  Task<> DoWithdrawalAsync(Decimal amount, std::string network, Text subNetwork, std::string currency,
                           std::string fingerprint);
  Reply<UserWalletConvertTransactionResultDto> DoConvertAsync(int pairCode, Decimal amount, std::string fingerprint);

  static std::string GetConvertKey(const std::string& from, const std::string& to) { return from + "/" + to; }
  Task<> RefreshAsync() override { return both(LoadWalletsAsync(), UpdateWalletOperationsAsync()); }
  void Clear() override;
  Task<> LoadWalletsAsync();
  Task<> CreateOneAsync(std::string network, Text subNetwork, std::string currency);
  Task<> AskForAddressAsync(std::string network, Text subNetwork, std::string currency);
  Task<> UpdateWalletOperationsAsync();
  template <class T>
  Task<T> WithTermsAsync(Task<T> request);

  Records<WalletOperationConfig> _pairConvert;  // by names as "gold/usd"
};
}  // namespace Quarnel::Client
