// The real client against the stand-in: a player's evening, with faults.
#include <arpa/inet.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <fstream>
#include <future>
#include "Api/Client/ClientUtils.h"
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Api/StandIn/Backend.h"
#include "Engine/QrCode/QrCode.h"
#include "Tests/Api/Records/RecordChecks.h"
#include "Tests/Api/StandIn/FakeMatchHost.h"
#include "Tests/Engine/Base/TestFolder.h"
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
  // Keeps the HTTP engine going until the task is done, then gives its value or throws its
  // failure.
  template <class T>
  T Get(eng::Task<T> task) {
    return result(_http, std::move(task));
  }
  // Turns an outcome into one number: 200 for success, else the code from the server, or 0 when
  // the connection broke before a whole answer was there. Other exceptions pass through.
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
  // Needs an earlier Listen. A null event stands for the end of the stream.
  std::string NextEvent() {
    const eng::Shared<UserEvent> event = Get(_events->Next());
    return event ? ToString(event->Event) : "end";
  }
  // Waiting for "Connected" makes sure that the server has the stream before the test causes an
  // event; otherwise the event could be missed. A second call replaces the first stream.
  void Listen() {
    _events = _client.Game().ProfileEvents();
    EXPECT_EQ(NextEvent(), "Connected");
  }
  // The backend keeps a pointer to the match host, so the host is declared first and destroyed
  // last. The client needs the backend's address and follows it.
  StandIn::FakeMatchHost _matches;
  StandIn::Backend _backend{{.host = &_matches}};
  eng::Http& _http = context.provide(std::make_unique<eng::Http>(eng::HttpSettings{.exchange = 30}));
  GameClientHttp _client{std::make_shared<PlatformAsyncHttpClient>(), _backend.Address()};
  IGameApiAsync& _game = _client.Game();
  std::unique_ptr<IUserEventStream> _events;
};

TEST_F(BackendTest, OnlyTheSignedInPlayerIsAnswered) {
  const std::string email = "marlow@example.org";
  SignInByEmailCommand right{.Email = email, .Password = "x"}, unknown = right, wrong = right;
  // The address belongs to no account until link has added it to the player's.
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(right)), 400) << "not yet";
  const auto link = [&](const std::string& address) {
    return Status(_client.Auth().AddEmailAuthAsync(AddEmailPasswordAuthRequest{.Password = "x", .Email = address}));
  };
  EXPECT_EQ(link("anna@example.org"), 400) << "it is Anna's";
  EXPECT_EQ(link(email), 200);
  unknown.Email = "a@b";
  wrong.Password = "wrong";
  // The stream must be open before the next sign-in, as that is what sends the Logout.
  Listen();
  const auto tokens = Get(_client.Auth().UserSignInAsync(right));
  EXPECT_EQ(NextEvent(), "Logout") << "here, since somebody has signed in elsewhere";
  // The new sign-in has made the old token worthless, so the client needs the new one to go on.
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 401);
  _client.SetAccessToken(tokens->AccessToken);
  // An unknown address and a wrong password get the same answer.
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(unknown)), 400);
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(wrong)), 400);
  Listen();
  // A ban ends the stream, the access token and the refresh token alike. The right password then
  // gets 403 instead of 400.
  _backend.InAccounts([](StandIn::Accounts& all) { all.Ban(all.Established(), "cheating"); });
  EXPECT_EQ(NextEvent(), "Logout");
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 401);
  EXPECT_EQ(Status(_client.Auth().RefreshTokenAsync(TokenRefreshCommand{.RefreshToken = tokens->RefreshToken})), 401);
  EXPECT_EQ(Status(_client.Auth().UserSignInAsync(right)), 403) << "banned";
  // Still answered although the player's token is refused: this call needs no sign-in.
  EXPECT_EQ(Get(_client.Common().ClientGetLatestVersionAsync())->LatestVersion, "1.0.0");
}

