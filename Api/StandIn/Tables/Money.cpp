/*
 * Holds the fixed figures of the store and the wallet: what is sold at which price, which wallets
 * there are, and the limits and fees of moving money. Shop reads the first part and tells items
 * apart by their ids alone. The small functions fill in what the rows of a table have in common.
 * Prices with a fraction are parsed from text.
 */
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn::Tables {
// The result of parse is dereferenced at once, so the text has to be a valid number.
static Decimal Exact(const char* text) { return *Decimal::parse(text); }

// ---- the store
const std::vector<TankOnSale> tanksOnSale{// id, design, gold, sold, made
                                          {10, "Gudgeon", 120, 3120, 5000},
                                          {11, "Ironbark", 480, 864, 2000},
                                          {12, "Vesper", 12500, 399, 400}};
// Its id must differ from those of the tanks above: all purchases share one list, and Shop looks
// for the box first.
const StoreMysteryBoxItemDto mysteryBox{.Id = 1, .PriceGold = 300};
// In the order in which a player gets them, then from the start again. Five boxes, for 1500 gold,
// bring one legendary tank, two rare and two common ones. The list can't be empty, since Shop
// divides by its size.
const std::vector<Rarity> mysteryRarities{rare, common, common, rare, legendary};
// Each type that Shop::CountOf accepts needs a row here, because buying looks up the price without
// asking whether it was found.
const std::vector<BoosterItem> boosters{{.Type = BoosterType::ImproveDamage, .Price = Exact("2.5")},
                                        {.Type = BoosterType::Microstun, .Price = Exact("2.5")},
                                        {.Type = BoosterType::Slowdown, .Price = Exact("1.75")},
                                        {.Type = BoosterType::TransparentBullets, .Price = 4}};

// ---- the wallet
static UserCryptoWalletDto CryptoWallet(const char* network, const char* subNetwork, const char* currency,
                                        bool withdraw) {
  // Without any characters, as for ethereum, SubNetwork is left a default Text.
  return {.Network = network,
          .SubNetwork = *subNetwork ? Text(subNetwork) : Text(),
          .Currency = currency,
          .Active = true,
          .Withdraw = withdraw,
          .Deposit = true};
}
// USDT is there on two networks, so a currency alone doesn't tell which wallet is meant.
const std::vector<UserCryptoWalletDto> wallets{
    // network, sub-network, currency, whether money can also leave there
    CryptoWallet("bsc", "BEP-20", "USDT", true), CryptoWallet("ethereum", "", "USDC", true),
    CryptoWallet("tron", "TRC-20", "USDT", false)};

// The least amount is a text and may have a fraction; the largest one and the fee are whole
// numbers.
static WalletOperationConfig Terms(const char* min, int max, float commission, int fee) {
  return {.Status = "active",
          .Data = WalletOperationData{.Min = Exact(min), .Max = max, .Commission = commission, .Fee = fee}};
}
// Both directions of exchange share the maximum, the commission of 0.05 and the absence of a fee;
// they differ in code, name and least amount.
static WalletOperationConfig Pair(int code, const char* name, const char* min) {
  WalletOperationConfig row = Terms(min, 100000, 0.05f, 0);
  row.CurrencyPair = CurrencyPair{.Code = code, .DisplayName = name};
  return row;
}
const WalletOperationsConfigs terms{.Deposit = Terms("20", 50000, 0, 0),
                                    .Withdrawal = Terms("10", 5000, 0.02f, 1),
                                    .Convert = {{Pair(1, "gold/usd", "10"), Pair(2, "usd/gold", "1")}}};
const std::vector<Rate> rates{{0.05f}, {0.048f, "inactive"}, {0.052f}};

const ClientStaticData staticData{.BuyTankUrl = "https://example.org/tanks",
                                  .WalletEnabled = true,
                                  .ShowTankPurchaseNotificationAfterBattles = 3,
                                  .TxUrls = {{}}};
}  // namespace Quarnel::Api::StandIn::Tables
