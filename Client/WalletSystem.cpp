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
  _pairConvert.merge(Present(reply->Convert), [](const WalletOperationConfig& terms) {
    return Text(terms.CurrencyPair ? eng::lowered(terms.CurrencyPair->DisplayName.value_or("")) : "");
  });
}

Task<> WalletSystem::CreateWalletAsync(std::string network, Text subNetwork, std::string currency) {
  co_await Own(CreateOneAsync(network, subNetwork, currency));  // whoever stops waiting leaves it running
}
Task<> WalletSystem::CreateOneAsync(std::string network, Text subNetwork, std::string currency) {
  if (Creating())
    throw eng::Cancelled();
  Creating = true;
  std::exception_ptr failure;
  try {
    co_await AskForAddressAsync(network, subNetwork, currency);
  } catch (const std::exception&) {
    failure = std::current_exception();
  }
  Creating = false;
  if (failure)
    std::rethrow_exception(failure);
}
Task<> WalletSystem::AskForAddressAsync(std::string network, Text subNetwork, std::string currency) {
  std::exception_ptr lostAnswer;
  try {
    co_await Backend().Game().UserCreateCryptoWalletAsync(
        UserCreateCryptoWalletRequestDto{.Network = network, .SubNetwork = subNetwork, .Currency = currency});
  } catch (const std::exception&) {
    lostAnswer = std::current_exception();
    if (!IsAnswerLost(lostAnswer))
      throw;
  }
  Changed();
  co_await UpdateWalletAsync();
  const auto lacksAddress = [&] {
    const auto all = Wallets();
    return std::ranges::any_of(*all, [&](const UserCryptoWalletDto& each) {
      return each.Network == network && each.SubNetwork == subNetwork && each.Currency == currency &&
             each.WalletAddress.value_or("").empty();
    });
  };
  for (int tries = 0; tries < 10 && lacksAddress(); ++tries) {  // some networks take a while, and no event tells
    co_await eng::realDelay(1);
    co_await UpdateWalletAsync();
  }
  if (lostAnswer && lacksAddress())
    std::rethrow_exception(lostAnswer);
}
template <class T>
Task<T> WalletSystem::WithTermsAsync(Task<T> request) {
  std::exception_ptr refusal;
  try {
    co_return co_await std::move(request);
  } catch (const ApiException&) {
    refusal = std::current_exception();
  }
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