TEST_F(BackendTest, TheStoreFailsOnDemandAndSellsAgain) {
  // The first fault is a proper answer with an error status. The second breaks off in the middle
  // of the body, so no status reaches the caller and Status gives 0.
  const std::pair<StandIn::HttpAnswer, int> faults[] = {{{.status = 503}, 503},
                                                        {{.body = "[", .way = StandIn::HttpAnswer::Way::Cut}, 0}};
  for (const auto& [answer, status] : faults) {
    // The fault covers what lies under this path, both the list and the purchase, while the
    // profile goes on working.
    _backend.Fail("/game/store", answer);
    EXPECT_EQ(Status(_game.UserGetStoreListAsync()), status);
    EXPECT_EQ(Status(_game.UserBuyStoreAsync(11)), status);
    EXPECT_EQ(Status(_game.ProfileGetAsync()), 200);
  }
  _backend.Mend();
  Listen();
  const Decimal before = Get(_game.ProfileGetAsync())->Gold;
  // Offer 11 can still be bought, so the failed attempts above haven't sold it.
  EXPECT_EQ(Get(_game.UserBuyStoreAsync(11))->Tank->Rarity, 1);
  EXPECT_EQ(NextEvent(), "User");
  EXPECT_EQ(NextEvent(), "Tank");
  EXPECT_EQ(NextEvent(), "Store");
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold, before - 480);
  EXPECT_EQ(Get(_game.GetMeTanksAsync(1, 10))->Content->size(), 3u);
  EXPECT_EQ(Status(_game.UserBuyStoreAsync(12)), 400) << "there is no gold left for it";
  EXPECT_EQ(Status(_game.UserBuyStoreAsync(99)), 404);
}

TEST_F(BackendTest, TanksAreImprovedForGold) {
  const std::string id = "tank-1";
  const auto before = Get(_game.GetMeTankByUniqueIdAsync(id));
  const Decimal gold = Get(_game.ProfileGetAsync())->Gold;
  Get(_game.PostUserTankLevelUpAsync(id, 8));
  // 3 + 1 uses up the free points, which is why PointsFree is 0 below and a single further point
  // is refused.
  Get(_game.UserPostTankDistributePointsAsync(id, TankDistributePointsDto{.Body = 3, .Barrel = 1}));
  Get(_game.RepairTankByUniqueIdAsync(id));
  Get(_game.UserBuyTankStarAsync(id, BuyTankStarRequestDto{.Slot = 4, .Level = 2}));
  const int boosters = Get(_game.ProfileGetAsync())->BoosterMicroStun;
  // The same order twice must cost one booster, so that a client can repeat it when an answer got
  // lost.
  for (int i = 0; i < 2; ++i)  // the first answer may have come too late
    Get(_game.UserUseBoosterAsync(BoosterUseRequest{.Type = BoosterType::Microstun, .TankId = id}));
  EXPECT_EQ(Get(_game.ProfileGetAsync())->BoosterMicroStun, boosters - 1);
  const auto tank = Get(_game.GetMeTankByUniqueIdAsync(id));
  EXPECT_EQ(tank->Level, 8);
  EXPECT_EQ(tank->PointsFree, 0);
  // Armor grows by what one point in the body is worth, times the three points spent there.
  EXPECT_EQ(tank->Stats->Armor, before->Stats->Armor + 3 * before->PartBody->StatsPerPoint->Armor);
  EXPECT_EQ(tank->Durability, 100);
  EXPECT_EQ((*tank->Stars)[4]->Level, 2);
  EXPECT_EQ(tank->Booster, BoosterType::Microstun);
  // Three things cost gold: the level, the repair and the star. Distributing points is free.
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold,
            gold - (*before->LevelUpCosts)[0]->Gold - before->RepairCostGold - (*tank->Stars)[4]->Gold);
  // Sums alone would mislead here. Two times 2'000'000'000 wraps around in 32 bits to -294967296,
  // and -1 + 1 is 0; both would pass a simple check against the free points.
  for (const auto& wrong :
       {TankDistributePointsDto{.Body = 1}, TankDistributePointsDto{.Body = 2'000'000'000, .Tower = 2'000'000'000},
        TankDistributePointsDto{.Body = -1, .Tower = 1}})
    EXPECT_EQ(Status(_game.UserPostTankDistributePointsAsync(id, wrong)), 400);
  EXPECT_EQ(Status(_game.UserUseBoosterAsync(BoosterUseRequest{.Type = BoosterType::TransparentBullets, .TankId = id})),
            400);
}

TEST_F(BackendTest, MoneyIsConverted) {
  const auto terms = Get(_game.UserGetWalletOperationsAsync());
  const auto& pair = *(*terms->Convert)[0];
  const auto before = Get(_game.ProfileGetAsync());
  // The fingerprint ties the request to the terms that the player has seen.
  const UserWalletConvertRequest request{
      .Amount = 2500, .PairCode = pair.CurrencyPair->Code, .Fingerprint = pair.Fingerprint};
  EXPECT_EQ(Get(_game.UserPostWalletConvertAsync(request))->FinalToAmount, *Decimal::parse("118.75"));
  const auto account = Get(_game.ProfileGetAsync());
  EXPECT_EQ(account->Gold, before->Gold - 2500);
  EXPECT_EQ(account->Usd, before->Usd + *Decimal::parse("118.75"));
  // The newest row comes first and shows the gold that was paid, hence the minus.
  EXPECT_EQ((*Get(_game.UserPostWalletHistoryAsync("convert", 0, 6))->Content)[0]->Amount, -2500);
  _backend->TermsChange();
  // The old fingerprint no longer fits, so the conversion is refused with 409 instead of being
  // made on terms that the player hasn't seen.
  EXPECT_EQ(Status(_game.UserPostWalletConvertAsync(request)), 409);
}

