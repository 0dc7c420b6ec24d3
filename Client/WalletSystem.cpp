#include "Client/WalletSystem.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Client {
void WalletSystem::Clear() {
  Wallets = nullptr;
  Withdrawal = nullptr;
  Deposit = nullptr;
  _pairConvert.clear();
}
Task<> WalletSystem::LoadWalletsAsync() {
  const auto reply = co_await Fresh([] { return Backend().Game().UserGetCryptoWalletsAsync(); });
  Wallets = ItemsOf(reply->Wallets);
}
Task<> WalletSystem::UpdateWalletOperationsAsync() {
  const auto reply = co_await Backend().Game().UserGetWalletOperationsAsync();
  Withdrawal = Share(reply->Withdrawal);
  Deposit = Share(reply->Deposit);
  _pairConvert.merge(Present(reply->Convert), [](const WalletOperationConfig& terms) {
    return Text(terms.CurrencyPair ? eng::lowered(terms.CurrencyPair->DisplayName.value_or("")) : "");
  });
}

Task<> WalletSystem::CreateWalletAsync(std::string network, Text subNetwork, std::string currency) {
  co_await Backend().Game().UserCreateCryptoWalletAsync(
      UserCreateCryptoWalletRequestDto{.Network = network, .SubNetwork = subNetwork, .Currency = currency});
  Changed();
  co_await UpdateWalletAsync();
}
Task<> WalletSystem::DoWithdrawalAsync(Decimal amount, std::string network, Text subNetwork, std::string currency,
                                       std::string fingerprint) {
  return Backend().Game().UserPostWalletWithdrawalAsync(UserWalletWithdrawalRequest{.Amount = amount,
                                                                                    .Network = network,
                                                                                    .SubNetwork = subNetwork,
                                                                                    .Currency = currency,
                                                                                    .Fingerprint = fingerprint});
}
Reply<UserWalletConvertTransactionResultDto> WalletSystem::DoConvertAsync(int pairCode, Decimal amount,
                                                                          std::string fingerprint) {
  return Backend().Game().UserPostWalletConvertAsync(
      UserWalletConvertRequest{.Amount = amount, .PairCode = pairCode, .Fingerprint = fingerprint});
}
Reply<PageDtoUserWalletHistoryRow> WalletSystem::GetHistoryAsync(Text type, int page, int size) {
  return Backend().Game().UserPostWalletHistoryAsync(type, page, size);
}
}  // namespace Quarnel::Client
