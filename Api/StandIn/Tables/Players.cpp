/*
 * Builds two kinds of account: one rich in tanks, friends and past payments, and one nearly empty.
 * The payments table is made at program start; EstablishedPlayer fills an Account with fixed
 * figures and then writes those payments into it, dated back from the given time. Newcomer needs
 * just a number and no clock. Both read the designs defined in Tanks.cpp, so neither may be called
 * from another file's static initialiser, when that table may not exist yet.
 */
#include "Api/StandIn/DescribeTank.h"
#include "Api/StandIn/Player.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn::Tables {
// One a day before now, the latest first.
static UserWalletHistoryRow Payment(const char* type, const char* network, const char* currency, const char* amount,
                                    const char* status = "approved") {
  // Amounts come as text because a binary float can't hold 97.02 or 0.000125 exactly. The parsed
  // value is dereferenced at once, so a new row needs a valid decimal number.
  return {.Type = type, .Network = network, .Currency = currency, .Amount = *Decimal::parse(amount), .Status = status};
}
// Withdrawals stand here without a minus, since UserPostWalletHistory adds it: 97.02 is listed as
// -97.02. Rows of type game carry their own sign. No row is pending; one that was would be far
// older than Tables::paymentTakes, and Wallet::Advance would decide it at its first call.
static const std::vector<UserWalletHistoryRow> payments{Payment("game", "", "gold", "36.4"),
                                                        Payment("withdraw", "ethereum", "USDC", "97.02"),
                                                        Payment("deposit", "bsc", "USDT", "1250.5"),
                                                        Payment("convert", "", "gold", "10000"),
                                                        Payment("withdraw", "bsc", "USDT", "2400.123456", "rejected"),
                                                        Payment("deposit", "ethereum", "USDC", "0.000125"),
                                                        Payment("game", "", "gold", "27"),
                                                        Payment("game", "", "gold", "-5"),
                                                        Payment("game", "", "gold", "540"),
                                                        Payment("game", "", "gold", "-100"),
                                                        Payment("deposit", "bsc", "USDT", "40"),
                                                        Payment("convert", "", "usd", "18.5"),
                                                        Payment("game", "", "gold", "-0.5"),
                                                        Payment("withdraw", "bsc", "USDT", "20"),
                                                        Payment("game", "", "gold", "5.4"),
                                                        Payment("game", "", "gold", "-1"),
                                                        Payment("deposit", "tron", "USDT", "75"),
                                                        Payment("convert", "", "gold", "250")};