TEST_F(BackendTest, FriendsFormAGroupAndPlay) {
  Listen();
  _backend->GroupInviteArrives("anna");
  EXPECT_EQ(NextEvent(), "GroupInvite");
  EXPECT_EQ(Get(_game.GetUserGroupInvitesAsync(UserGroupInviteType::Incoming))->Content->size(), 1u);
  // Accepting sends two events in this order: first the change of the invitation, then that of the
  // group.
  Get(_game.PostUserGroupAcceptInviteAsync("anna"));
  EXPECT_EQ(NextEvent(), "GroupInvite");
  EXPECT_EQ(NextEvent(), "Group");
  EXPECT_TRUE((*Get(_game.GetUserGroupInfoAsync())->Members)[0]->Owner);

  _backend->OfferArrives({.Type = "capture_the_flag", .Bid = 25, .NetworkVersion = 15});
  EXPECT_EQ(NextEvent(), "GroupOffer");
  // Anna has agreed already, so the player's own yes completes the offer and starts the search for
  // both.
  EXPECT_EQ(*(*Get(_game.GetUserGroupOfferAsync())->Content)[0]->AcceptedUsers, (std::vector<Text>{"anna"}));
  Get(_game.PostUserGroupOfferAcceptAsync(UserAcceptMatchOfferDto{.TankId = "tank-2"}));
  const auto search = Get(_game.MatchmakingInfoAsync());
  EXPECT_EQ(search->State, MatchSearchState::Search);
  EXPECT_EQ(search->Search->TankId, "tank-2");
  EXPECT_EQ(search->Search->GroupPreview->Players->size(), 2u);
  // While the group searches, a member can't begin a search alone.
  EXPECT_EQ(Status(_game.MatchmakingSearchAsync(SearchMatchRequestDto{.TankId = "tank-1", .Type = "fast_match"})), 400);
}

TEST_F(BackendTest, AMatchIsFoundPlayedAndConsumed) {
  const Decimal gold = Get(_game.ProfileGetAsync())->Gold;
  // A negative bid must be refused, since taking -5 from the account would add gold.
  SearchMatchRequestDto request{.TankId = "tank-1", .Type = "death_match", .Bid = -5, .NetworkVersion = 15};
  EXPECT_EQ(Status(_game.MatchmakingSearchAsync(request)), 400);
  request.Bid = 25;
  const auto search = Get(_game.MatchmakingSearchAsync(request));
  // The bid is paid when the search begins, not when a match is found.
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
  // 25 paid and 135 won: the account ends 110 above its start.
  EXPECT_EQ(Get(_game.ProfileGetAsync())->Gold, gold - 25 + 135);
}

TEST_F(BackendTest, PicturesAndPingsComeFromIt) {
  const auto status = [&](const std::string& path) { return Get(_http.send({.address = _backend.Address() + path})); };
  // A PNG starts with the byte 0x89 and these letters. P is no hexadecimal digit, so the escape
  // ends before it.
  EXPECT_TRUE(status("/images/tanks/generated/common/1251/full.png").body.starts_with("\x89PNG"));
  // A path that climbs out of the folder is answered as if there were nothing.
  EXPECT_EQ(status("/images/../match/Match.xml").status, 404);
  EXPECT_EQ(status("/ping/1").status, 200);
  const std::string profile = *Get(_game.GetUserProfileAsync("anna"))->AvatarUrl;
  EXPECT_TRUE(Get(_http.send({.address = profile})).body.starts_with("\x89PNG"));
}

