// The real client against the stand-in: a player's evening, with faults.
#include "Api/Client/ClientUtils.h"
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Api/StandIn/Backend.h"
#include "Engine/QrCode/QrCode.h"
#include "Tests/Api/StandIn/FakeMatchHost.h"
#include "Tests/Engine/Http/HttpFixture.h"

namespace Quarnel::Api {
namespace {
class BackendTest : public eng::HttpFixture {
 protected:
  BackendTest() {
    context.log.target = {};
    _client.SetAccessToken(
        Get(_client.Auth().AuthOverDeviceIdAsync(DeviceIdAuthRequest{.DeviceId = "d1"}))->AccessToken);
  }
  template <class T>
  T Get(eng::Task<T> task) {
    return result(_http, std::move(task));
  }
  template <class T>
  int Status(eng::Task<T> task) {
    try {
      Get(std::move(task));
      return 200;
    } catch (const ApiException& e) {
      return e.ErrorCode;
    } catch (const eng::HttpError& e) {
      return e.status;
    }
  }
  std::string NextEvent() {
    const eng::Shared<UserEvent> event = Get(_events->Next());
    return event ? ToString(event->Event) : "end";
  }
  void Listen() {
    _events = _client.Game().ProfileEvents();
    EXPECT_EQ(NextEvent(), "Connected");
  }
  StandIn::FakeMatchHost _matches;
  StandIn::Backend _backend{{.host = &_matches}};
  eng::Http& _http = context.provide(std::make_unique<eng::Http>(eng::HttpSettings{.exchange = 5}));
  GameClientHttp _client{std::make_shared<PlatformAsyncHttpClient>(), _backend.Address()};
  IGameApiAsync& _game = _client.Game();
  std::unique_ptr<IUserEventStream> _events;
};

TEST_F(BackendTest, onlyTheSignedInPlayerIsAnswered) {
  const std::string email = "marlow@example.org";
  SignInByEmailCommand right{.Email = email, .Password = "x"}, unknown = right, wrong = right;
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(right)), 400) << "not yet";
  const auto link = [&](const std::string& address) {
    return Status(_client.Auth().AddEmailAuthAsync(AddEmailPasswordAuthRequest{.Password = "x", .Email = address}));
  };
  EXPECT_EQ(link("anna@example.org"), 400) << "it is Anna's";
  EXPECT_EQ(link(email), 200);
  unknown.Email = "a@b";
  wrong.Password = "wrong";
  const auto tokens = Get(_client.Auth().UserSignInAsync(right));
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(unknown)), 400);
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(wrong)), 400);
  Listen();
  _backend.InAccounts([](StandIn::Accounts& all) { all.Ban(all.Established(), "cheating"); });
  EXPECT_EQ(NextEvent(), "Logout");
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 401);
  EXPECT_EQ(Status(_client.Auth().RefreshTokenAsync(TokenRefreshCommand{.RefreshToken = tokens->RefreshToken})), 401);
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(right)), 403) << "banned";
  EXPECT_EQ(Get(_client.Common().ClientGetLatestVersionAsync())->LatestVersion, "1.0.0");
}

TEST_F(BackendTest, theStoreFailsOnDemandAndSellsAgain) {
  const std::pair<StandIn::HttpAnswer, int> faults[] = {{{.status = 503}, 503},
                                                        {{.body = "[", .way = StandIn::HttpAnswer::Way::Cut}, 0}};
  for (const auto& [answer, status] : faults) {
    _backend.Fail("/game/store", answer);
    EXPECT_EQ(Status(_game.UserGetStoreListAsync()), status);
    EXPECT_EQ(Status(_game.UserBuyStoreAsync(11)), status);
    EXPECT_EQ(Status(_game.ProfileGetAsync()), 200);
  }
  _backend.Mend();
  Listen();
  const Decimal before = Get(_game.ProfileGetAsync())->Gold;
  EXPECT_EQ(Get(_game.UserBuyStoreAsync(11))->Tank->Rarity, 1);
  EXPECT_EQ(NextEvent(), "User");
  EXPECT_EQ(NextEvent(), "Tank");
  EXPECT_EQ(NextEvent(), "Store");
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold, before - 480);
  EXPECT_EQ(Get(_game.GetMeTanksAsync(1, 10))->Content->size(), 3u);
  EXPECT_EQ(Status(_game.UserBuyStoreAsync(12)), 400) << "there is no gold left for it";
  EXPECT_EQ(Status(_game.UserBuyStoreAsync(99)), 404);
}

