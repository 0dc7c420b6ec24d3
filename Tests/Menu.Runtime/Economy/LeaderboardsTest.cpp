#include "Client/GarageSystem.h"
#include "Menu.Runtime/Economy/Leaderboards/LeaderRowView.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class LeaderboardsTest : public ScreenTest {
 protected:
  std::string Own() {  // the marked rows
    std::string all;
    for (const LeaderRowView* row : engine.root().activeBelow<LeaderRowView>())
      if (Find(row->object(), "plate")->get<eng::Plate>()->look() == eng::lookOf("player-own"))
        all += Find(row->object(), "position")->get<eng::Label>()->text() + " " +
               Find(row->object(), "leader")->get<eng::Label>()->text() + ", ";
    return all;
  }
};
TEST_F(LeaderboardsTest, MarkTheirPlayer) {
  Open("leaderboards");
  Pass(2);
  Click("players");
  Pass(2);
  Save("leaderboards-players");
  EXPECT_EQ(Own(), "7 Marlow, ");
  Click("kills");
  Pass(2);
  Save("leaderboards-kills");
  EXPECT_EQ(Own(), "2 Marlow, ");
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(LeaderboardsTest, ComeByThemselvesAfterALostReply) {
  Open("hangar");
  backend.losses = 1;
  Open("leaderboards");
  Save("leaderboards-failed");
  EXPECT_TRUE(Sees("Network problems"));
  backend.losses = 0;
  Pass(3);
  EXPECT_TRUE(Has("first"));
}
TEST_F(LeaderboardsTest, MarkTheSelectedTank) {
  auto& garage = *Client::Game::Get<Client::GarageSystem>();
  Open("leaderboards");
  Pass(2);
  std::size_t marked = 0;
  for (const auto& [id, tank] : garage.Tanks) {  // free ones are on no board
    garage.SelectTank(id);
    Pass(0.1);
    EXPECT_EQ(Own().ends_with(" " + tank->ShortName.value_or("") + ", "), !tank->IsFree) << Own();
    marked += !tank->IsFree;
  }
  EXPECT_GT(marked, 1u);
  Save("leaderboards");
  garage.SelectTank("sold");
  Pass(0.1);
  EXPECT_EQ(Own(), "");
}
}  // namespace
}  // namespace Quarnel::Menu