TEST_F(BackendTest, AllThatItNamesLiesWhereTheClientHasFoundIt) {
  const bool hasIpv6 = std::ifstream("/proc/net/if_inet6").peek() != EOF;  // many containers have none
  for (const auto& [listens, found] : {std::pair("0.0.0.0", "http://127.0.0.1:"), {"::1", "http://[::1]:"}}) {
    if (*listens == ':' && !hasIpv6)
      continue;
    const StandIn::Backend other({.address = listens});
    EXPECT_TRUE(other.Address().starts_with(found)) << other.Address();
    // Links inside the pages must start with that same address as well.
    EXPECT_NE(Get(_http.send({.address = other.Address()})).body.find(other.Address() + "/sign-in-code"),
              std::string::npos);
    EXPECT_NE(Get(_http.send({.address = other.Address() + "/sign-in-code"})).body.find("class=\"code\""),
              std::string::npos);
  }
}
TEST_F(BackendTest, NotificationsAreReadForward) {
  for (int i = 0; i < 3; ++i)
    _backend->WalletNotificationArrives({.Id = i, .Type = "deposit", .Status = "approved"});
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync({}, 0, 20))->Content->size(), 3u);
  // The first argument is the lowest id wanted: of 0, 1 and 2, a 2 leaves one, a 3 none, and
  // without it all come.
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync(2, 0, 20))->Content->size(), 1u);
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync(3, 0, 20))->Content->size(), 0u);
  Get(_game.DeleteUserNotificationByIdAsync(1));
  EXPECT_EQ(Get(_game.GetUserNotificationsAsync())->TotalSize, 2);
}

TEST_F(BackendTest, StreamsCanBeCut) {
  Listen();
  _backend->Tell("match_modes");
  // Shows that the stream works before it is cut, so that "end" can only come from the cut.
  EXPECT_EQ(NextEvent(), "MatchModes");
  _backend.CloseStreams();
  EXPECT_EQ(NextEvent(), "end");
}

TEST_F(BackendTest, QrCodesAreDrawnAndRead) {
  const auto drawn = Get(_client.Common().GenerateQrcodeAsync("4F7K92"));
  ASSERT_EQ(drawn->size(), 1u);
  const std::string picture = eng::encodePicture(*eng::drawQrCode("4F7K92"));
  // Both sides draw with the same code, so the pictures must agree byte for byte.
  EXPECT_EQ((*drawn)[0], ClientUtils::Base64Encode(picture));
  const auto read = [&](std::string content) {
    return Get(_client.Common().RecognizeQrcodeAsync(FileParameter{.Content = std::move(content)}));
  };
  EXPECT_EQ(read(picture)->Content, "4F7K92");
  // A file that is no picture is a normal answer with Success false, not an HTTP error.
  EXPECT_FALSE(read("no picture")->Success);
  EXPECT_FALSE(read(std::string(5 << 20, 'x'))->Success) << "also a large one has its answer";
}

