/*
 * Writes worlds to a file in a test folder, loads them through new SaveFile, Accounts or Backend
 * objects as the next program would, and checks what is still there. A SavedGame goes through Save
 * into the file, back through Load and into Accounts, and Advance then brings the world to a given
 * time. Tests on Accounts pass a fixed time, while those that start a Backend build on the system
 * clock. The last two tests check signing in on Accounts alone, without a file.
 */
#include <gtest/gtest.h>
#include <fstream>
#include "Api/StandIn/Backend.h"
#include "Api/StandIn/SaveFile.h"
#include "Engine/Application/Files.h"
#include "Engine/Base/Context.h"
#include "Tests/Engine/Base/Document.h"
#include "Tests/Engine/Base/TestFolder.h"

namespace Quarnel::Api::StandIn {
namespace {
class SaveFileTest : public testing::Test, public TestFolder {
 protected:
  SaveFileTest() { context.log.target = {}; }

  eng::Context context;
  // Declared after context, so that it ends before the context it refers to is destroyed.
  eng::Context::Scope scope{context};
  const std::filesystem::path path = folder / "user/world.json";
  const Instant now = *DateTime::parse("2026-05-01T09:00:00Z")->instant();
  const Instant clock = floor<eng::Ticks>(std::chrono::system_clock::now());  // as a Backend reads it
  const SavedGame game{.Version = 1, .Time = now, .Accounts = {Tables::EstablishedPlayer(now)}};
};

TEST_F(SaveFileTest, TheNextProgramFindsTheSameWorld) {
  // Each SaveFile here is a temporary that is gone at the end of its statement, so the next one
  // opens the file as a later program does.
  SaveFile(path).Save(game);
  const SavedGame found = SaveFile(path).Load();
  ASSERT_EQ(found.Accounts.size(), 1u);
  EXPECT_EQ(found.Accounts[0], game.Accounts[0]);
  EXPECT_TRUE(SaveFile(path, SaveFile::Start::Fresh).Load().Accounts.empty());
}
TEST_F(SaveFileTest, TheNextDayFindsEverythingAsItWasAndTheTanksRefuelled) {
  const auto silent = [](const std::string&, const std::string&) {};
  Accounts evening(silent, nullptr, now);
  World& before = evening.Established();
  before.PostUserSendInvite("sable");
  before.UserBuyStore(11);
  const Decimal gold = before.ProfileGet().Gold;
  SaveFile(path).Save(evening.Save());  // the program ends before Sable has answered

  Accounts morning(silent, nullptr, now + std::chrono::hours(24), SaveFile(path).Load());
  morning.Advance(now + std::chrono::hours(24));
  World& after = morning.Established();
  // The invitation was still unanswered when the world was saved, so this shows that what is under
  // way is saved too and comes about during the missed day.
  EXPECT_EQ(after.RelationTo("sable"), RelationshipType::Friend);
  EXPECT_EQ(after.GetMeTanks(0, 50).TotalSize, 13);
  EXPECT_EQ(after.GetMeTankByUniqueId("tank-10").Fuel, 10);
  const auto pages = after.UserPostWalletHistory("game", 0, 1);
  // The row is reached through pages, which is therefore kept in a variable for as long as reward
  // is used.
  const UserWalletHistoryRow& reward = *(*pages.Content)[0];
  EXPECT_GT(reward.Amount, 0);
  // The gold was noted after the purchase, so the newest row of the history has to account for the
  // whole difference.
  EXPECT_EQ(after.ProfileGet().Gold, gold + reward.Amount) << "what the tanks have earned in a day";
}
TEST_F(SaveFileTest, OnlyOneProgramHasIt) {
  SaveFile first(path);
  first.Save(game);
  SaveFile second(path);
  EXPECT_TRUE(second.Load().Accounts.empty());
  // This game has no accounts. Had it reached the file, the Load below would find none instead of
  // one.
  second.Save({.Version = 1});
  EXPECT_EQ(first.Load().Accounts.size(), 1u);
}
TEST_F(SaveFileTest, WhatCantBeReadIsKept) {
  int kept = 0;
  // Nothing at all, a text cut off in the middle, a version other than 1, and an array where an
  // object belongs.
  for (const char* text : {"", R"({"version":1,"accounts":[{"user":)", R"({"version":2,"accounts":[]})", "[]"}) {
    eng::replaceFile(path, text);
    EXPECT_TRUE(SaveFile(path).Load().Accounts.empty());
    EXPECT_FALSE(std::filesystem::exists(path));
    // The number starts with the second file: world.json.unreadable, then world.json.unreadable2,
    // up to world.json.unreadable4. Thus a damaged file doesn't take the place of an earlier one.
    EXPECT_TRUE(std::filesystem::exists(path.string() + ".unreadable" + (++kept == 1 ? "" : std::to_string(kept))));
  }
}
TEST_F(SaveFileTest, WhatCantBeReadNorSetAsideStays) {
  // Common file systems allow 255 characters in a name. These 250 fit, but with the 11 of
  // ".unreadable" it would be 261, so the renaming fails.
  const std::filesystem::path longest = folder / std::string(250, 'w');  // a longer name can't be given
  std::filesystem::create_directories(folder);
  std::ofstream(longest) << "broken";
  SaveFile file(longest);
  EXPECT_TRUE(file.Load().Accounts.empty());
  EXPECT_NE(file.Trouble(), "");
  EXPECT_FALSE(file.IsOpen());
  // With the file not open, Save must leave it alone, or the only copy of what couldn't be read
  // would be lost.
  file.Save(game);
  EXPECT_EQ(eng::readFile(longest), "broken");
}
TEST_F(SaveFileTest, WhatCantBeWrittenIsToldAndWrittenLater) {
  // A plain file named user stands where path needs a folder, so world.json can't be created until
  // it is removed.
  write("user", "a file where the folder should be");
  SaveFile file(path);
  EXPECT_TRUE(file.Load().Accounts.empty());
  file.Save(game);
  EXPECT_NE(file.Trouble(), "");
  std::filesystem::remove(folder / "user");
  // The same object tries again, and a Save that succeeds also clears the trouble told before.
  file.Save(game);
  EXPECT_EQ(file.Trouble(), "");
  EXPECT_EQ(SaveFile(path).Load().Accounts.size(), 1u);
}
// The computer's clock has been set back a month since then.
TEST_F(SaveFileTest, TimeGoesOnWhateverTheClockShows) {
  const Instant later = clock + std::chrono::days(30);
  SavedGame future{.Version = 1, .Time = later, .Accounts = {Tables::EstablishedPlayer(later)}};
  WritePayment(future.Accounts[0],
               {.Type = "deposit", .Network = "bsc", .Currency = "USDT", .Amount = 20, .Status = "pending"}, later);
  SaveFile(path).Save(future);
  Backend backend({.save = path});
  // The world's time is 30 days ahead of the clock. If it waited for the clock to catch up, the
  // payment would still be pending after these six seconds.
  backend.Skip(std::chrono::seconds(6));
  EXPECT_EQ(backend->account.Payments.back().Status, "approved");
}
// Somebody has once played with a clock that was years ahead, and last with a right one, a day ago.
TEST_F(SaveFileTest, ADayPassesAlsoWhereTheWorldIsAheadOfTheClock) {
  const Instant ahead = clock + std::chrono::days(3000);
  const SavedGame future{.Version = 1,
                         .Time = ahead,
                         .Clock = clock - std::chrono::hours(24),
                         .Accounts = {Tables::EstablishedPlayer(ahead)}};
  SaveFile(path).Save(future);
  Decimal gold = future.Accounts[0].User.Gold;
  for (const int earned : {1, 0}) {  // the next start comes at once
    // Lives for one round only, so the first Backend is gone before the second opens the file. The
    // second then finds a Clock of just now and no day to make up for, hence the 0.
    Backend backend({.save = path});
    backend.Advance();
    EXPECT_EQ(backend->GetMeTankByUniqueId("tank-10").Fuel, 10);
    EXPECT_EQ(backend->ProfileGet().Gold > gold, earned);
    gold = backend->ProfileGet().Gold;
  }
}
// Each value of the file is taken away, or replaced by something that somebody may type. The world goes on with that,
// or the file is set aside as a damaged one.
TEST_F(SaveFileTest, AFileEditedByHandNeverEndsTheProgram) {
  SavedGame rich = game;
  Accounts accounts([](const std::string&, const std::string&) {}, nullptr, now, rich);
  World& world = accounts.Established();
  world.DepositArrives(20);
  world.PostUserSendInvite("sable");
  world.UserUseBooster({.Type = BoosterType::Slowdown, .TankId = "tank-1"});
  world.WalletNotificationArrives({.Id = 1, .Type = "deposit", .Status = "approved"});
  rich = accounts.Save();
  // Every value left in the document costs five starts, so long lists are cut down to a few
  // entries.
  rich.Accounts[0].Tanks.resize(2);
  // Keeps the last two payments. There must be at least two by now, or end() - 2 would point
  // before the beginning.
  rich.Accounts[0].Payments.erase(rich.Accounts[0].Payments.begin(), rich.Accounts[0].Payments.end() - 2);
  eng::JsonValue document = eng::JsonValue::parse(ToJson(rich, JsonMode::Default));

  int goesOn = 0, isSetAside = 0;
  const auto start = [&] {
    eng::replaceFile(path, document.text());
    SavedGame found = SaveFile(path).Load();
    // Raises whichever counter the condition picks. It has to come before found is moved from
    // below.
    ++(found.Accounts.empty() ? isSetAside : goesOn);
    Accounts next([](const std::string&, const std::string&) {}, nullptr, now, std::move(found));
    // The world must not only load but also live with the odd value: time passes, and the calls
    // below read the lists built from it. An exception from any of them fails the test.
    next.Advance(now + std::chrono::hours(30));
    World& player = next.Established();
    player.GetMeTanks(0, 50);
    player.UserKillStatsGet(0, 20);
    player.GetUserRelationships({}, 0, 50);
    player.UserPostWalletHistory({}, 0, 50);
    next.Transaction("0x0");
    // Clears away files set aside too, so each start begins with an empty place.
    std::filesystem::remove_all(folder);
  };
  // Goes through the document from the inside out and puts each value back before the next, so
  // only one is wrong at a time. For {"version":1,"accounts":[]} that makes 15 starts: five for
  // the 1, five for the empty array and five for the whole object. It is a std::function because
  // it calls itself.
  const std::function<void(eng::JsonValue&)> damage = [&](eng::JsonValue& value) {
    if (auto* items = value.getIf<eng::JsonArray>())
      std::ranges::for_each(*items, damage);
    if (auto* members = value.getIf<eng::JsonObject>())
      for (eng::JsonMember& member : *members)
        damage(member.value);
    // Copied only after the members have been dealt with, as assigning to value destroys the items
    // and members looked at above.
    const eng::JsonValue whole = value;
    for (const eng::JsonValue& typed : {eng::JsonValue(), eng::JsonValue(-1), eng::JsonValue(2147483647),
                                        eng::JsonValue(""), eng::JsonValue("9999-12-31T23:59:59Z")}) {
      value = typed;
      start();
    }
    value = whole;
  };
  damage(document);
  // Both outcomes have to be frequent. A Load that set every edited file aside, or accepted every
  // one, would otherwise pass.
  EXPECT_GT(goesOn, 100);
  EXPECT_GT(isSetAside, 100);
}
TEST_F(SaveFileTest, TheRuleInTheReadmeStandsInTheCode) {
  const Examples files{"Api/StandIn/SavedGame.h", "Api/StandIn/SavedGame.cpp", "Api/StandIn/Matches.cpp"};
  // Gives the examples of the README that are in none of the three sources, and there may be none.
  EXPECT_EQ(Document("Api/StandIn/README.md").examplesMissingIn(files), Examples());
}
// As the first version has written it. Later ones lose nothing of it, and give what is new its first value.
TEST_F(SaveFileTest, AFileOfTheFirstVersionGoesOn) {
  eng::replaceFile(path, R"({"version":1,"time":"2026-05-01T09:00:00Z","accounts":[{"token_key":"key",
    "sign_ins":["device d1"],"user":{"unique_id":"marlow","nickname":"Marlow","gold":7.5,"usd":1,"login_methods":[]},
    "tanks":[{"id":"tank-1","design":"Hornbeam","level_ups":2,"exp":2500,"wear":14,"stars":[2]},
             {"id":"tank-2","design":"sold long ago"}],
    "relationships":[{"id":"anna","type":"friend","since":"2026-04-01T09:00:00Z"}],"stake":5}]})");
  Accounts accounts([](const std::string&, const std::string&) {}, nullptr, now, SaveFile(path).Load());
  // The access token is "access-" followed by the token_key of the file, here "key".
  World* world = accounts.SignedIn("Bearer access-key");
  ASSERT_TRUE(world);
  EXPECT_EQ(world->ProfileGet().Gold, *Decimal::parse("12.5")) << "with the stake of the match that was cut off";
  const TankDto tank = world->GetMeTankByUniqueId("tank-1");
  // The file counts what was added or used up: two level_ups make level 3, and a wear of 14 leaves
  // 100 - 14 = 86. It says nothing of fuel, so the tank starts with 10.
  EXPECT_EQ(tank.Level, 3);
  EXPECT_EQ(tank.Durability, 86);
  EXPECT_EQ(tank.Fuel, 10);
  EXPECT_EQ((*tank.Stars)[0]->Level, 2);
  // An unknown design doesn't cost the player the tank: it is still found under its id, as a free
  // one.
  EXPECT_TRUE(world->GetMeTankByUniqueId("tank-2").IsFree);
  EXPECT_EQ(world->GetUserRelationships({}, {}, {}).TotalSize, 1);
  EXPECT_NO_THROW(accounts.Advance(now));
}

