// An hour with the backend's little world, at random: the player, others and the network do what they like.
#include <gtest/gtest.h>
#include "Client/AuthorizationSystem.h"
#include "Client/FriendSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Client/PaymentSystem.h"
#include "Client/StoreSystem.h"
#include "Client/UserEventSystem.h"
#include "Client/UserNotificationSystem.h"
#include "Client/WalletSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Engine.h"
#include "Tests/Client/WorldClient.h"

namespace Quarnel::Client {
namespace {
class HourTest : public testing::TestWithParam<int> {
 protected:
  HourTest() {
    engine.log.target = {};
    for (const std::size_t account : {0u, 1u}) {
      backend.TheWorld(account).account.User.Gold = 900;  // for as many tanks as one page of them holds
      for (std::size_t i = 0; i < 45; ++i) {
        people.push_back("p" + std::to_string(i));
        backend.TheWorld(account).AddPerson(people.back());
        if (i % 5 != account)
          backend.TheWorld(account).FriendRequestArrives(people.back());
      }
    }
  }
  void Run(double seconds) {
    for (double t = 0; t < seconds; t += 0.1)
      engine.step(0.1);
  }
  bool Chance(double probability) { return engine.random.chance(probability); }

  // One thing that the player, another one or the backend does; what isn't possible just now is refused.
  void SomethingHappens() {
    auto& world = backend.TheWorld(account);
    const std::string who = engine.random.oneOf(people), tank = "tank-" + std::to_string(engine.random.between(1, 7));
    const std::vector<std::function<void()>> acts{
        [&] { world.FriendRequestArrives(who); },
        [&] { world.AnswersFriendRequest(who, Chance(0.5)); },
        [&] { world.ComesOnline(who); },
        [&] { world.GoesOffline(who); },
        [&] { world.GroupInviteArrives(who); },
        [&] { world.AnswersGroupInvite(who, Chance(0.7)); },
        [&] { world.OfferArrives({.Type = "fast_match"}); },
        [&] { world.AnswersOffer(who, Chance(0.7)); },
        [&] { MatchGoesOn(); },
        [&] { world.GroupInviteIsTakenBack(who); },
        [&] { world.OfferIsTakenBack(); },
        [&] { world.LeavesGroup(who); },
        [&] { world.IsKicked(); },
        [&] { world.DepositArrives(5); },
        [&] { world.WalletNotificationArrives({}); },
        [&] { friends.SendInviteAsync(who).forget(); },
        [&] { friends.AcceptInviteAsync(who).forget(); },
        [&] { friends.RemoveFromFriendsAsync(who).forget(); },
        [&] { group.SendInviteAsync(who).forget(); },
        [&] { group.AcceptGroupInviteAsync(who).forget(); },
        [&] { group.CreateGroupMatchOfferAsync(tank, "fast_match", 0).forget(); },
        [&] { group.SetGroupOwnerAsync(who).forget(); },
        [&] { group.CancelGroupOfferAsync().forget(); },
        [&] { group.LeaveGroupAsync().forget(); },
        [&] { matchmaking.SearchAsync(tank, "fast_match", 0).forget(); },
        [&] { matchmaking.CancelSearch(); },
        [&] { matchmaking.ForceQuit(); },
        [&] {
          if (const auto state = matchmaking.State(); state && state->RequestId)
            matchmaking.ConsumeResult(*state->RequestId);
        },
        [&] { Game::Get<PaymentSystem>()->UseBoosterAsync(BoosterType::ImproveDamage, tank).forget(); },
        [&] { Game::Get<PaymentSystem>()->RepairAsync(tank).forget(); },
        [&] { Game::Get<PaymentSystem>()->BuyTankByRarityAsync(0).forget(); },
        [&] { wallet.CreateWalletAsync("ethereum", {}, "USDC").forget(); },
    };
    try {
      engine.random.oneOf(acts)();
    } catch (const Api::StandIn::Refusal&) {
    } catch (const ApiException&) {
    }
  }
  void MatchGoesOn() {
    if (backend.matches.orders.empty())
      return;
    const auto& order = backend.matches.orders.back();
    auto& world = backend.Accounts().Of(order.account);
    if (world.State() == MatchSearchState::PrepareGame)
      world.MatchOpened(order.id, {"kcp://127.0.0.1:7"});
    else
      world.MatchEnded(order.id, {.Position = engine.random.between(1, 7)});
  }
  void SignIn() {
    account = static_cast<std::size_t>(engine.random.below(2));
    authorization.SignInOverEmailAsync(backend.emails[account], backend.password).forget();
  }
  void NetworkFails() {
    const int what = engine.random.below(5);
    if (what == 0)
      backend.CutStreams();
    if (what == 1)
      eng::the<eng::ApplicationServices>().focusChanged(true);
    if (what == 2)
      backend.Accounts().LogOut(backend.TheWorld(account), LogoutCause::Banned, "");
    if (what == 3)
      authorization.Logout();
    if (what == 4 && !authorization.Authorized())
      SignIn();
  }
  static std::string WithoutCountdown(TankDto tank) {
    tank.FuelResetDelaySeconds.reset();
    return ToJson(tank);
  }
  void Compare() {
    auto& world = backend.TheWorld(account);
    EXPECT_TRUE(events.Connected());
    EXPECT_EQ(ToJson(*garage.User()), ToJson(world.ProfileGet()));
    const auto tanks = world.GetMeTanks(0, 20);
    EXPECT_EQ(garage.Tanks.size(), tanks.Content->size());
    for (const TankDto& tank : Present(tanks.Content))
      EXPECT_EQ(WithoutCountdown(*garage.GetTank(tank.UniqueId)), WithoutCountdown(tank));

    const auto relationships = world.GetUserRelationships({}, 0, 100);
    EXPECT_EQ(friends.Relationships.size(), relationships.Content->size());
    for (const RelationshipDto& each : Present(relationships.Content))
      EXPECT_EQ(ToJson(*friends.Relationships[*each.User->UniqueId]), ToJson(each));
    const auto members = world.GetUserGroupInfo();
    EXPECT_EQ(group.GroupMembers.size(), members.Members->size());
    for (const UserGroupMemberDto& each : Present(members.Members)) {
      const auto member = group.GroupMembers[*each.User->UniqueId];
      EXPECT_EQ(member->Owner, each.Owner);
      EXPECT_EQ(member->User->Online, each.User->Online);  // of other changes no event tells
    }
    const auto invites = world.GetUserGroupInvites({}, 0, 100);
    EXPECT_EQ(group.GroupInvites.size(), invites.Content->size());
    for (const UserGroupInviteDto& each : Present(invites.Content))
      EXPECT_EQ(group.GroupInvites[*each.User->UniqueId]->InviteType, each.InviteType);
    const auto offers = world.GetUserGroupOffer();
    EXPECT_EQ(bool(group.GroupMatchMatchOffer()), !offers.Content->empty());
    if (const auto offer = group.GroupMatchMatchOffer(); offer && !offers.Content->empty()) {
      EXPECT_EQ(offer->AcceptedUsers, offers.Content->front()->AcceptedUsers);
      EXPECT_EQ(offer->DeclinedUsers, offers.Content->front()->DeclinedUsers);
    }

    EXPECT_EQ(matchmaking.State()->State, world.State());
    EXPECT_EQ(*wallet.Wallets(), ItemsOf(world.UserGetCryptoWallets().Wallets));
    for (const StoreTankItemDto& item : ItemsOf(world.UserGetStoreList().Tanks))
      EXPECT_EQ(ToJson(*store.Tanks[item.Rarity]), ToJson(item));
    EXPECT_EQ(std::ssize(notifications.Notifications), world.GetUserNotifications({}, 0, 1).TotalSize);
  }