// ---- the stand-in, open to a network
// Somebody who speaks to it by hand, from one of this machine's many addresses.
struct Stranger {
  explicit Stranger(const std::string& backend, const char* from = "127.0.0.9")
      : number(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {inet_addr(from)}, .sin_zero = {}};
    if (number < 0 || bind(number, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
      return;
    // The port follows the last colon of the backend's address; the target itself is 127.0.0.1.
    address.sin_port = htons(static_cast<std::uint16_t>(std::stoi(backend.substr(backend.rfind(':') + 1))));
    address.sin_addr.s_addr = inet_addr("127.0.0.1");
    isConnected = connect(number, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
  }
  // Takes the socket over and leaves -1 behind, so it is closed once, also when a growing vector
  // moves its strangers.
  Stranger(Stranger&& other) noexcept : number(std::exchange(other.number, -1)), isConnected(other.isConnected) {}
  ~Stranger() {
    if (number >= 0)
      close(number);
  }
  // Reads until the end text appears, the connection closes or a receive fails. An empty request
  // just reads on. On a connection that stays open, an end text that doesn't come would block,
  // unless a receive timeout is set.
  std::string Say(const std::string& request, const char* end = "</html>") {  // and what is answered, up to its end
    std::string reply, part(65536, ' ');
    // Without MSG_NOSIGNAL, writing to a connection that the server has closed would end the whole
    // test program by SIGPIPE.
    send(number, request.data(), request.size(), MSG_NOSIGNAL);
    while (reply.find(end) == reply.npos) {
      const ssize_t count = recv(number, part.data(), part.size(), 0);
      if (count <= 0)
        break;
      reply.append(part, 0, static_cast<std::size_t>(count));
    }
    return reply;
  }
  int number;
  bool isConnected = false;
};

TEST_F(BackendTest, CodesForSigningInAreGivenToWhomTheyBelong) {
  std::string address;
  const auto root = Get(_client.Common().RootGetAsync());
  for (const auto& [name, value] : *root)
    if (name == "get_it_url")
      address = *value.getIf<std::string>();
  // Gives the six characters behind the mark, or "" when the page shows no code.
  const auto codeIn = [](const std::string& page) {
    constexpr std::string_view before = "class=\"code\">";
    const std::size_t at = page.find(before);
    return at == page.npos ? "" : page.substr(at + before.size(), 6);
  };
  // The address that the signed-in player is told leads to a page with a code. The bare path,
  // asked by strangers below, shows none.
  const std::string page = Get(_http.send({.address = address})).body, code = codeIn(page);
  EXPECT_NE(page.find(ClientUtils::Base64Encode(eng::encodePicture(*eng::drawQrCode(code)))), page.npos);
  // Signing in with the code gives a new token, which has to replace the old one for the calls
  // that follow.
  _client.SetAccessToken(Get(_client.Auth().AcceptAuthCodeAsync(code))->AccessToken);
  EXPECT_EQ(Status(_client.Auth().AcceptAuthCodeAsync(code)), 400) << "it signs in once";

  // The name contains markup and the password has characters with a meaning in forms, so mistakes
  // in escaping would show.
  Get(_client.Auth().AddEmailAuthAsync(
      AddEmailPasswordAuthRequest{.Nickname = "<b>M&M</b>", .Password = "a +&b", .Email = "marlow@example.org"}));
  const auto ask = [&](const std::string& password) {
    // Decoded, the nickname reads <b>M&M</b>.
    const std::string form = "nickname=%3Cb%3EM%26M%3C%2Fb%3E&password=" + password;
    return Stranger(_backend.Address())
        .Say("POST /sign-in-code HTTP/1.1\r\nHost: x\r\nContent-Length: " + std::to_string(form.size()) + "\r\n\r\n" +
             form);
  };
  EXPECT_EQ(codeIn(Stranger(_backend.Address()).Say("GET /sign-in-code HTTP/1.1\r\nHost: x\r\n\r\n")), "");
  EXPECT_EQ(codeIn(Stranger(_backend.Address(), "127.0.0.1").Say("GET /sign-in-code HTTP/1.1\r\nHost: x\r\n\r\n")), "")
      << "a page of the web may have led the browser here";
  EXPECT_EQ(codeIn(ask("guessed")), "");
  // In a form "+" stands for a blank, %2B for "+" and %26 for "&", so this is "a +&b", the right
  // password.
  const std::string theirs = ask("a+%2B%26b");
  EXPECT_EQ(Status(_client.Auth().AcceptAuthCodeAsync(codeIn(theirs))), 200);
  EXPECT_EQ(theirs.find("<b>M&M"), theirs.npos) << "a name is no part of the page";
}
TEST_F(BackendTest, ATransactionHasItsPage) {
  const auto data = Get(_client.Common().ClientGetStaticDataAsync());
  const auto history = Get(_game.UserPostWalletHistoryAsync("deposit", 0, 1));
  const UserWalletHistoryRow& row = *(*history->Content)[0];
  for (const auto& [network, url] : *data->TxUrls)
    if (network == row.Network) {
      // The address is a pattern with {txId} in it. What stands before that, followed by an id, is
      // the page of a transaction.
      const std::string place = "{txId}", address = url->substr(0, url->find(place));
      const eng::HttpReply page = Get(_http.send({.address = address + *row.TxId}));
      EXPECT_EQ(page.status, 200);
      EXPECT_NE(page.body.find("1250.5 USDT"), page.body.npos) << page.body;
      EXPECT_EQ(Get(_http.send({.address = address + "0x0"})).status, 404);
    }
}
TEST_F(BackendTest, StrangersGuessLittleAndHoldNobodyUp) {
  // Starts a sign-in without waiting for it, so that many can be under way together.
  const auto guess = [&] {
    return _client.Auth().UserSignInAsync(SignInByEmailCommand{.Email = "m@x", .Password = "?"});
  };
  Get(_client.Auth().AddEmailAuthAsync(AddEmailPasswordAuthRequest{.Password = "right", .Email = "m@x"}));
  std::vector<eng::Task<eng::Shared<AccessRefreshToken>>> guesses;
  while (guesses.size() < 9)
    guesses.push_back(guess());
  // Answered while the nine comparisons are still going on; the last of them hasn't finished even
  // afterwards.
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 200);
  EXPECT_TRUE(guesses.back().running()) << "passwords are compared beside the others' requests";
  for (auto& each : guesses)
    EXPECT_EQ(Status(std::move(each)), 400);
  EXPECT_EQ(Status(_client.Auth().AuthOverDeviceIdAsync(DeviceIdAuthRequest{.DeviceId = "another one"})), 200);
  // Nine guesses and one new account make ten tries, and the eleventh within the minute is
  // refused. Codes count as tries too, but calls of a signed-in player don't.
  EXPECT_EQ(Status(guess()), 429) << "each new account is a try as well";
  EXPECT_EQ(Status(_client.Auth().AcceptAuthCodeAsync("ABCDEF")), 429);
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 200);
  _backend.Skip(std::chrono::minutes(1));
  EXPECT_EQ(Status(guess()), 400);

