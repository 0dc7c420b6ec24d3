/*
 * Loads the player's wallets and the terms of operations, and sends the requests that create a
 * wallet, withdraw or convert. Creation runs through `CreateOneAsync`, which admits one at a time,
 * and `AskForAddressAsync`, which sends the request and waits for the address. Withdrawals and
 * conversions share `WithTermsAsync`, which loads the terms anew after a refusal.
 */
#include "Client/WalletSystem.h"
#include "Api/Client/ApiResponse.h"
#include "Client/UntilAnswered.h"
#include "Engine/Base/Text.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
void WalletSystem::Clear() {
  Creating = false;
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
  // The key is the display name in lower case, so "GOLD/USD" is stored as "gold/usd", the form
  // that `GetConvertKey` builds from the names in `CurrencyType`. Terms without a pair get an
  // empty key.
  _pairConvert.merge(Present(reply->Convert), [](const WalletOperationConfig& terms) {
    return Text(terms.CurrencyPair ? eng::lowered(terms.CurrencyPair->DisplayName.value_or("")) : "");
  });
}

Task<> WalletSystem::CreateWalletAsync(std::string network, Text subNetwork, std::string currency) {
  return Own(CreateOneAsync(network, subNetwork, currency));
}
Task<> WalletSystem::CreateOneAsync(std::string network, Text subNetwork, std::string currency) {
  if (Creating())
    throw eng::Cancelled();
  Creating = true;
  // The failure comes back as a value, so `Creating` is reset on success and failure alike before
  // the error is thrown on.
  const std::exception_ptr failure = co_await FailureOf(AskForAddressAsync(network, subNetwork, currency));
  Creating = false;
  if (failure)
    std::rethrow_exception(failure);
}
Task<> WalletSystem::AskForAddressAsync(std::string network, Text subNetwork, std::string currency) {
  const auto readAnew = [this] {
    Changed();
    return UntilSettled([this] { return LoadWalletsAsync(); });
  };
  // The names are captured by copy because the check runs again after each reading. A wallet
  // counts only once its address isn't empty, and before the first load there is none.
  const auto hasAddress = [=, this] {
    const auto all = Wallets();
    return all && std::ranges::any_of(*all, [&](const UserCryptoWalletDto& each) {
             return each.Network == network && each.SubNetwork == subNetwork && each.Currency == currency &&
                    !each.WalletAddress.value_or("").empty();
           });
  };
  const UserCreateCryptoWalletRequestDto wallet{.Network = network, .SubNetwork = subNetwork, .Currency = currency};
  co_await SendOnceAsync(WithoutResult(Backend().Game().UserCreateCryptoWalletAsync(wallet)), readAnew, hasAddress);
  // The result is ignored: the request has succeeded by now, so the creation ends without an error
  // even if no address shows within 10 s.
  co_await ShowsWithinAsync(10, readAnew, hasAddress);  // some networks take a while, and no event tells
}
template <class T>
Task<T> WalletSystem::WithTermsAsync(Task<T> request) {
  // Kept outside the handler because the terms must be loaded with `co_await`, which a handler
  // can't contain. Failures that are no refusal pass straight through and load nothing.
  std::exception_ptr refusal;
  try {
    co_return co_await std::move(request);
  } catch (const ApiException& e) {
    if (!e.IsRefusal())
      throw;
    refusal = std::current_exception();
  }
  // A failure to load the terms is only logged, so that the caller still gets the refusal itself.
  try {
    co_await UpdateWalletOperationsAsync();
  } catch (const std::exception& e) {
    eng::logError("The terms can't be loaded: {}", e.what());
  }
  std::rethrow_exception(refusal);
}
Task<> WalletSystem::DoWithdrawalAsync(Decimal amount, std::string network, Text subNetwork, std::string currency,
                                       std::string fingerprint) {
  return WithTermsAsync(
      Backend().Game().UserPostWalletWithdrawalAsync(UserWalletWithdrawalRequest{.Amount = amount,
                                                                                 .Network = network,
                                                                                 .SubNetwork = subNetwork,
                                                                                 .Currency = currency,
                                                                                 .Fingerprint = fingerprint}));
}
Reply<UserWalletConvertTransactionResultDto> WalletSystem::DoConvertAsync(int pairCode, Decimal amount,
                                                                          std::string fingerprint) {
  return WithTermsAsync(Backend().Game().UserPostWalletConvertAsync(
      UserWalletConvertRequest{.Amount = amount, .PairCode = pairCode, .Fingerprint = fingerprint}));
}
Reply<PageDtoUserWalletHistoryRow> WalletSystem::GetHistoryAsync(Text type, int page, int size) {
  return Backend().Game().UserPostWalletHistoryAsync(type, page, size);
}
}  // namespace Quarnel::Client
