#include <gtest/gtest.h>
#include "Menu.Runtime/Match/Hud/BattleTimerLabel.h"
#include "Menu.Runtime/Match/Hud/BonusButton.h"
#include "Menu.Runtime/Match/Hud/FinishMatchView.h"
#include "Menu.Runtime/Match/Hud/PlayerDamageLabel.h"
#include "Menu.Runtime/Match/Hud/PlayerInMatchRowView.h"
#include "Menu.Runtime/Match/Hud/PlayerLiveHp.h"
#include "Menu.Runtime/Match/Hud/WaitPlayersWindow.h"
#include "Menu.Runtime/Match/Map/BattleUIZones.h"

namespace Quarnel::Menu {
TEST(HudFiguresTest, TheClockAlarmsOnItsWayDown) {
  const std::tuple<int, int, const char*, bool> cases[] = {
      {126, 125, "02:05", false}, {3601, 3600, "60:00", true}, {61, 60, "01:00", true},
      {62, 61, "01:01", false},   {10, 9, "00:09", true},      {11, 10, "00:10", true},
      {1, 0, "00:00", true},      {5, 6, "00:06", false},      {59, 60, "01:00", false}};
  for (const auto& [before, now, text, alarming] : cases) {
    EXPECT_EQ(BattleTimerLabel::TextOf(now), text);
    EXPECT_EQ(BattleTimerLabel::IsAlarming(before, now), alarming) << before << " " << now;
  }
}

TEST(HudFiguresTest, AreWrittenAsPlayersReadThem) {
  const std::pair<std::string, const char*> cases[] = {{DamageText(12345), "12.3"},
                                                       {DamageText(0), "0.0"},
                                                       {PlayerInMatchRowView::PingText(true, 301), "150"},
                                                       {PlayerInMatchRowView::PingText(false, 301), "-"},
                                                       {BonusSecondsText(5, 3.2f), "2"},
                                                       {BonusSecondsText(5, 2.7f), "3"},
                                                       {BonusSecondsText(5, 7), "0"},
                                                       {WaitPlayersWindow::TextOf(3), "3"},
                                                       {WaitPlayersWindow::TextOf(0), "Start"}};
  for (const auto& [text, expected] : cases)
    EXPECT_EQ(text, expected);
}

TEST(HudFiguresTest, ArmourIsAShareOfTheWhole) {
  EXPECT_EQ(PlayerLiveHp::Share(50000, 200000), 0.25f);
  EXPECT_EQ(PlayerLiveHp::Share(300000, 200000), 1);
  EXPECT_EQ(PlayerLiveHp::Share(-1, 200000), 0);
  EXPECT_EQ(PlayerLiveHp::Share(100, 0), 0);
}

TEST(HudFiguresTest, TheSideZonesShareWhatTheFieldLeaves) {
  EXPECT_FLOAT_EQ(BattleUIZones::SideShare({1920, 1080}) * 1920, 420);
  EXPECT_FLOAT_EQ(BattleUIZones::SideShare({2340, 1080}) * 2340, 630);
  EXPECT_FLOAT_EQ(BattleUIZones::SideShare({1440, 1080}), 7 / 32.f);
}

TEST(HudFiguresTest, TheFinalStandingDecidesTheBanner) {
  EXPECT_EQ(FinishMatchView::IsVictory(1), true);
  EXPECT_EQ(FinishMatchView::IsVictory(0), std::nullopt);
  EXPECT_EQ(FinishMatchView::IsVictory(2), false);
}
}  // namespace Quarnel::Menu
