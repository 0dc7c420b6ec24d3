#include <unistd.h>
#include <filesystem>
#include "Client/GarageSystem.h"
#include "Tests/Client/ClientFixture.h"
#include "Tests/Engine/Base/TestFolder.h"

namespace Quarnel::Client {
namespace {
class GarageTest : public ClientFixture {
 protected:
  static TankDto Tank(std::string id) { return {.UniqueId = id, .Name = id, .FuelResetDelaySeconds = 100}; }
  void AnswerTanks(std::vector<Optional<TankDto>> tanks) {
    backend.Answer("GetMeTanks 0 20", PageDtoTankDto{.Content = std::move(tanks)});
  }
  void Load() {
    Connect();
    backend.Answer("ProfileGet", UserDto{.Gold = 5});
    AnswerTanks({Tank("a"), Tank("b")});
  }
  GarageSystem& garage = *Game::Get<GarageSystem>();
};

TEST_F(GarageTest, EveryConnectionReloadsItAndTheSignOutEmptiesIt) {
  int changes = 0;
  eng::Subscriptions subscriptions;
  subscriptions.on(garage.GarageChanged, [&] { ++changes; });
  Load();
  EXPECT_EQ(garage.User()->Gold, 5);
  EXPECT_EQ(KeysOf(garage.Tanks), "a b ");
  backend.streams.back()->end();
  Step(5.1);
  Receive({.Event = UserEventType::Connected});
  AnswerTanks({Tank("b"), std::nullopt, TankDto()});
  EXPECT_EQ(KeysOf(garage.Tanks), "b ");
  EXPECT_EQ(changes, 2);

  garage.SelectTank("b");
  Receive(UserEventType::Tank, UserEventDataTank{.TankId = "c", .Add = true});
  authorization().Logout();
  EXPECT_FALSE(garage.User());
  backend.Answer("ProfileGet", UserDto());
  backend.Answer("GetMeTankByUniqueId c", Tank("c"));
  EXPECT_FALSE(garage.User());
  EXPECT_EQ(KeysOf(garage.Tanks), "");
  EXPECT_EQ(garage.SelectedTank(), "b");
  EXPECT_EQ(eng::the<eng::Preferences>().getString("garage.selected_tank_id"), "b");
}
TEST_F(GarageTest, TheChosenTankOutlivesACrash) {
  const TestFolder user;
  engine.provide(std::make_unique<eng::Preferences>(user.folder / "preferences"));
  garage.SelectTank("b");
  Step(1);
  EXPECT_EQ(eng::Preferences(user.folder / "preferences").getString("garage.selected_tank_id"), "b");
}
TEST_F(GarageTest, AllPagesAreReadBeforeAnythingChanges) {
  Load();
  garage.Refresh();
  std::vector<Optional<TankDto>> page;
  for (int i = 0; i < 20; ++i)
    page.push_back(Tank(std::to_string(i)));
  AnswerTanks(page);
  EXPECT_EQ(KeysOf(garage.Tanks), "a b ");
  backend.Answer("GetMeTanks 1 20", PageDtoTankDto{.Content = {{Tank("b")}}});
  EXPECT_EQ(garage.Tanks.size(), 21u);

  garage.Refresh();
  AnswerTanks({Tank("b")});
  garage.PutBought(Tank("new"));  // while the reload runs, which can't know it
  EXPECT_TRUE(garage.GetTank("new"));
}
TEST_F(GarageTest, TellsHowFarItIsAndCanBeAskedAgain) {
  const auto now = [&] { return garage.Loaded().kind; };
  authorization().SignInOverEmailAsync("a", "b").forget();
  EXPECT_EQ(now(), LoadState::Loading);
  Connect();
  backend.Fail<UserDto>("ProfileGet");
  AnswerTanks({});
  EXPECT_EQ(now(), LoadState::Failed);
  EXPECT_EQ(eng::textOf(garage.Loaded().failure), "ProfileGet fails");
  garage.Refresh();
  EXPECT_EQ(now(), LoadState::Loading);
  backend.Answer("ProfileGet", UserDto());
  AnswerTanks({});
  EXPECT_EQ(now(), LoadState::Here);
  garage.Refresh();
  backend.Fail<UserDto>("ProfileGet");
  AnswerTanks({});
  EXPECT_EQ(now(), LoadState::Here) << "the old data is good enough";
  authorization().Logout();
  EXPECT_EQ(now(), LoadState::Loading);
}
TEST_F(GarageTest, AFailedHalfOfAReloadIsLoggedAndLeavesTheOtherAlone) {
  Connect();
  backend.Fail<UserDto>("ProfileGet");
  AnswerTanks({Tank("a")});
  EXPECT_EQ(KeysOf(garage.Tanks), "a ");
  EXPECT_EQ(errors, Calls({"a task failed: ProfileGet fails"}));
}
TEST_F(GarageTest, TankEventsChangeTheTankOrFetchIt) {
  Load();
  const auto before = garage.GetTank("a");
  Step(10);
  struct {
    UserEventDataTank event;
    int fetches;
    const char* left;
  } cases[] = {
      {{.TankId = "a", .Booster = BoosterType::Slowdown}, 0, "a b "},
      {{.TankId = "a", .Rating = 5}, 1, "a b "},
      {{.AdditionalProperties = {{"new", {}}}, .TankId = "b", .Booster = BoosterType::Slowdown}, 1, "a b "},
      {{.TankId = "x", .Rating = 5}, 0, "a b "},
      {{.Rating = 5}, 0, "a b "},
      {{.TankId = "a", .Remove = true, .Add = true}, 0, "b "},
  };
  for (const auto& each : cases) {
    const auto asked = Asked("GetMeTank");
    Receive(UserEventType::Tank, each.event);
    EXPECT_EQ(Asked("GetMeTank") - asked, each.fetches);
    EXPECT_EQ(KeysOf(garage.Tanks), each.left);
  }
  EXPECT_FALSE(before->Booster) << "a published record never changes";
  EXPECT_EQ(garage.GetTank("b")->FuelResetDelayCountFrom, before->FuelResetDelayCountFrom);
  backend.Answer("GetMeTankByUniqueId a", Tank("a"));
  EXPECT_EQ(KeysOf(garage.Tanks), "b ") << "it was removed while it was fetched";
  while (Asked("GetMeTankByUniqueId b"))
    backend.AnswerNone<TankDto>("GetMeTankByUniqueId b");
  EXPECT_EQ(KeysOf(garage.Tanks), "");
}
TEST_F(GarageTest, AReplyThatAnEventHasOvertakenIsAskedForAgain) {
  Load();
  Receive(UserEventType::User, UserEventDataUser{.Dirty = true});
  Receive(UserEventType::User, UserEventDataUser{.Gold = 7});
  backend.Answer("ProfileGet", UserDto{.Gold = 5});
  EXPECT_EQ(garage.User()->Gold, 7);
  backend.Answer("ProfileGet", UserDto{.Gold = 7, .Rating = 1});
  EXPECT_EQ(garage.User()->Rating, 1);
  EXPECT_FALSE(Asked("ProfileGet"));
}
TEST_F(GarageTest, AnEventForAnAccountThatIsNotThereFetchesIt) {
  Connect();
  backend.Fail<UserDto>("ProfileGet");
  Receive(UserEventType::User, UserEventDataUser{.Gold = 7});
  EXPECT_FALSE(garage.User());
  EXPECT_EQ(Asked("ProfileGet"), 1);
}
TEST_F(GarageTest, OneTankIsFollowed) {
  Load();
  std::string seen;
  eng::Subscriptions subscriptions;
  const auto note = [&](const Shared<TankDto>& tank) { seen += tank ? *tank->Name + " " : "none "; };
  subscriptions.on(garage.GetTankObservable("b"), note);
  subscriptions.on(garage.GetTankObservable({}), note);
  Receive(UserEventType::Tank, UserEventDataTank{.TankId = "a", .Remove = true});
  Receive(UserEventType::Tank, UserEventDataTank{.TankId = "b", .Remove = true});
  EXPECT_EQ(seen, "b none none ");
}
}  // namespace
}  // namespace Quarnel::Client