  Stranger talker(_backend.Address());
  // 9 << 20 is 9437184 bytes. The announced length alone brings the 413, before any of the body is
  // sent.
  const std::string speech(9 << 20, ' ');
  EXPECT_NE(
      talker.Say(fmt::format("POST / HTTP/1.1\r\nContent-Length: {}\r\n\r\n", speech.size()), "\r\n\r\n").find("413"),
      std::string::npos);
  // The server has to go on taking in the refused body. If it closed at once, the client could
  // lose the answer while it still writes.
  EXPECT_EQ(send(talker.number, speech.data(), speech.size(), MSG_NOSIGNAL), std::ssize(speech))
      << "who is cut off while sending never reads the answer";
  EXPECT_EQ(Status(_client.Auth().AuthOverDeviceIdAsync(DeviceIdAuthRequest{.DeviceId = std::string(5000, 'x')})), 400);
}
TEST_F(BackendTest, WhatIsNoTextIsRefused) {
  // The byte 0xff can't occur in UTF-8.
  EXPECT_EQ(Status(_game.ProfileChangeRegionAsync("\xff")), 400);
  EXPECT_EQ(Status(_game.ProfileChangeRegionAsync("Сибирь")), 200);
}
TEST_F(BackendTest, AConnectionEndsWhenItsClientWantsThat) {
  // Two ways of asking for the end: a header in HTTP/1.1, and plain HTTP/1.0, where closing is the
  // rule.
  for (const std::string last : {"HTTP/1.1\r\nConnection: close\r\n\r\n", "HTTP/1.0\r\n\r\n"}) {
    Stranger client(_backend.Address());
    // If the server kept the connection open, recv would give -1 after five seconds instead of
    // blocking for good.
    const timeval patience{.tv_sec = 5, .tv_usec = 0};
    setsockopt(client.number, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    EXPECT_NE(client.Say("GET /ping/1 " + last).find("200 OK"), std::string::npos);
    char more;
    // 0 means that the other side has closed in an orderly way. It is given again if Say has
    // already met the end.
    EXPECT_EQ(recv(client.number, &more, 1, 0), 0) << last;
  }
}
TEST_F(BackendTest, AnEndKeepsAllThatWasConfirmed) {
  const TestFolder files;
  // The second backend at the end gets the same settings and so reads what the first one saved.
  const StandIn::Backend::Settings settings{.save = files.folder / "world.json"};
  auto backend = std::make_unique<StandIn::Backend>(settings);
  std::string token;
  backend->InAccounts([&](StandIn::Accounts& all) {
    // Gives gold enough for all the purchases, so that the buyer's loop is stopped by the shutdown
    // and not by an empty account.
    all.Established().ChangeGold(1'000'000);
    token = *all.AuthOverDeviceId({.DeviceId = "d1"}, {}).AccessToken;
  });
  const auto before = (*backend)->ProfileGet().BoosterSlowdown;
  const auto post = [&](const std::string& path, const std::string& body) {
    return fmt::format("POST {} HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer {}\r\nContent-Length: {}\r\n\r\n{}", path,
                       token, body.size(), body);
  };
  std::atomic<int> confirmed = 0;
  // The address is copied into the thread, because the backend is destroyed while the thread still
  // runs.
  std::thread buyer([&, address = backend->Address()] {
    Stranger client(address), beside(address);
    const std::string signIn = post("/game/auth/add_email_auth", R"({"email":"m@example.org","password":"x"})");
    send(beside.number, signIn.data(), signIn.size(), MSG_NOSIGNAL);  // takes a moment, on a thread of its own
    // Counts a purchase once its answer has arrived. When the server goes away, Say returns
    // without the expected end and the loop stops.
    while (
        client.Say(post("/game/boosters/buy", R"({"type":"slowdown","count":1})"), "}").ends_with(R"("success":true})"))
      ++confirmed;
  });
  // Waits until purchases are in full swing, so that the shutdown falls between them.
  while (confirmed < 20)
    std::this_thread::yield();
  backend.reset();
  buyer.join();
  // More may have been saved than confirmed, as the last answer can get lost, but never less.
  EXPECT_GE(StandIn::Backend(settings)->ProfileGet().BoosterSlowdown, before + confirmed);
}
TEST_F(BackendTest, ItStaysWithinReachWhateverManyClientsDo) {
  // Server and test share one process, so both ends of a connection count here.
  const auto files = [] {
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), std::filesystem::directory_iterator());
  };
  const auto before = files();
  {
    std::vector<Stranger> silent;
    // These connections send nothing. The server must give up some of them to answer the player.
    while (silent.size() < 400)
      silent.emplace_back(_backend.Address());
    EXPECT_EQ(Status(_game.ProfileGetAsync()), 200) << "whoever is quiet makes room";
  }
  rlimit most{};
  getrlimit(RLIMIT_NOFILE, &most);
  // Leaves room for about 30 more files. The hard limit stays as it was, so the soft one can be
  // raised again afterwards.
  const rlimit few{static_cast<rlim_t>(files() + 30), most.rlim_max};
  setrlimit(RLIMIT_NOFILE, &few);
  // Goes on until a stranger can't get a socket or a connection. The vector belongs to the loop,
  // so its files are closed when the loop ends.
  for (std::vector<Stranger> silent; silent.empty() || silent.back().isConnected;)
    silent.emplace_back(_backend.Address());  // until the program has no files any more
  setrlimit(RLIMIT_NOFILE, &most);
  EXPECT_EQ(Status(_game.ProfileGetAsync()), 200);
  // Each Listen drops the stream before it, which leaves the server with 30 streams whose clients
  // have gone.
  for (int i = 0; i < 30; ++i)
    Listen();
  _events.reset();
  // The server gives the files back bit by bit, so requests go on until the count has fallen, at
  // most 2000 of them. Ten files are allowed for connections kept open.
  for (int i = 0; i < 2000 && files() > before + 10; ++i)
    Status(_game.ProfileGetAsync());
  EXPECT_LE(files(), before + 10) << "a stream whose client has gone gives its file back";
}

