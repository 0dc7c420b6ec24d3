#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Menu.Runtime/Match/Hud/SettingToggles.h"
#include "Menu.Runtime/Match/Hud/Timer.h"
#include "Tests/Engine/Ui/UiFixture.h"

namespace Quarnel::Menu {
using SmallWidgetsTest = UiTest;

TEST_F(SmallWidgetsTest, AChangeIsStoredAtOnce) {
  show(
      "<object name='damage' width='64' height='64'><Toggle/><GlobalSettingsShowDamageBinder/>"
      "<ToggleEvents IsOn='on:SetEnabled' IsOnReversed='off:SetEnabled'/><icon name='on'/><icon name='off'/></object>");
  const auto seen = [&] {
    return std::string(get<eng::Image>("damage/on").enabled() ? "on" : "") +
           (get<eng::Image>("damage/off").enabled() ? "off" : "");
  };
  const auto stored = [] { return Common::PlayerPrefsStorageImpl().GetInt("game.show_damage", 7); };
  auto& toggle = get<eng::Toggle>("damage");
  EXPECT_EQ(seen(), "on");
  EXPECT_EQ(stored(), 7);
  click(toggle);
  EXPECT_EQ(seen(), "off");
  EXPECT_FALSE(GlobalSettings::Instance().ShowDamage());
  EXPECT_EQ(stored(), 0);
  GlobalSettings::Instance().ShowDamage = true;
  step();
  EXPECT_EQ(seen(), "on");
  EXPECT_EQ(stored(), 0);  // only the player's own press is stored

  toggle.object().setActive(false);  // hidden and seen again, it still works
  GlobalSettings::Instance().ShowDamage = false;
  toggle.object().setActive(true);
  step();
  EXPECT_EQ(seen(), "off");
  click(toggle);
  EXPECT_EQ(seen(), "on");
}

TEST_F(SmallWidgetsTest, ATimerStartsAndPauses) {
  show(
      "<text name='timer'><Timer _matchTime='62'/></text><button name='start' click='timer:StartTimer'/>"
      "<button name='pause' left='0' click='timer:PauseTimer'/>");
  const eng::Label& shown = get<eng::Label>("timer");
  get<eng::Button>("start").click();
  EXPECT_EQ(shown.text(), "Timer 00:00");
  step(125);
  EXPECT_EQ(shown.text(), "Timer 00:59");
  get<eng::Button>("pause").click();
  step(100);
  EXPECT_EQ(shown.text(), "Timer 00:59");
  auto& timer = get<Timer>("timer");
  timer.SetTimerTime(1);
  timer.ResumeTimer();
  step(50);
  EXPECT_EQ(shown.text(), "Timer 00:58");  // the new time counts from the next start
  timer.StartTimer();
  step(100);
  EXPECT_EQ(shown.text(), "Timer 00:00");
}
}  // namespace Quarnel::Menu
