// The state of the little world that can't be computed, as its file holds it. All else follows from this and from
// Tables.h, so that old files follow new rules.
//
// A member that an older file lacks is read as 0, "" or an empty list: hence wear instead of durability, and fuel used
// instead of fuel left.
#pragma once
#include "Api/Records/Social.h"
#include "Api/Records/TankParts.h"
#include "Api/Records/User.h"
#include "Api/Records/Wallet.h"

namespace Quarnel::Api::StandIn {
using Api::operator==;  // for templates elsewhere

struct OwnedTank {
  RECORD;
  std::string Id;
  std::string Design;  // its name in Tables::designs
  std::int32_t LevelUps = 0;
  std::int32_t Exp = 0;
  std::int32_t ExpToday = 0;
  std::int32_t Wear = 0;
  std::int32_t FuelUsed = 0;
  std::int32_t Refuels = 0;  // bought today
  TankDistributePointsDto Points;
  std::vector<std::int32_t> Stars;  // their levels, by slot
  std::int32_t Perk = 0;            // of TankPerkType
  bool PerkBought = false;          // the next one, and not accepted yet
  Optional<BoosterType> Booster;
  std::int32_t Rating = 0;
  TankStatisticDto Free;    // battles without a stake
  TankStatisticDto Staked;  // and with one
};

struct Relationship {
  RECORD;
  std::string Id;
  RelationshipType Type{};
  Instant Since;
};

using Dates = std::vector<std::pair<std::string, Instant>>;
using Counts = std::vector<std::pair<std::string, std::int32_t>>;

struct Account {
  RECORD;
  std::string TokenKey;              // in all its tokens
  std::vector<std::string> SignIns;  // "device ...", "gpg ...": each leads to this account alone
  std::string Password;              // hashed; "" until there is one
  std::string BannedFor;
  Instant Since;
  UserDto User;
  std::vector<OwnedTank> Tanks;
  Instant Refuelled;
  std::vector<std::int32_t> Bought;            // items of the store
  Dates Wallets;                               // since when it has them, by network and currency
  std::vector<UserWalletHistoryRow> Payments;  // the latest last
  std::int32_t NewTerms = 0;                   // how often they have changed beside the daily change
  std::vector<Relationship> Relationships;
  std::vector<UserNotificationDto> Notifications;
  std::int64_t LastNotification = 0;  // ids only grow
  std::int32_t Visits = 0;            // by others, of themselves
  Counts Searches;                    // by match type
  std::string LastMap;                // no two matches in a row have the same
  Decimal Stake;                      // of the match that is searched or played
};

struct SavedGame {
  RECORD;
  static constexpr int version = 1;
  std::int32_t Version = 0;
  Instant Time;   // up to which the worlds have advanced
  Instant Clock;  // what the computer's showed then
  std::vector<Account> Accounts;
};

// Throws when no world can have come to this: somebody has edited the file.
void Check(const SavedGame& game);

TankStatisticDto Sum(const TankStatisticDto& a, const TankStatisticDto& b);
}  // namespace Quarnel::Api::StandIn
