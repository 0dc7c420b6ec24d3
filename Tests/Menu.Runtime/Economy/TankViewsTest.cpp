#include "Menu.Runtime/Economy/Hangar/TankRatingTableView.h"
#include "Menu.Runtime/Economy/Hangar/TankShortInfoView.h"
#include "Menu.Runtime/Economy/Hangar/TankStatistics.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
struct TankViewsTest : ScreenTest {
  template <class T>
  T& Make(const std::string& contents) {
    write("test.xml", "<canvas client='yes'>" + contents + "</canvas>");
    return *engine.make("test.xml").getBelow<T>();
  }
};

TEST_F(TankViewsTest, ShowsTheFiguresThatItHasPlacesFor) {
  auto& view = Make<TankStatisticView>(
      "<define name='figure'><TankStatisticRow/><text name='value'/></define>"
      "<row><TankStatisticView/><figure name='damage-produced'/><figure name='wins'/></row>");
  view.Setup({.Battles = 5, .Win = 3, .DamageProduced = 1234567});
  EXPECT_EQ(Text("damage-produced/value"), "1 234 567");
  EXPECT_EQ(Text("wins/value"), "3");
}
TEST_F(TankViewsTest, ATankHasARecordInTheBattlesThatItMayFight) {
  auto& record = Make<TankStatistics>("<object use='menu/economy/tank-record.xml'/>");
  record.Setup({.FmStats = Api::TankStatisticDto{.Battles = 7}, .Rating = 1860, .Rank = 1});
  EXPECT_EQ(Text("experience/battles/value") + Text("treasure/battles/value") + Text("rating/value"), "701 860");
  EXPECT_EQ(The<eng::Image>("rank").picture(), "rank-2");
  SignIn();
  Click("help");
  Pass(1);
  Save("hangar-record-ranks");
  EXPECT_TRUE(Sees("Ranks") && Has("table/range"));
  ClickText("OK");
  Pass(1);
  EXPECT_FALSE(Sees("Ranks"));
  record.Setup({.FmFreeStats = Api::TankStatisticDto{.Battles = 5}, .IsFree = true});
  EXPECT_EQ(Text("fast/battles/value"), "5");
  EXPECT_FALSE(Has("experience") || Has("treasure") || Has("rating"));
}
TEST_F(TankViewsTest, RanksHaveRangesAndBonuses) {
  auto& table = Make<TankRatingTableView>("<object use='menu/economy/rank-table.xml'/>");
  const auto shown = [&] {
    std::string rows;
    for (const TankRatingTableRowView* row : table.object().activeBelow<TankRatingTableRowView>())
      rows += Find(row->object(), "range")->get<eng::Label>()->text() + " " +
              Find(row->object(), "bonus")->get<eng::Label>()->text() + ", ";
    return rows;
  };
  table.Setup({{.Rating = 0, .Scale = 0}, {.Rating = 1000, .Scale = 0.125f}, {.Rating = 2500, .Scale = 0.135f}});
  EXPECT_EQ(shown(), "0-1000 0%, 1000-2500 12%, 2500+ 14%, ");
  table.Setup({{.Rating = 7, .Scale = 0.1f}});
  EXPECT_EQ(shown(), "7+ 10%, ");
  table.Setup({});
  EXPECT_EQ(shown(), "");
}
TEST_F(TankViewsTest, AWindowNamesItsTank) {
  auto& view = Make<TankShortInfoView>("<object use='menu/economy/tank-short-info.xml' title='Low durability'/>");
  view.Setup(Api::TankDto{.ShortName = "Hornbeam", .Tags = "IMMRR"});
  view.Setup({});
  EXPECT_EQ(Text("title") + Text("name") + Text("tags"), "Low durabilityHornbeamIMMRR");
}
}  // namespace Quarnel::Menu