// Since is now, so UserGetWalletOperations counts its days, and with them the rates, from this
// moment. EthAccount must be filled in, or withdrawals are refused. The wallet's key has the form
// that KeyOf in Wallet.cpp builds, and its date lies further back than Tables::walletTakes, so its
// address shows at once.
Account EstablishedPlayer(Instant now) {
  // Shared by several tanks below. Win and Lose add up to Battles, 23 + 19 = 42, as they do in the
  // figures of tank-1: 611 + 673 = 1284 and 58 + 38 = 96.
  const TankStatisticDto fights{.Battles = 42,
                                .Win = 23,
                                .Lose = 19,
                                .DamageProduced = 8260,
                                .Kill = 16,
                                .Death = 28,
                                .Bonus = 96,
                                .DamageReceived = 7940};
  // LevelUps counts from the first level, and Exp covers the level bought: tank-2 has 24, so level
  // 25, which asks for 445000 of its 452000, and its 4 x 25 points are all that the levels give.
  // tank-4 stands just below two bounds: 20600 of the 21000 for level 8, and a rating of 2480
  // against 2500. Tank ids must differ, as World::TellTanks finds a tank by its id.
  Account account{
      .Since = now,
      .User = {.UniqueId = "marlow",
               .EthAccount = "0x4F2c81D7e0A96b35CeF4108B7a2D9e63f5C0b9aB",
               .CountryCode = "de",
               .Nickname = "Marlow",
               .Gold = *Decimal::parse("12480.5"),
               .Usd = *Decimal::parse("1904.352"),
               .BoosterImproveDamage = 12,
               .BoosterMicroStun = 3,
               .BoosterSlowdown = 140,
               .Rating = 99192,
               .LoginMethods = {{}},
               .Region = "Europe"},
      // id, design, levels bought, experience, of today, wear, fuel used
      .Tanks = {{.Id = "tank-1",
                 .Design = "Hornbeam",
                 .LevelUps = 6,
                 .Exp = 37480,
                 .ExpToday = 1240,
                 .Wear = 14,
                 .FuelUsed = 5,
                 .Points = {.Body = 5, .Chassis = 3, .Tower = 5, .Barrel = 4},
                 .Stars = {2, 2, 1},
                 .Rating = 1860,
                 .Free = {.Battles = 1284,
                          .Win = 611,
                          .Lose = 673,
                          .DamageProduced = 1234567,
                          .Kill = 3907,
                          .Death = 2118,
                          .Bonus = 9455,
                          .DamageReceived = 998310},
                 .Staked = {.Battles = 96,
                            .Win = 58,
                            .Lose = 38,
                            .DamageProduced = 18350,
                            .Kill = 241,
                            .Death = 112,
                            .Bonus = 1640,
                            .DamageReceived = 9204}},
                {.Id = "tank-2",
                 .Design = "Thunderhead",
                 .LevelUps = 24,
                 .Exp = 452000,
                 .FuelUsed = 1,
                 .Points = {.Body = 25, .Chassis = 25, .Tower = 25, .Barrel = 25},
                 .Stars = {3, 3, 3, 2, 2},
                 .Rating = 3120,
                 .Free = fights,
                 .Staked = fights},
                {.Id = "tank-3", .Design = "Громобой", .LevelUps = 8, .Exp = 29400, .Wear = 42, .Rating = 990},
                // one victory changes its durability, level and rank
                {.Id = "tank-4",
                 .Design = "Marten",
                 .LevelUps = 6,
                 .Exp = 20600,
                 .Wear = 22,
                 .Rating = 2480,
                 .Staked = fights},
                {.Id = "tank-5", .Design = "Кремень", .LevelUps = 4, .Exp = 7100, .Wear = 69, .FuelUsed = 8},
                {.Id = "tank-6", .Design = "Bracken", .LevelUps = 10, .Exp = 47300, .Wear = 23, .FuelUsed = 4},
                {.Id = "tank-7", .Design = "Whelk", .LevelUps = 3, .Exp = 4200, .Free = fights},
                {.Id = "tank-8", .Design = "Lynx", .LevelUps = 2, .Exp = 3750, .Wear = 10, .FuelUsed = 2},
                {.Id = "tank-9", .Design = "Alder", .LevelUps = 1, .Exp = 810, .Wear = 36},
                {.Id = "tank-10", .Design = "Sorrel", .Exp = 640, .FuelUsed = 10},
                {.Id = "tank-11", .Design = "Gudgeon", .Exp = 120, .Wear = 88, .FuelUsed = 3},
                {.Id = "tank-12", .Design = designs.front().name, .Exp = 310, .ExpToday = 310}},
      .Refuelled = RefuelledBefore(now),
      .Wallets = {{"bsc BEP-20 USDT", now - hours(24)}},
      .Relationships = {{.Id = "anna", .Type = RelationshipType::Friend},
                        {.Id = "ysolde", .Type = RelationshipType::Friend},
                        {.Id = "kremen", .Type = RelationshipType::Friend},
                        {.Id = "kettle", .Type = RelationshipType::Friend},
                        {.Id = "bolt", .Type = RelationshipType::Friend},
                        {.Id = "quiet-oak", .Type = RelationshipType::Friend},
                        {.Id = "romashka", .Type = RelationshipType::Friend},
                        {.Id = "ladybird", .Type = RelationshipType::Friend},
                        {.Id = "dub", .Type = RelationshipType::Friend},
                        {.Id = "dmitri", .Type = RelationshipType::Friend},
                        {.Id = "willow", .Type = RelationshipType::PendingIncoming, .Since = now},
                        {.Id = "nails", .Type = RelationshipType::PendingOutgoing}}};
  // Writes the oldest payment first; UserPostWalletHistory turns the list round without looking at
  // dates and relies on this order. Row 0 falls 24 hours before now, row 1 48 hours less 37
  // minutes, so neighbours lie 23 hours 23 minutes apart and the times of day vary. The test comes
  // before the subtraction: the body sees size - 1 down to 0, and an empty table writes nothing.
  for (std::size_t i = payments.size(); i-- > 0;)
    WritePayment(account, payments[i], now - hours(24 * (i + 1)) + minutes(37 * i));
  return account;
}
// The number tells newcomers apart: 7 gives player-7 and Newcomer_7. EthAccount is left unset, so
// withdrawals are refused, and the one tank is the free design.
Account Newcomer(int number) {
  return {.User = {.UniqueId = "player-" + std::to_string(number),
                   .Nickname = "Newcomer_" + std::to_string(number),
                   .Gold = 150,  // for a first tank
                   .LoginMethods = {{}}},
          .Tanks = {{.Id = "tank-1", .Design = designs.front().name}}};
}
}  // namespace Quarnel::Api::StandIn::Tables