TEST_F(BackendTest, tanksAreImprovedForGold) {
  const std::string id = "tank-1";
  const auto before = Get(_game.GetMeTankByUniqueIdAsync(id));
  const Decimal gold = Get(_game.ProfileGetAsync())->Gold;
  Get(_game.PostUserTankLevelUpAsync(id, 8));
  Get(_game.UserPostTankDistributePointsAsync(id, TankDistributePointsDto{.Body = 3, .Barrel = 1}));
  Get(_game.RepairTankByUniqueIdAsync(id));
  Get(_game.UserBuyTankStarAsync(id, BuyTankStarRequestDto{.Slot = 4, .Level = 2}));
  Get(_game.UserUseBoosterAsync(BoosterUseRequest{.Type = BoosterType::Microstun, .TankId = id}));
  const auto tank = Get(_game.GetMeTankByUniqueIdAsync(id));
  EXPECT_EQ(tank->Level, 8);
  EXPECT_EQ(tank->PointsFree, 0);
  EXPECT_EQ(tank->Stats->Armor, before->Stats->Armor + 3 * before->PartBody->StatsPerPoint->Armor);
  EXPECT_EQ(tank->Durability, 100);
  EXPECT_EQ((*tank->Stars)[4]->Level, 2);
  EXPECT_EQ(tank->Booster, BoosterType::Microstun);
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold,
            gold - (*before->LevelUpCosts)[0]->Gold - before->RepairCostGold - (*tank->Stars)[4]->Gold);
  for (const auto& wrong :
       {TankDistributePointsDto{.Body = 1}, TankDistributePointsDto{.Body = 2'000'000'000, .Tower = 2'000'000'000},
        TankDistributePointsDto{.Body = -1, .Tower = 1}})
    EXPECT_EQ(Status(_game.UserPostTankDistributePointsAsync(id, wrong)), 400);
  EXPECT_EQ(Status(_game.UserUseBoosterAsync(BoosterUseRequest{.Type = BoosterType::TransparentBullets, .TankId = id})),
            400);
}

TEST_F(BackendTest, moneyIsConverted) {
  const auto terms = Get(_game.UserGetWalletOperationsAsync());
  const auto& pair = *(*terms->Convert)[0];
  const auto before = Get(_game.ProfileGetAsync());
  const UserWalletConvertRequest request{
      .Amount = 2500, .PairCode = pair.CurrencyPair->Code, .Fingerprint = pair.Fingerprint};
  EXPECT_EQ(Get(_game.UserPostWalletConvertAsync(request))->FinalToAmount, *Decimal::parse("118.75"));
  const auto account = Get(_game.ProfileGetAsync());
  EXPECT_EQ(account->Gold, before->Gold - 2500);
  EXPECT_EQ(account->Usd, before->Usd + *Decimal::parse("118.75"));
  EXPECT_EQ((*Get(_game.UserPostWalletHistoryAsync("convert", 0, 6))->Content)[0]->Amount, -2500);
  _backend->TermsChange();
  EXPECT_EQ(Status(_game.UserPostWalletConvertAsync(request)), 409);
}

TEST_F(BackendTest, friendsFormAGroupAndPlay) {
  Listen();
  _backend->GroupInviteArrives("anna");
  EXPECT_EQ(NextEvent(), "GroupInvite");
  EXPECT_EQ(Get(_game.GetUserGroupInvitesAsync(UserGroupInviteType::Incoming))->Content->size(), 1u);
  Get(_game.PostUserGroupAcceptInviteAsync("anna"));
  EXPECT_EQ(NextEvent(), "GroupInvite");
  EXPECT_EQ(NextEvent(), "Group");
  EXPECT_TRUE((*Get(_game.GetUserGroupInfoAsync())->Members)[0]->Owner);

  _backend->OfferArrives({.Type = "capture_the_flag", .Bid = 25, .NetworkVersion = 15});
  EXPECT_EQ(NextEvent(), "GroupOffer");
  EXPECT_EQ(*(*Get(_game.GetUserGroupOfferAsync())->Content)[0]->AcceptedUsers, (std::vector<Text>{"anna"}));
  Get(_game.PostUserGroupOfferAcceptAsync(UserAcceptMatchOfferDto{.TankId = "tank-2"}));
  const auto search = Get(_game.MatchmakingInfoAsync());
  EXPECT_EQ(search->State, MatchSearchState::Search);
  EXPECT_EQ(search->Search->TankId, "tank-2");
  EXPECT_EQ(search->Search->GroupPreview->Players->size(), 2u);
  EXPECT_EQ(Status(_game.MatchmakingSearchAsync(SearchMatchRequestDto{.TankId = "tank-1", .Type = "fast_match"})), 400);
}

