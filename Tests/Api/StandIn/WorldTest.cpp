// The rules of the little world, with its clock in the test's hands.
#include <gtest/gtest.h>
#include "Api/Records/RecordRules.h"
#include "Api/StandIn/Rewards.h"
#include "Api/StandIn/World.h"
#include "Engine/Base/Context.h"
#include "Tests/Api/StandIn/FakeMatchHost.h"

namespace Quarnel::Api::StandIn {
namespace {
using namespace std::chrono_literals;

// The world learns the time only from the now that Pass hands to Advance, so hours and days go by
// without waiting. What the world sends is gathered in told, and the matches it orders are
// gathered in host, where the tests play the part of the match server by calling MatchOpened,
// MatchEnded and MatchFailed themselves.
class WorldTest : public testing::Test {
 protected:
  // The clock moves before the world sees it. Pass(0s) keeps the time but still runs Advance,
  // which is how the tests get the events of changes they have just made.
  void Pass(std::chrono::milliseconds time) { world.Advance(now += time); }
  std::string Told() { return std::exchange(told, ""); }  // names of the events since the last time
  // Six seconds are enough here for the search to find its players and to hand the host an order.
  // A refused search throws before that, so back() is reached only after a search that was taken.
  std::string Order(const char* type, Decimal bid) {
    world.MatchmakingSearch({.TankId = "tank-1", .Type = type, .Bid = bid, .NetworkVersion = 15});
    Pass(6s);
    return host.orders.back().id;
  }
  // Takes one match through its whole life: order, opened, ended, result read, result consumed.
  // The result is copied before GameMarkResultConsumed, and only after that can the next search of
  // the same test begin from a clean state.
  MatchPlayerResult Play(const char* type, Decimal bid, MatchPlayerResult figures) {
    const std::string id = Order(type, bid);
    world.MatchOpened(id, {"kcp://127.0.0.1:7"});
    world.MatchEnded(id, figures);
    const MatchPlayerResult result = *world.MatchmakingInfo().Result;
    world.GameMarkResultConsumed(id);
    Pass(0s);
    return result;
  }
  Decimal Gold() { return world.ProfileGet().Gold; }
  // Works out the daily gold apart from the world's own rule: the efficiency of each tank that
  // isn't free, times goldADay, times one plus the scale of its rank. A scale of 0.5 would thus
  // bring half as much again.
  Decimal EarnedADay() {
    Decimal sum;
    const auto tanks = world.GetMeTanks(0, 50);
    for (const auto& tank : *tanks.Content)
      if (!tank->IsFree)
        sum += tank->Efficiency2 * Tables::goldADay *
               (1 + Decimal::ofFloat(Tables::ranks[static_cast<std::size_t>(tank->Rank)].Scale));
    return sum;
  }
  TankDto Tank(const char* id = "tank-1") { return world.GetMeTankByUniqueId(id); }

