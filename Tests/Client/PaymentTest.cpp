#include "Client/GarageSystem.h"
#include "Client/PaymentSystem.h"
#include "Client/StoreSystem.h"
#include "Client/WalletSystem.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Client {
namespace {
class PaymentTest : public ClientFixture {
 protected:
  struct Payment {
    const char* call;
    std::function<Task<>()> pay;
    std::function<void()> succeed;
    bool isForTank = false;
  };
  template <class T>
  static Task<> Ended(Task<T> payment) {
    co_await std::move(payment);
  }
  const std::vector<Payment> all = {
      {"UserBuyStore 1", [&] { return Ended(payments.BuyTankByRarityAsync(0)); },
       [&] { backend.Answer("UserBuyStore", BuyStoreItemResponseDto{.Tank = TankDto{.UniqueId = "new"}}); }},
      {"UserBuyStore 7", [&] { return Ended(payments.BuyMysteryBoxAsync()); },
       [&] { backend.Answer("UserBuyStore", BuyStoreItemResponseDto()); }},
      {"UserBuyBooster", [&] { return payments.BuyBoosterAsync(BoosterType::Slowdown); },
       [&] { backend.Answer("UserBuyBooster", OperationResult{.Success = true}); }},
      {"PostUserTankLevelUp a 2", [&] { return payments.LevelUpAsync("a", 2); },
       [&] { backend.Answer("PostUserTankLevelUp", Any()); }, true},
      {"UserBuyTankStar a", [&] { return payments.BuyStarAsync("a", 1, 2); },
       [&] { backend.Answer("UserBuyTankStar", Any()); }, true},
      {"RepairTankByUniqueId a", [&] { return payments.RepairAsync("a"); },
       [&] { backend.Answer("RepairTankByUniqueId"); }, true},
      {"UserPostWalletConvert", [&] { return Ended(payments.ConvertAsync(1, 5, "f")); },
       [&] { backend.Answer("UserPostWalletConvert", UserWalletConvertTransactionResultDto()); }},
      {"UserPostWalletWithdrawal", [&] { return payments.WithdrawAsync(5, "bsc", {}, "USDT", "f"); },
       [&] { backend.Answer("UserPostWalletWithdrawal"); }}};

  PaymentTest() {
    Connect();
    backend.Answer("UserGetStoreList", StoreItemListDto{.MysteryBoxList = {{StoreMysteryBoxItemDto{.Id = 7}}},
                                                        .Tanks = {{StoreTankItemDto{.Id = 1}}}});
    backend.Answer("ProfileGet", UserDto{.Gold = 10});
    backend.Answer("UserGetWalletOperations", WalletOperationsConfigs());
  }
  // Nothing else can be paid until the player sees what is left.
  void ExpectTheAccountFirst(const Payment& payment, int gold) {
    EXPECT_TRUE(payments.Paying());
    ASSERT_EQ(Asked("ProfileGet"), 1);
    backend.Fail<UserDto>("ProfileGet");  // still no connection
    if (payment.isForTank)
      backend.Answer("GetMeTankByUniqueId a", TankDto{.UniqueId = "a"});
    Step(2.1);
    EXPECT_TRUE(payments.Paying());
    backend.Answer("ProfileGet", UserDto{.Gold = gold});
    if (payment.isForTank)
      backend.Answer("GetMeTankByUniqueId a", TankDto{.UniqueId = "a"});
    EXPECT_FALSE(payments.Paying());
    EXPECT_EQ(Game::Get<GarageSystem>()->User()->Gold, gold);
  }
  PaymentSystem& payments = *Game::Get<PaymentSystem>();
};

TEST_F(PaymentTest, eachIsSentOnceAndShowsWhatItHasLeft) {
  const struct {
    const char* how;
    std::exception_ptr failure;  // or it succeeds
    bool isScreenLeft;
  } ends[] = {{"success", {}, false},
              {"refusal", std::make_exception_ptr(ApiException(400, "no")), false},
              {"lost reply", std::make_exception_ptr(std::runtime_error("lost")), false},
              {"success without a screen", {}, true},
              {"refusal without a screen", std::make_exception_ptr(ApiException(400, "no")), true}};
  int gold = 100;
  for (const Payment& payment : all)
    for (const auto& end : ends) {
      SCOPED_TRACE(std::string(payment.call) + ", " + end.how);
      errors.clear();
      const Task<> first = payment.pay(), second = payment.pay();
      EXPECT_FALSE(second.running());
      EXPECT_EQ(Asked(payment.call), 1);
      if (end.isScreenLeft)
        first.cancel();
      if (end.failure)
        backend.FailAny(payment.call, end.failure);
      else
        payment.succeed();
      if (Asked("UserGetWalletOperations"))  // the terms may have been the reason
        backend.Answer("UserGetWalletOperations", WalletOperationsConfigs());
      EXPECT_FALSE(first.running());
      EXPECT_EQ(bool(first.state()->failure), end.failure || end.isScreenLeft);
      EXPECT_EQ(errors.size(), end.failure && end.isScreenLeft ? 1u : 0u) << "told by whoever tells lost failures";
      ExpectTheAccountFirst(payment, --gold);
    }
  EXPECT_TRUE(Game::Get<GarageSystem>()->GetTank("new"));
}
TEST_F(PaymentTest, aBoosterThatIsNotSoldIsAFailure) {
  const Task<> buying = payments.BuyBoosterAsync(BoosterType::Slowdown);
  backend.Answer("UserBuyBooster", OperationResult{.Message = "sold out"});
  EXPECT_EQ(eng::textOf(buying.state()->failure), "sold out");
}
TEST_F(PaymentTest, theNextPlayerCanPayAtOnce) {
  payments.RepairAsync("a").forget();
  authorization().Logout();
  EXPECT_FALSE(payments.Paying());
  Connect();
  payments.RepairAsync("b").forget();
  backend.Answer("RepairTankByUniqueId a");
  EXPECT_TRUE(payments.Paying());
}
}  // namespace
}  // namespace Quarnel::Client