TEST_F(BackendTest, ManyStrangersBreakOffNoLiveEvents) {
  Listen();
  std::vector<std::string> tokens;
  // The accounts are made directly, because over HTTP the limit on tries would refuse them after
  // the first few.
  _backend.InAccounts([&](StandIn::Accounts& all) {
    for (int i = 0; i < 300; ++i)
      tokens.push_back(*all.AuthOverDeviceId({.DeviceId = "other" + std::to_string(i)}, {}).AccessToken);
  });
  std::vector<Stranger> many;
  while (many.size() < 300)
    many.emplace_back(_backend.Address());
  for (const std::string& token : tokens) {  // and one of them has hundreds of accounts that listen
    many.emplace_back(_backend.Address());
    // Reads up to the first "data:", so the stream is known to be open before the next stranger
    // comes.
    many.back().Say("GET /game/me/events HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer " + token + "\r\n\r\n", "data:");
  }
  // The fixture's own player must still be listening after 300 silent connections and 300 foreign
  // streams.
  _backend.Of("marlow")->Tell("match_modes");
  EXPECT_EQ(NextEvent(), "MatchModes");
}
TEST_F(BackendTest, EventsThatNobodyReadsFillNoMemory) {
  std::string id, token;
  _backend.InAccounts([&](StandIn::Accounts& all) {
    token = *all.AuthOverDeviceId({.DeviceId = "d"}, {}).AccessToken;
    id = all.SignedIn("Bearer " + token)->Id();
  });
  Stranger reader(_backend.Address());
  // Opens the stream and then stops reading, while the events below pile up: 500 times 60'000
  // bytes are 30 MB.
  reader.Say("GET /game/me/events HTTP/1.1\r\nHost: x\r\nAuthorization: Bearer " + token + "\r\n\r\n", "data:");
  for (int i = 0; i < 500; ++i)
    _backend.Of(id)->Tell(std::string(60'000, 'x'));
  _backend.Of(id)->Tell("the last one");
  // Reading on has to meet the end of the stream before the last event, since the server gives up
  // a reader that falls so far behind.
  EXPECT_EQ(reader.Say("", "the last one").find("the last one"), std::string::npos) << "30 MB have waited for it";
}
TEST_F(BackendTest, AFloodOfConnectionsPushesOutItself) {
  const std::string request = "GET /ping/1 HTTP/1.0\r\n\r\n";
  Stranger player(_backend.Address(), "127.0.0.8");
  // The first ten bytes are "GET /ping/", so the player is in the middle of a request when the
  // flood begins.
  send(player.number, request.data(), 10, MSG_NOSIGNAL);
  std::vector<Stranger> flood;
  while (flood.size() < 400)
    flood.emplace_back(_backend.Address());
  EXPECT_NE(Stranger(_backend.Address()).Say(request).find("200 OK"), std::string::npos) << "behind all of them";
  // The player's connection is the oldest of all, yet it must survive: room is made among the many
  // connections of the flooding address.
  EXPECT_NE(player.Say(request.substr(10)).find("200 OK"), std::string::npos);
}
TEST_F(BackendTest, PicturesThatNeverEndMakeRoom) {
  std::vector<Stranger> strangers;
  while (strangers.size() < 30) {
    const std::string begun =
        "POST /qrcode/recognize HTTP/1.1\r\nHost: x\r\nContent-Type: multipart/form-data; boundary=x\r\n"
        "Content-Length: 8000000\r\n\r\n--x";
    // Each stranger announces 8000000 bytes but sends just the start, so the server keeps waiting
    // for the rest.
    send(strangers.emplace_back(_backend.Address()).number, begun.data(), begun.size(), MSG_NOSIGNAL);
  }
  const std::string picture = eng::encodePicture(*eng::drawQrCode("4F7K92"));
  // A whole picture must get through although thirty unfinished ones came first.
  EXPECT_EQ(Get(_client.Common().RecognizeQrcodeAsync(FileParameter{.Content = picture}))->Content, "4F7K92");
  const timeval patience{.tv_sec = 20, .tv_usec = 0};
  for (std::size_t i = 0; i < 20; ++i) {  // all together have 64 MB
    char any;
    setsockopt(strangers[i].number, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    // The oldest uploads must have been ended by the server. EAGAIN would mean that 20 seconds
    // went by with the connection still open.
    ASSERT_TRUE(recv(strangers[i].number, &any, 1, 0) == 0 || errno != EAGAIN) << i;
  }
}

TEST_F(BackendTest, PicturesOfStrangersHoldUpNoPasswords) {
  using StandIn::HttpCall, StandIn::HttpServer;
  using Handler = HttpServer::Handler;
  // Holds back the answers to pictures until the test allows them. The future is shared because
  // several handler threads wait for it.
  std::promise<void> ends;
  HttpServer server(
      "127.0.0.1", 0,
      {.answer =
           [&, end = ends.get_future().share()](const HttpCall& call) {
             if (call.target == "/picture")
               end.wait();
             return StandIn::HttpAnswer();
           },
       .line =
           [](const HttpCall& call) { return call.target == "/picture" ? Handler::Pictures : Handler::Passwords; }});
  const std::string end = " HTTP/1.1\r\nConnection: close\r\n\r\n", ask = "GET /picture" + end;
  std::vector<Stranger> strangers;
  // Ten requests for pictures are sent and their answers left unread; none can be finished yet.
  while (strangers.size() < 10)
    send(strangers.emplace_back(server.Address()).number, ask.data(), ask.size(), MSG_NOSIGNAL);
  // Passwords have a line of their own and are answered while the pictures are stuck.
  EXPECT_NE(Stranger(server.Address()).Say("GET /password" + end).find("200 OK"), std::string::npos);
  EXPECT_NE(Stranger(server.Address()).Say(ask).find("429"), std::string::npos) << "ten wait already";
  // Must come before the answers are read, or the strangers would wait for handlers that wait for
  // this promise.
  ends.set_value();
  for (Stranger& each : strangers)
    EXPECT_NE(each.Say("").find("200 OK"), std::string::npos);
}

// Calls every operation with arguments that make no sense: none may hang or bring the server down.
template <class T>
T senseless() {
  // A record is made from its sample, an optional from a value of its content, and anything else
  // is left empty or 0.
  if constexpr (IsRecord<T>)
    return FromJson<T>(Sample(T::Table().Name()).text());
  else if constexpr (requires(T value) { *value; })
    return senseless<typename T::value_type>();
  else
    return {};
}
TEST_F(BackendTest, EveryOperationIsAnswered) {
  // Takes the argument types from the pointer to the operation, so a new operation is covered
  // without writing a call for it.
  const auto call = [&]<class Api, class Task, class... A>(Api& api, Task (Api::*operation)(A...)) {
    const int status = Status((api.*operation)(senseless<A>()...));
    // A refusal is fine. A status from 500 on, or the 0 of a broken connection, means that the
    // server couldn't cope.
    EXPECT_TRUE(status == 200 || (status >= 400 && status < 500)) << status;
  };
// The included lists of operations expand through this macro, which expects the names Group and
// group around it. ProfileEvents is left out because it gives a stream and not a task.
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
  // Sent by hand, since the real client writes well-formed bodies: nothing at all, missing
  // members, broken JSON and nulls must each give 400.
  for (const char* body : {"", "{}", "[", R"({"email":null,"password":null})"})
    EXPECT_EQ(
        Get(_http.send({.method = "POST", .address = _backend.Address() + "/game/auth/sign_in", .body = body})).status,
        400)
        << body;
}
}  // namespace
}  // namespace Quarnel::Api