  // These three stand before world because members are made in the order of their declaration, and
  // the initializer of world uses each of them.
  FakeMatchHost host;
  std::string told;
  Instant now = *DateTime::parse("2026-05-01T09:00:00Z")->instant();
  // Only the part of an event before its first colon is kept, with a space after it, so the tests
  // compare names and order but no contents.
  World world{
      Tables::EstablishedPlayer(now),
      now,
      {.send = [this](const std::string& event) { told += event.substr(0, event.find(':')) + " "; }, .host = &host}};
};

TEST_F(WorldTest, EventsFollowFromWhatHasChanged) {
  Pass(1s);
  // The first step may tell of the starting state, so that is thrown away before silence is
  // expected.
  Told();
  Pass(1s);
  EXPECT_EQ(Told(), "");
  world.RepairTankByUniqueId("tank-1");
  world.UserBuyStore(10);
  Pass(0s);
  // The repair and the purchase come before a single Advance. The user is told of once for both,
  // while the tank event comes twice.
  EXPECT_EQ(Told(), "user tank tank store ");
  world.ChangeGold(20000);
  world.UserBuyStore(12);  // the last one
  Pass(0s);
  // The store begins with three offers. Two purchases leave two of them, so an offer goes only
  // when its last piece is sold.
  EXPECT_EQ(world.UserGetStoreList().Tanks->size(), 2u);
  EXPECT_EQ(Told(), "user tank store ");
}

TEST_F(WorldTest, ARuleThatFailsIsToldOnceAndKeepsNoneOfTheOthers) {
  std::vector<std::string> log;
  eng::Context context;
  // The scope makes this context the current one, so the world's complaints reach the lambda. The
  // vector is declared before the context and therefore outlives it.
  const eng::Context::Scope scope(context);
  context.log.target = [&](eng::LogLevel, const std::string& line) { log.push_back(line); };
  const Decimal before = world.ProfileGet().Usd;
  Pass(1s);
  world.account.User.Gold = -1'000'000;  // the reward of the next day can't be paid
  Pass(24h);
  world.DepositArrives(20);
  Pass(2min);
  // The gold is still far below zero in the second step, yet the log has grown by no further line.
  // The deposit of 20 arrives all the same, which shows that one failing rule doesn't stop the
  // others.
  EXPECT_EQ(log.size(), 1u);
  EXPECT_EQ(world.ProfileGet().Usd, before + 20);
}

TEST_F(WorldTest, WhoeverRepeatsARequestForEverFillsNoDisk) {
  const auto link = [&](const std::string& token) { world.AddSignInWithAppleAuth({.IdentityToken = token}); };
  // One token can be too long by itself. The next line tries the other way to fill the store, with
  // many short ones, and some link before the hundredth has to be refused.
  EXPECT_THROW(link(std::string(60'000, 'x')), Refusal);
  EXPECT_THROW(for (int i = 0; i < 100; ++i) link(std::to_string(i)), Refusal);
  const auto history = [&](const char* type) { return world.UserPostWalletHistory(type, 0, 1); };
  // A withdrawal carries the fingerprint of the terms that were read just before. It is posted
  // ahead of the flood of entries, so it is older than all of them when the history is cut.
  world.UserPostWalletWithdrawal({.Amount = 20,
                                  .Network = "bsc",
                                  .SubNetwork = "BEP-20",
                                  .Currency = "USDT",
                                  .Fingerprint = world.UserGetWalletOperations().Withdrawal->Fingerprint});
  for (int i = 0; i < 5100; ++i)
    world.ChangeGold(1, "game");
  const auto page = history("game");
  // The 4999 entries of the game and the one open withdrawal make 5000 together. The oldest
  // entries are dropped, but the withdrawal is passed over although it is older, because its
  // decision still has to be written into it.
  EXPECT_EQ(page.TotalSize, 4999);
  // The newest entry comes first. Its number lies above 5100 though fewer entries are left, so
  // numbers aren't taken from the length of the list and none is given twice.
  EXPECT_GT((*page.Content)[0]->Id, 5100) << "numbers go on";
  EXPECT_EQ(history("withdraw").TotalSize, 1) << "it isn't decided yet";
}

TEST_F(WorldTest, TheStoreDeliversWhatItShows) {
  world.ChangeGold(20000);
  // The offer is read once, before the first purchase, so each tank is compared with what the
  // buyer saw.
  const StoreItemListDto offer = world.UserGetStoreList();
  ASSERT_EQ(offer.Tanks->size(), 3u);
  for (const auto& item : *offer.Tanks) {
    const TankDto tank = *world.UserBuyStore(item->Id).Tank;
    EXPECT_EQ(tank.Image->Half, item->ImageUrl);
    EXPECT_EQ(tank.Rarity, item->Rarity);
    EXPECT_EQ(tank.Efficiency2, item->Efficiency);
  }
  // A set drops equal names, so five boxes give five entries only if no tank comes twice.
  std::set<std::string> fromBoxes;
  for (int i = 0; i < 5; ++i)
    fromBoxes.insert(*world.UserBuyStore(Tables::mysteryBox.Id).Tank->Name);
  EXPECT_EQ(fromBoxes.size(), 5u) << "each box brings another tank";
}

TEST_F(WorldTest, ANightRefuelsAndDecidesPayments) {
  const std::string terms = *world.UserGetWalletOperations().Withdrawal->Fingerprint;
  const Decimal usd = world.ProfileGet().Usd;
  for (const int amount : {20, 600})
    world.UserPostWalletWithdrawal(
        {.Amount = amount, .Network = "ethereum", .SubNetwork = "", .Currency = "USDC", .Fingerprint = terms});
  // Both amounts leave the account when they are asked for, 20 + 600 = 620, and not when they are
  // decided.
  EXPECT_EQ(world.ProfileGet().Usd, usd - 620);
  EXPECT_EQ(Tank().Fuel, 5);
  // The clock stands at 09:00 UTC, so three hours to the refill mean noon.
  EXPECT_EQ(Tank().FuelResetDelaySeconds, 3 * 3600);
  EXPECT_EQ(Tank().ExpGainedPerDay, 1240);
  const Decimal gold = Gold();
  // Sixteen hours lead from 09:00 to 01:00 of the next day. The refill, one daily reward and both
  // decisions lie in between, and the day's experience starts again from 0.
  Pass(16h);
  EXPECT_EQ(Gold(), gold + EarnedADay());
  EXPECT_EQ(Tank().Fuel, 10);
  EXPECT_EQ(Tank().ExpGainedPerDay, 0);
  EXPECT_EQ(world.ProfileGet().Usd, usd - 20) << "the larger one comes back";
  const auto history = world.UserPostWalletHistory("withdraw", 0, 2);
  // The history runs from the newest to the oldest, so the 600 that were asked for last stand at
  // index 0.
  EXPECT_EQ((*history.Content)[0]->Status, "rejected");
  EXPECT_EQ((*history.Content)[1]->Status, "approved");
  EXPECT_EQ((*history.Content)[1]->Amount, -20) << "it has left the account";
  EXPECT_EQ(world.GetUserNotifications({}, {}, {}).TotalSize, 3);
  Pass(48h);
  // Two more days bring two more rewards within a single step, three in all since the start.
  EXPECT_EQ(Gold(), gold + EarnedADay() * 3);
}

// Two worlds begin with the same account and get the same calls. One then goes twelve hours at
// once, the other minute by minute, and the whole accounts must be equal as JSON. So whatever
// happens in Advance has to take effect at the time it is due, and no choice may depend on how
// often Advance is called.
TEST_F(WorldTest, OneLongStepIsLikeManyShortOnes) {
  World other(world.account, now, {.send = [](const std::string&) {}, .host = &host});
  for (World* each : {&world, &other}) {
    each->DepositArrives(600);
    each->UserCreateCryptoWallet({.Network = "ethereum", .Currency = "USDC"});
    each->PostUserSendInvite("sable");
    each->PostUserGroupInvite("clara");
    each->MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 1000});
  }
  for (int minute = 0; minute < 12 * 60; ++minute)
    other.Advance(now + std::chrono::minutes(minute));
  Pass(12h);
  // The loop ends at minute 719, so the second world needs this last step to reach the same
  // instant.
  other.Advance(now);
  EXPECT_EQ(ToJson(world.account), ToJson(other.account));
}

TEST_F(WorldTest, AMatchBringsWhatItsRowSays) {
  const struct {
    const char* type;
    int bid;
    MatchPlayerResult figures;
    Decimal gold;
    int exp, rating;
  } cases[] = {{"death_match", 5, {.Position = 1, .DamageProduced = 418400, .Kills = 3}, 27, 1125, 36},
               {"capture_the_flag", 5, {.Position = 1, .DoubleExp = true}, 9, 1530, 30},
               {"capture_the_flag", 5, {.Position = 2, .Kills = 30}, 0, 2105, 40},  // the day's experience is reached
               {"death_match", 5, {.Position = 0}, 5, 0, 0},
               {"death_match", 5, {.ForceQuit = true, .Position = 1}, 0, 0, -20}};  // a quitter never wins
  // The rows build on each other, since the same tank plays them all. It has gained 1240
  // experience that day already; with 1125 and 1530 that makes 3895, so the third row gets only
  // the 2105 that are left up to 6000, and the fourth none.
  for (const auto& each : cases) {
    const Decimal before = Gold();
    const MatchPlayerResult result = Play(each.type, each.bid, each.figures);
    EXPECT_EQ(result.Gold, each.gold);
    // The stake goes when the search begins and the winnings come at the end. The first row costs
    // 5 and brings 27, a gain of 22.
    EXPECT_EQ(Gold(), before - each.bid + each.gold);
    EXPECT_EQ(result.Exp, each.exp);
    EXPECT_EQ(result.Rating, each.rating);
  }
  EXPECT_EQ(world.account.Stake, 0) << "else it would come back with the next start";
  EXPECT_EQ(Tank().Rating, 1860 + 36 + 30 + 40 - 20);
  // Each of the five matches wears the tank by 5, the one that was quit included: 86 - 25 = 61.
  // Each also takes one of its five units of fuel.
  EXPECT_EQ(Tank().Durability, 86 - 5 * 5);
  EXPECT_EQ(Tank().Fuel, 0);
  // The statistics count damage in thousands and drop the rest, so 418400 adds 418.
  EXPECT_EQ(Tank().RftStats->DamageProduced, 18350 + 418);
  EXPECT_THROW(Order("death_match", 5), Refusal) << "no fuel";
  // Seat 0 is the player's own, and its id differs from match to match.
  EXPECT_NE(host.orders[1].seats[0].playerId, host.orders[2].seats[0].playerId);
  // The tank has no fuel any more, yet this mode takes it. Its rating goes to the player, while
  // the matches with a stake changed the rating of the tank.
  EXPECT_EQ(Play("fast_match", 0, {.Position = 1}).Rating, 24);
  EXPECT_EQ(world.ProfileGet().Rating, 99192 + 24) << "without stakes it is the player's";
  world.account.User.Rating = 3;
  EXPECT_EQ(Play("fast_match", 0, {.ForceQuit = true}).Rating, -3) << "nobody loses more than there is";
  EXPECT_EQ(world.ProfileGet().Rating, 0);
  for (std::size_t i = 1; i < host.orders.size(); ++i)
    EXPECT_NE(host.orders[i].map, host.orders[i - 1].map);
}

TEST_F(WorldTest, TheOrderHoldsThePlayersThatTheSearchHasShown) {
  world.UserUseBooster({.Type = BoosterType::Slowdown, .TankId = "tank-1"});
  world.PostUserGroupInvite("anna");
  Pass(4s);
  world.PostUserGroupCreateOffer({.TankId = "tank-1", .Type = "base_capture", .Bid = 5});
  Pass(4s);
  EXPECT_EQ(world.State(), MatchSearchState::Search) << "she has accepted";
  EXPECT_EQ(world.MatchmakingInfo().Search->GroupPreview->Players->size(), 2u);
  Pass(1200ms);
  EXPECT_EQ(world.MatchmakingInfo().Search->GroupPreview->Players->size(), 5u);
  Pass(400ms);
  EXPECT_EQ(world.State(), MatchSearchState::PrepareGame);
  EXPECT_EQ(world.MatchmakingInfo().Search->GroupPreview->Players->size(), 6u);
  EXPECT_TRUE(host.orders.empty()) << "one has time to see the last one";
  Pass(500ms);
  const MatchOrder& order = host.orders.back();
  std::string teams;
  for (const auto& seat : order.seats)
    teams += std::to_string(seat.team);
  // One digit for each seat. The player and the invited friend hold seats 0 and 1 and share team
  // 1; seat 4 joins them, while seats 2, 3 and 5 make up team 2, so it is three against three.
  EXPECT_EQ(teams, "112212");
  EXPECT_EQ(order.seats[1].nickname, "Anna");
  EXPECT_EQ(order.seats[0].tank.Booster, BoosterType::Slowdown);
  EXPECT_FALSE(order.seats[2].tank.Booster);
  const TankStats mine = *order.seats[0].tank.Stats, theirs = *order.seats[2].tank.Stats;
  // The opponent's damage has to lie between that of the first design and that of the player's
  // boosted tank.
  EXPECT_LT(theirs.Damage, mine.Damage) << "a better tank wins more often";
  EXPECT_GT(theirs.Damage, Tables::designs.front().stats.Damage) << "but not always";
  world.MatchEnded(order.id, {.Position = 1});
  EXPECT_FALSE(Tank().Booster) << "it is used up";
}

TEST_F(WorldTest, NobodyElseHasThePlayersTank) {
  for (const OwnedTank& tank : world.account.Tanks)
    for (int match = 0; match < 8; ++match) {
      world.MatchmakingSearch({.TankId = tank.Id, .Type = "fast_match"});
      Pass(7s);
      const auto& seats = host.orders.back().seats;
      for (std::size_t i = 1; i < seats.size(); ++i)
        EXPECT_NE(seats[i].tank.Name, seats[0].tank.Name);
      // The match is given up, since the next search needs the last one out of the way.
      world.MatchmakingCancel();
    }
}
TEST_F(WorldTest, EveryWayOutOfASearchReturnsTheStake) {
  const Decimal gold = Gold();
  // Each way leaves the search at another stage: while searching, with all found, after the order,
  // by a failure of the host, and after leaving an opened match. The stake of 100 must be back
  // after each, and exactly once.
  const std::function<void()> ways[] = {[&] { world.MatchmakingCancel(); },
                                        [&] { Pass(2s), world.MatchmakingCancel(); },  // all are found
                                        [&] { Pass(6s), world.MatchmakingCancel(); },
                                        [&] { Pass(6s), world.MatchFailed(host.orders.back().id, "no room"); },
                                        [&] {
                                          Pass(6s);
                                          world.MatchOpened(host.orders.back().id, {});
                                          world.GameForceExit();
                                          // The player has gone already, and the host reports the
                                          // failure only now. The stake comes back even so.
                                          world.MatchFailed(host.left.back(), "gone");
                                        }};
  for (const auto& out : ways) {
    world.MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 100});
    EXPECT_EQ(Gold(), gold - 100);
    out();
    EXPECT_EQ(world.State(), MatchSearchState::Cancelled);
    EXPECT_EQ(Gold(), gold);
  }
  world.MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 1000});
  // A search that finds nobody still runs after 29 seconds and is given up at 30.
  Pass(29s);
  EXPECT_EQ(world.State(), MatchSearchState::Search);
  Pass(1s);
  EXPECT_EQ(Gold(), gold) << "nobody plays for that much";
  world.MatchmakingSearch({.TankId = "tank-1", .Type = "death_match", .Bid = 100});
  // The account is copied while 100 gold are at stake. A world made from such an account puts the
  // stake back at its start, as no search outlives the program.
  const World next(world.account, now, {.send = [](const std::string&) {}});
  EXPECT_EQ(next.account.User.Gold, gold) << "the program has ended meanwhile";
}