TEST_F(BackendTest, aMatchIsFoundPlayedAndConsumed) {
  const Decimal gold = Get(_game.ProfileGetAsync())->Gold;
  SearchMatchRequestDto request{.TankId = "tank-1", .Type = "death_match", .Bid = -5, .NetworkVersion = 15};
  EXPECT_EQ(Status(_game.MatchmakingSearchAsync(request)), 400);
  request.Bid = 25;
  const auto search = Get(_game.MatchmakingSearchAsync(request));
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold, gold - 25);
  _backend.Skip(std::chrono::seconds(5));
  const StandIn::MatchOrder& order = _matches.orders.back();
  _backend->MatchOpened(order.id, {"kcp://*:7777"});
  const auto found = Get(_game.MatchmakingInfoAsync());
  EXPECT_EQ(found->State, MatchSearchState::Game);
  EXPECT_EQ(found->Game->Connections, (std::vector<Text>{"kcp://127.0.0.1:7777"}));
  EXPECT_EQ(found->Game->PlayerId, order.seats[0].playerId);
  EXPECT_EQ(found->Game->NetworkVersion, 15);
  _backend->MatchEnded(order.id, {.Position = 1});
  EXPECT_EQ(Get(_game.MatchmakingInfoAsync())->Result->Gold, 135);
  Get(_game.GameMarkResultConsumedAsync(search->RequestId));
  EXPECT_EQ(Get(_game.MatchmakingInfoAsync())->State, MatchSearchState::None);
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold, gold - 25 + 135);
}

TEST_F(BackendTest, picturesAndPingsComeFromIt) {
  const auto status = [&](const std::string& path) { return Get(_http.send({.address = _backend.Address() + path})); };
  EXPECT_TRUE(status("/images/tanks/generated/common/1251/full.png").body.starts_with("\x89PNG"));
  EXPECT_EQ(status("/images/../match/Match.xml").status, 404);
  EXPECT_EQ(status("/ping/1").status, 200);
  const std::string profile = *Get(_game.GetUserProfileAsync("anna"))->AvatarUrl;
  EXPECT_TRUE(Get(_http.send({.address = profile})).body.starts_with("\x89PNG"));
}

TEST_F(BackendTest, notificationsAreReadForward) {
  for (int i = 0; i < 3; ++i)
    _backend->WalletNotificationArrives({.Id = i, .Type = "deposit", .Status = "approved"});
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync({}, 0, 20))->Content->size(), 3u);
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync(2, 0, 20))->Content->size(), 1u);
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync(3, 0, 20))->Content->size(), 0u);
  Get(_game.DeleteUserNotificationByIdAsync(1));
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync())->TotalSize, 2);
}

TEST_F(BackendTest, streamsCanBeCut) {
  Listen();
  _backend->Tell("match_modes");
  EXPECT_EQ(NextEvent(), "MatchModes");
  _backend.CloseStreams();
  EXPECT_EQ(NextEvent(), "end");
}

TEST_F(BackendTest, qrCodesAreDrawnAndRead) {
  const auto drawn = Get(_client.Common().GenerateQrcodeAsync("4F7K92"));
  ASSERT_EQ(drawn->size(), 1u);
  const std::string picture = eng::encodePicture(*eng::drawQrCode("4F7K92"));
  EXPECT_EQ((*drawn)[0], ClientUtils::Base64Encode(picture));
  const auto read = [&](std::string content) {
    return Get(_client.Common().RecognizeQrcodeAsync(FileParameter{.Content = std::move(content)}));
  };
  EXPECT_EQ(read(picture)->Content, "4F7K92");
  EXPECT_FALSE(read("no picture")->Success);
  EXPECT_FALSE(read(std::string(5 << 20, 'x'))->Success) << "also a large one has its answer";
}

// Calls every operation with empty arguments: none may hang or bring the server down.
TEST_F(BackendTest, everyOperationIsAnswered) {
  const auto call = [&]<class Api, class Task, class... A>(Api& api, Task (Api::*operation)(A...)) {
    const int status = Status((api.*operation)([]<class T>(T*) {
      if constexpr (requires(T value) { *value; })
        return T(typename T::value_type{});
      else
        return T{};
    }(static_cast<A*>(nullptr))...));
    EXPECT_TRUE(status == 200 || (status >= 400 && status < 500)) << status;
  };
#define OPEN(Result, Name, ...)                \
  if (std::string(#Name) != "ProfileEvents") { \
    SCOPED_TRACE(#Name);                       \
    call(group, &Group::Name##Async);          \
  }
#define SIGNED OPEN
  {
    using Group = IGameAuthApiAsync;
    Group& group = _client.Auth();
#include "Api/Client/AuthOperations.h"
  }
  {
    using Group = IGameApiAsync;
    Group& group = _client.Game();
#include "Api/Client/GameOperations.h"
  }
  {
    using Group = ICommonApiAsync;
    Group& group = _client.Common();
#include "Api/Client/CommonOperations.h"
  }
}
}  // namespace
}  // namespace Quarnel::Api
