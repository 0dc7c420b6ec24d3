// All figures and names of the little world, a row a line. The rules beside this folder hold none: a new tank, match
// type, price or person is one more line here.
#pragma once
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Admin/TankLevels.h"
#include "Api/Admin/TankNames.h"
#include "Api/Records/Matchmaking.h"
#include "Api/Records/Store.h"
#include "Api/Records/User.h"
#include "Api/Records/Wallet.h"
#include "Api/StandIn/SavedGame.h"

namespace Quarnel::Api::StandIn::Tables {
using std::chrono::hours, std::chrono::milliseconds, std::chrono::minutes, std::chrono::seconds;

// ---- MatchTypes.cpp
extern const std::vector<std::pair<std::string, MatchModeConfig>> matchTypes;  // by their keys, as the menu lists them
extern const Decimal commission;                                               // of prizes
extern const std::vector<int> searching;                                       // how many, for each stake
inline constexpr milliseconds oneIsFoundIn(400);
inline constexpr milliseconds completeLasts(500);  // all are found and seen, before the match is prepared
inline constexpr int stakeOfNobody = 1000;         // for that much nobody plays
inline constexpr seconds nobodyIsFoundIn(30);
inline constexpr int waitForPlayers = 2;  // seconds in the room: only one can come
inline constexpr int wearOfMatch = 5;

// ---- Tanks.cpp
enum Rarity { common, rare, legendary };
struct TankDesign {
  std::string name, tags, country;
  Rarity rarity;
  std::string picture;
  TankStats stats;  // of a new one
  bool isFree = false;
};
extern const std::vector<TankDesign> designs;   // the free tank first
extern const std::vector<TankLevelRow> levels;  // a new tank has the first
extern const TankDistributePointResponse parts;
extern const std::vector<RatingScalePair> ranks;
extern const std::vector<TankStarProduct> stars;
extern const std::vector<Decimal> efficiency, repair;  // by rarity: of a new tank; for each per cent of wear
extern const Decimal goldADay;                         // that a tank earns, for each point of its efficiency
inline constexpr int starSlots = 5;
inline constexpr int fuel = 10, refuels = 3, refuelCost = 25;
inline constexpr hours fuelLasts(4);  // all tanks are refuelled together, at fixed hours
inline constexpr int expOfDay = 3000, expOfDayPerLevel = 500, expOfDayFree = 1000;
inline constexpr int perkCost = 80;

// ---- Money.cpp
struct TankOnSale {
  int id;
  std::string design;
  int gold;
  int sold, made;  // before anybody here has bought one
};
extern const std::vector<TankOnSale> tanksOnSale;  // one of each rarity
extern const StoreMysteryBoxItemDto mysteryBox;
extern const std::vector<Rarity> mysteryRarities;  // of what comes out, one after the other
extern const std::vector<BoosterItem> boosters;
extern const std::vector<UserCryptoWalletDto> wallets;
extern const WalletOperationsConfigs terms;
struct Rate {
  float dollarsForGold;
  const char* buyingGold = "active";
};
extern const std::vector<Rate> rates;  // a new one each day
extern const ClientStaticData staticData;
inline constexpr seconds paymentTakes(5), walletTakes(2);
inline constexpr int rejectedAbove = 500;  // dollars

// ---- People.cpp
enum class Presence { Online, Offline, Plays, Searches, ComesAndGoes };
enum class Answer { Accepts, Declines, Never };                // to friend requests, invitations and offers
enum class Habit { Stays, Leaves, Offers, HandsOver, Kicks };  // of a group's member, and the last three of its owner
struct Person {
  std::string id, nickname;
  int tanks = 0, rating = 0, kills = 0;
  std::string tank = {};  // the best one's design
  int tankRating = 0;
  int avatar = 0;  // of the pictures; 0 for none
  Presence presence = Presence::Online;
  Answer answer = Answer::Accepts;
  Habit habit = Habit::Stays;
};
extern const std::vector<Person> people;
extern const std::vector<ClientGameServerInfoDto> regions;  // their addresses tell after how many ms they answer
inline constexpr seconds answerTakes(4), habitTakes(45), presenceLasts(180), presenceDiffers(50);
inline constexpr seconds invitationLasts(60), offerLasts(45), codeLasts(300);
inline constexpr hours friendRequestLasts(72);
inline constexpr std::size_t groupSize = 3;                // as large as a team
extern const std::vector<SearchMatchRequestDto> offers;    // of an owner; after the last one the owner leaves
extern const std::vector<std::string> visitors;            // turn to the player by themselves, one after the other
inline constexpr minutes firstVisitIn(3), visitsEvery(8);  // while the player is there
inline constexpr minutes attentionLasts(15);               // a player who does nothing for that long isn't there
inline constexpr seconds visitorsWait(15);                 // after a battle

// ---- Players.cpp
Account EstablishedPlayer(Instant now);  // with all modes open
Account Newcomer(int number);
}  // namespace Quarnel::Api::StandIn::Tables