TEST_F(WorldTest, PeopleAnswerInTheirOwnWay) {
  for (const char* id : {"boris", "clara", "sable"})
    world.PostUserSendInvite(id);
  Pass(5s);
  // Gives None for somebody without an entry, so a refused invitation looks the same as one that
  // was never sent.
  const auto with = [&](const char* id) {
    for (const Relationship& each : world.account.Relationships)
      if (each.Id == id)
        return each.Type;
    return RelationshipType::None;
  };
  EXPECT_EQ(with("boris"), RelationshipType::None);
  EXPECT_EQ(with("clara"), RelationshipType::PendingOutgoing);
  EXPECT_EQ(with("sable"), RelationshipType::Friend);
  EXPECT_THROW(world.FriendRequestArrives("sable"), Refusal) << "a friend stays one";
  // The search passes over spaces at both ends and the case of letters, and a part of the name is
  // enough.
  EXPECT_EQ(*world.GetUserProfileByQuery(" hollyhock ").Nickname, "Hollyhock_York");
}

TEST_F(WorldTest, AGroupLives) {
  // Writes the group as one string in the order of its members, with a star behind the owner; no
  // group gives an empty one.
  const auto members = [&] {
    std::string all;
    const UserGroupDto group = world.GetUserGroupInfo();
    for (const auto& member : *group.Members)
      all += *member->User->UniqueId + (member->Owner ? "* " : " ");
    return all;
  };
  for (const char* id : {"anna", "bolt", "clara"})
    world.PostUserGroupInvite(id);
  Pass(5s);
  EXPECT_EQ(members(), "marlow* anna bolt ");
  EXPECT_THROW(world.PostUserGroupInvite("sable"), Refusal) << "it is full";
  Pass(60s);
  EXPECT_EQ(members(), "marlow* anna ") << "Bolt never stays";
  EXPECT_TRUE(world.GetUserGroupInvites({}, {}, {}).Content->empty()) << "Clara's has run out";

  world.GroupInviteArrives("nemov");
  // Whoever accepts an invitation leaves the group of their own, so the former members are gone
  // from the list.
  world.PostUserGroupAcceptInvite("nemov");
  EXPECT_EQ(members(), "nemov* marlow ");
  Told();
  Pass(50s);
  EXPECT_EQ(members(), "") << "he removes the player";
  EXPECT_NE(Told().find("group_member group "), std::string::npos);

  world.GroupInviteArrives("ysolde");
  world.PostUserGroupAcceptInvite("ysolde");
  Pass(50s);
  ASSERT_EQ(world.GetUserGroupOffer().Content->size(), 1u);
  Pass(50s);
  EXPECT_TRUE(world.GetUserGroupOffer().Content->empty()) << "she has taken it back";
}

