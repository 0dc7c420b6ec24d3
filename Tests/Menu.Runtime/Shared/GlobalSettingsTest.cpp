/*
 * Checks how the settings are filled from the preferences and the start address, and when changes
 * go back. A change lives in memory until Save, and Restore returns to what is stored. The
 * preferences and the address must be prepared before the first call of Instance, which reads
 * them.
 */
#include <gtest/gtest.h>
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Tests/Common/ResourceFolder.h"

namespace Quarnel::Menu {
struct GlobalSettingsTest : testing::Test, ResourceFolder {
  eng::Preferences& stored = eng::the<eng::Preferences>();
  eng::ApplicationServices& application = eng::the<eng::ApplicationServices>();
};
TEST_F(GlobalSettingsTest, AreLoadedBeforeAnybodyReadsThem) {
  stored.setInt("game.show_damage", 5);  // only 1 is yes
  stored.setInt("game_show_tank_effects", 1);
  stored.setFloat("sound.volume", 0.25f);
  // The address counts like the store: "1" is yes, "true" is not.
  application.startAddress = "app://open?debug_console=1&music.mute=true";
  auto& settings = GlobalSettings::Instance();
  EXPECT_FALSE(settings.ShowDamage());
  EXPECT_TRUE(settings.ShowTankEffects());
  EXPECT_EQ(settings.SoundVolume(), 0.25f);
  EXPECT_TRUE(settings.ShowPlayerNames());
  EXPECT_FALSE(settings.MusicMute());
  EXPECT_TRUE(settings.DebugConsole());

  settings.ShowDamage = true;
  EXPECT_EQ(stored.getInt("game.show_damage"), 5);
  settings.Save();
  EXPECT_EQ(stored.getInt("game.show_damage"), 1);
  // Save has also stored the value that came from the address.
  EXPECT_EQ(stored.getInt("debug_console"), 1);
  settings.ShowDamage = false;
  settings.Restore();
  EXPECT_TRUE(settings.ShowDamage());
}
TEST_F(GlobalSettingsTest, PhonesHaveTheirControlsOnTheScreen) {
  auto& settings = GlobalSettings::Instance();
  std::vector<bool> shown;
  eng::Subscriptions following;
  following.on([&] { return settings.ShowMobileInput(); }, [&](bool now) { shown.push_back(now); });
  // Changes nothing yet, as detection still decides. Switching that off lets the true through, and
  // the last line turns it to false.
  settings.MobileInput = true;
  settings.MobileInputAutoDetect = false;
  settings.MobileInput = false;
  EXPECT_EQ(shown, (std::vector{false, true, false}));
}
}  // namespace Quarnel::Menu