// ---- who enters
TEST_F(SaveFileTest, EveryDeviceHasItsOwnAccount) {
  Accounts accounts([](const std::string&, const std::string&) {}, nullptr, now);
  // Signs in by device and then uses the token as a request would, so both halves have to lead to
  // the same account.
  const auto enter = [&](const char* device) {
    const AccessRefreshToken tokens = accounts.AuthOverDeviceId({.DeviceId = device}, {});
    return accounts.SignedIn("Bearer " + *tokens.AccessToken)->ProfileGet();
  };
  EXPECT_EQ(enter("a").Nickname, "Marlow");
  // The first device gets the established player and the second a new one. Coming back in turn
  // must not create a third.
  EXPECT_EQ(enter("b").UniqueId, "player-1");
  EXPECT_EQ(enter("a").Nickname, "Marlow");
  EXPECT_EQ(enter("b").UniqueId, "player-1");
}
TEST_F(SaveFileTest, ALinkedEmailSignsInWithItsPasswordAlone) {
  Accounts accounts([](const std::string&, const std::string&) {}, nullptr, now);
  accounts.AuthOverDeviceId({.DeviceId = "a"}, {});
  accounts.AuthOverDeviceId({.DeviceId = "b"}, {});
  // This account exists only because the second device has signed in above.
  World& newcomer = accounts.Of("player-1");
  accounts.Established().AddEmailAuth({.Password = "x", .Email = "marlow@example.org"});
  EXPECT_THROW(newcomer.AddEmailAuth({.Password = "x", .Email = "marlow@example.org"}), Refusal) << "it is taken";
  newcomer.AddEmailAuth({.Nickname = "Nia", .Password = "secret", .Email = "Nia@example.org"});
  // Linked as Nia@ and entered as nia@: upper and lower case make no difference.
  EXPECT_NO_THROW(accounts.UserSignIn({.Email = "nia@example.org", .Password = "secret"}, {}));
  EXPECT_THROW(accounts.UserSignIn({.Email = "nia@example.org", .Password = "other"}, {}), Refusal);
  // The quotes make this look for the password as a complete JSON string, which must not be in
  // what is saved.
  EXPECT_EQ(ToJson(accounts.Save(), JsonMode::Default).find("\"secret\""), std::string::npos);

  const std::string code = *accounts.MakeCode(newcomer).Code;
  EXPECT_NO_THROW(accounts.AcceptAuthCode(code, {}));
  EXPECT_THROW(accounts.AcceptAuthCode(code, {}), Refusal) << "it counts once";
  const std::string late = *accounts.MakeCode(newcomer).Code;
  // Accounts knows the time only through Advance. Six minutes are enough for an unused code to run
  // out.
  accounts.Advance(now + std::chrono::minutes(6));
  EXPECT_THROW(accounts.AcceptAuthCode(late, {}), Refusal);
}
}  // namespace
}  // namespace Quarnel::Api::StandIn