TEST_F(WorldTest, FriendsInviteAndStrangersAskWhileThePlayerIsThere) {
  std::set<std::string> asked;
  // Keeps the player present for the given minutes and declines whatever comes, so that no open
  // invitation or request holds back the next. It counts both kinds.
  const auto visits = [&](int minutes) {  // how many, of a player who refuses all
    int count = 0;
    for (; minutes > 0; --minutes) {
      // This is what marks the player as present. Where the test passes hours without it, nobody
      // comes.
      world.lastCall = now;
      Pass(1min);
      const auto invites = world.GetUserGroupInvites(UserGroupInviteType::Incoming, {}, {});
      for (const auto& invite : *invites.Content) {
        EXPECT_EQ(world.RelationTo(*invite->User->UniqueId), RelationshipType::Friend);
        world.DeleteUserGroupInvite(*invite->User->UniqueId);
        ++count;
      }
      // Runs over a copy, because DeleteUserRelationship changes the list itself. The check of
      // Since takes only requests that came within this minute.
      for (const Relationship& each : std::vector(world.account.Relationships))
        if (each.Type == RelationshipType::PendingIncoming && each.Since > now - 1min) {
          // insert tells whether the id is new, so a stranger who asks again after a refusal fails
          // here.
          EXPECT_TRUE(asked.insert(each.Id).second) << each.Id << " insists";
          world.DeleteUserRelationship(each.Id);
          ++count;
        }
    }
    return count;
  };
  Pass(3h);
  EXPECT_GT(visits(180), 10);
  EXPECT_GT(asked.size(), 1u);
  Order("fast_match", 0);
  EXPECT_EQ(visits(30), 0) << "a battle isn't disturbed";
  world.MatchmakingCancel();
  EXPECT_GT(visits(30), 0);
  Pass(3h);
  EXPECT_TRUE(world.GetUserGroupInvites({}, {}, {}).Content->empty()) << "nobody is there";
  EXPECT_EQ(visits(2), 0) << "who comes back looks around first";
}