  eng::Engine engine{{}, static_cast<std::uint64_t>(GetParam())};
  eng::Context::Scope scope{engine};
  WorldClient& backend = *new WorldClient;  // belongs to the engine
  std::size_t account = 0;                  // who is signed in
  std::vector<std::string> people{"anna", "boris", "clara", "dmitri"};
  Game& game = Game::Build(std::unique_ptr<IGameClient>(&backend));
  AuthorizationSystem& authorization = *Game::Get<AuthorizationSystem>();
  UserEventSystem& events = *Game::Get<UserEventSystem>();
  GarageSystem& garage = *Game::Get<GarageSystem>();
  MatchmakingSystem& matchmaking = *Game::Get<MatchmakingSystem>();
  WalletSystem& wallet = *Game::Get<WalletSystem>();
  StoreSystem& store = *Game::Get<StoreSystem>();
  FriendSystem& friends = *Game::Get<FriendSystem>();
  MatchGroupSystem& group = *Game::Get<MatchGroupSystem>();
  UserNotificationSystem& notifications = *Game::Get<UserNotificationSystem>();
};

TEST_P(HourTest, EverySystemHoldsWhatTheBackendHolds) {
  for (int minute = 0; minute < 60; ++minute) {
    backend.losses = 0.1;
    for (int i = 0; i < 40; ++i, Run(1)) {
      if (Chance(0.1))
        NetworkFails();
      SomethingHappens();
    }
    backend.losses = 0;
    eng::the<eng::ApplicationServices>().focusChanged(true);
    Run(2);
    if (!events.Connected()) {  // signed out, perhaps by a message that got lost
      authorization.Logout();
      SignIn();
      Run(2);
    }
    for (int i = 0; i < 60; ++i, Run(Chance(0.3) ? 0.5 : 0.1)) {
      if (Chance(0.1))
        eng::the<eng::ApplicationServices>().focusChanged(true);  // all reload, and one thing overtakes the other
      SomethingHappens();
    }
    backend.stopped = eng::now();
    Run(2);
    if (Chance(0.3))
      notifications.DeleteAll();
    Run(2);
    Compare();
    backend.stopped.reset();
    if (HasFailure())
      FAIL() << "after " << minute << " minutes";
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, HourTest, testing::Range(1, 4));
}  // namespace
}  // namespace Quarnel::Client
