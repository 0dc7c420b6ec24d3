#include "Api/Client/ApiResponse.h"
#include "Client/PaymentSystem.h"
#include "Client/StoreSystem.h"
#include "Client/WalletSystem.h"
#include "Engine/Http/Http.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
class MoneyTest : public ClientFixture {
 protected:
  WalletSystem& wallet = *Game::Get<WalletSystem>();
  StoreSystem& store = *Game::Get<StoreSystem>();
};
UserCryptoWalletsDto OneWallet(const char* address) {
  return {.Wallets = {{UserCryptoWalletDto{.Network = "bsc", .Currency = "USDT", .WalletAddress = address}}}};
}
WalletOperationsConfigs Terms(std::vector<const char*> pairs) {
  WalletOperationsConfigs terms{.Deposit = WalletOperationConfig{.Status = ActiveStatusType::ACTIVE}, .Convert = {{}}};
  for (const char* pair : pairs)
    terms.Convert->push_back(
        WalletOperationConfig{.CurrencyPair = CurrencyPair{.DisplayName = pair}, .Fingerprint = pair});
  return terms;
}

TEST_F(MoneyTest, TheTermsOfAConversionAreFollowedInEitherDirection) {
  Connect();
  std::string seen;
  eng::Subscriptions subscriptions;
  subscriptions.on(wallet.GetConvertConfigObservable(CurrencyType::USD, CurrencyType::GOLD),
                   [&](const Shared<WalletOperationConfig>& terms) { seen += terms ? *terms->Fingerprint : "none "; });
  backend.Answer("UserGetWalletOperations", Terms({"gold/usd", "USD/Gold"}));
  EXPECT_EQ(seen, "none USD/Gold");
  EXPECT_EQ(wallet.Deposit()->Status, "active");
  EXPECT_FALSE(wallet.Withdrawal());
  authorization().Logout();
  EXPECT_EQ(seen, "none USD/Goldnone ");
  EXPECT_FALSE(wallet.Deposit());
}
TEST_F(MoneyTest, ANewWalletShowsWhenItsCreationHasCompleted) {
  Connect();
  const Task<> creating = wallet.CreateWalletAsync("bsc", {}, "USDT");
  backend.Answer("UserCreateCryptoWallet", UserCryptoWalletDto());
  backend.Answer("UserGetCryptoWallets", OneWallet("old"));  // of the reload that began before it
  EXPECT_FALSE(wallet.Wallets());
  EXPECT_TRUE(creating.running());
  backend.Answer("UserGetCryptoWallets", OneWallet("new"));
  backend.Answer("UserGetCryptoWallets", OneWallet("new"));
  EXPECT_FALSE(creating.running());
  EXPECT_EQ(wallet.Wallets()->at(0).WalletAddress, "new");

  const Task<> lost = wallet.CreateWalletAsync("bsc", {}, "USDT");
  backend.FailAny("UserCreateCryptoWallet", std::make_exception_ptr(eng::HttpError("the answer is lost")));
  backend.Answer("UserGetCryptoWallets", OneWallet("newer"));
  EXPECT_FALSE(lost.running() || lost.state()->failure) << "the wallet is there";

  const Task<> slow = wallet.CreateWalletAsync("bsc", {}, "USDT");
  backend.Answer("UserCreateCryptoWallet", UserCryptoWalletDto());
  backend.Answer("UserGetCryptoWallets", OneWallet(""));
  EXPECT_TRUE(slow.running()) << "the address is still being made";
}
TEST_F(MoneyTest, AWalletThatIsNotListedHasNotBeenCreated) {
  Connect();
  const Task<> creating = wallet.CreateWalletAsync("bsc", {}, "ETH");
  backend.FailAny("UserCreateCryptoWallet", std::make_exception_ptr(eng::HttpError("the answer is lost")));
  for (int second = 0; second < 10; ++second, Step(1))
    while (Asked("UserGetCryptoWallets"))
      backend.Answer("UserGetCryptoWallets", OneWallet("of USDT"));
  ASSERT_FALSE(creating.running());
  EXPECT_TRUE(creating.state()->failure);
}
TEST_F(MoneyTest, TheNextPlayerNeverSeesTheWalletsOfTheOneBefore) {
  Connect();
  const Task<> update = wallet.UpdateWalletAsync();
  authorization().Logout();
  while (Asked("UserGetCryptoWallets"))
    backend.Answer("UserGetCryptoWallets", OneWallet("theirs"));
  EXPECT_FALSE(wallet.Wallets());
}

TEST_F(MoneyTest, TheStoreSellsWhatItLists) {
  auto& payments = *Game::Get<PaymentSystem>();
  const auto fails = [&](const Reply<TankDto>& buying) {
    const std::string why = buying.state()->failure ? eng::textOf(buying.state()->failure) : "";
    while (Asked("ProfileGet"))
      backend.Answer("ProfileGet", UserDto());
    return why;
  };
  EXPECT_EQ(fails(payments.BuyMysteryBoxAsync()), "item not found");
  Connect();
  const auto item = [](int id, int rarity) { return StoreTankItemDto{.Id = id, .Rarity = rarity, .MintedTotal = 9}; };
  backend.Answer("UserGetStoreList",
                 StoreItemListDto{.MysteryBoxList = {{}}, .Tanks = {{item(1, 0), item(2, 0), item(3, 1)}}});
  EXPECT_EQ(fails(payments.BuyMysteryBoxAsync()), "item not found");
  EXPECT_EQ(fails(payments.BuyTankByRarityAsync(2)), "item not found");
  const auto buying = payments.BuyTankByRarityAsync(0);
  backend.Answer("UserBuyStore 2", BuyStoreItemResponseDto{.Tank = TankDto{.UniqueId = "new"}});
  EXPECT_EQ((*buying.state()->value)->UniqueId, "new");

  Receive(UserEventType::Store, UserEventDataStore{.Id = 1, .MintedCurrent = 4});  // item 2 has taken its place
  EXPECT_EQ(store.Tanks[0]->Id, 2);
  EXPECT_EQ(store.Tanks[0]->MintedCurrent, 4);
  EXPECT_EQ(store.Tanks[0]->MintedTotal, 9);
  Receive(UserEventType::Store, UserEventDataStore{.Id = 7, .MintedCurrent = 4});
  EXPECT_FALSE(Asked("UserGetStoreList"));
  Receive(UserEventType::Store, UserEventDataStore{.MintedCurrent = 4});
  EXPECT_TRUE(Asked("UserGetStoreList"));
  authorization().Logout();
  EXPECT_EQ(store.Tanks.size(), 2u);
}
TEST_F(MoneyTest, AStoreInWhichPeopleBuyAllTheTimeIsShownToo) {
  Connect();
  const auto answer = [&](int minted) {
    backend.Answer("UserGetStoreList",
                   StoreItemListDto{.Tanks = {{StoreTankItemDto{.Id = 1, .MintedCurrent = minted}}}});
  };
  int replies = 0;
  for (; Asked("UserGetStoreList"); ++replies) {
    ASSERT_LT(replies, 10);
    Receive(UserEventType::Store, UserEventDataStore{.Id = 1, .MintedCurrent = 9});  // overtakes the reply
    answer(8);
  }
  EXPECT_EQ(store.Tanks.size(), 1u);
  Step(5.1);
  answer(9);
  EXPECT_EQ(store.Tanks[0]->MintedCurrent, 9);
  Step(60);
  EXPECT_FALSE(Asked("UserGetStoreList"));
}
}  // namespace
}  // namespace Quarnel::Client