TEST_F(WorldTest, LeaderboardsHaveSeveralPagesAndPinWhatIsOwn) {
  const auto tanks = world.TankLeaderboardGet(1, 20);
  // Pages count from 0, so page 1 of 20 rows begins with position 20 + 1.
  EXPECT_EQ((*tanks.Rows)[0]->Position, 21);
  EXPECT_EQ(tanks.Pinned->size(), 11u) << "all but the free one";
  const auto players = world.UserLeaderboardGet(0, 20);
  EXPECT_EQ(players.Pinned->Position, 7);
  // The player's own row is pinned and also stands at its place in the list, position 7 at index
  // 6.
  EXPECT_EQ((*players.Rows)[6], players.Pinned);
  EXPECT_GT(players.Total, 20);
  EXPECT_EQ(world.UserKillStatsGet(0, 20).Me->Position, 2);
  // The player now bears the name of the one in first place. The position must stay 2, so the own
  // row can't be looked up by nickname.
  world.account.User.Nickname = "Ysolde";
  EXPECT_EQ(world.UserKillStatsGet(0, 20).Me->Position, 2) << "the first one has the same name";
}

TEST_F(WorldTest, NewcomersPlayTheModesThatTakeFreeTanks) {
  World newcomer(Tables::Newcomer(1), now, {.send = [](const std::string&) {}, .host = &host});
  const MatchTypesDto types = world.MatchTypesList();
  for (const auto& type : *types.Values) {
    // Modes for groups are left out, since both players are alone here.
    if (type->Info->ClientDescription->Group)
      continue;
    SearchMatchRequestDto request{.TankId = "tank-1", .Type = type->MatchType, .Bid = (*type->Info->Bids)[0]};
    EXPECT_NO_THROW(world.CheckSearch(request)) << *type->MatchType;
    if (type->Info->FreeTankSupport)
      EXPECT_NO_THROW(newcomer.CheckSearch(request)) << *type->MatchType;
    else
      EXPECT_THROW(newcomer.CheckSearch(request), Refusal) << *type->MatchType;
  }
  newcomer.MatchmakingSearch({.TankId = "tank-1", .Type = "fast_match"});
  newcomer.Advance(now + 6s);
  newcomer.MatchOpened(host.orders.back().id, {});
  newcomer.MatchEnded(host.orders.back().id, {.Position = 6});
  EXPECT_EQ(newcomer.MatchmakingInfo().Result->DurabilityLoss, 0) << "nobody can repair the free tank";
}
// A button of the menu knows them all beforehand.
TEST_F(WorldTest, ABattleIsRefusedOnlyForReasonsThatTheMatchTypeNames) {
  OwnedTank& tank = world.account.Tanks.front();
  // Both faults are set at once, so the answers also show their order: wear is named before fuel,
  // and fuel only once the wear is gone.
  tank.Wear = 100;
  tank.FuelUsed = Tables::fuel;
  // Gives the reason up to its first colon, or an empty string if the battle is allowed.
  // CheckSearch starts nothing, so it can be asked again and again.
  const auto refuses = [&](const char* type, std::size_t together = 1) {
    try {
      world.CheckSearch({.TankId = tank.Id, .Type = type, .Bid = world.ModeNamed(type).Bids->front()}, together);
      return std::string();
    } catch (const Refusal& refusal) {
      return refusal.message.substr(0, refusal.message.find(':'));
    }
  };
  EXPECT_EQ(refuses("fast_match"), "");
  EXPECT_EQ(refuses("death_match"), "not_have_durability");
  tank.Wear = 0;
  EXPECT_EQ(refuses("death_match"), "not_have_energy");
  EXPECT_EQ(refuses("fast_match", 2), "This match type disabled with current group size");
  EXPECT_EQ(refuses("training_flag", 3), "");
  world.GroupInviteArrives("anna");
  world.PostUserGroupAcceptInvite("anna");
  EXPECT_THROW(world.MatchmakingSearch({.TankId = "tank-2", .Type = "training_flag"}), Refusal) << "Anna leads";
}
}  // namespace
}  // namespace Quarnel::Api::StandIn
