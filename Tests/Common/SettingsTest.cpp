/*
 * Checks where a setting comes from when several sources have its key, how text files and links
 * are split into keys and values, which keys a link may not set, and how numbers are read from
 * text. The sources are asked in a fixed order, and the first one that has the key decides, even
 * if its value does not fit the type.
 */
#include <gtest/gtest.h>
#include "Common/NumberText.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::Common;

namespace {
struct SettingsTest : testing::Test, ResourceFolder {
  eng::ApplicationServices& application = eng::the<eng::ApplicationServices>();
  eng::Preferences& stored = eng::the<eng::Preferences>();
};
using Prefs = ExtendedPlayerPrefs;

TEST_F(SettingsTest, TheFirstSourceWithTheKeyAnswers) {
  write("config.ini", "number: abc\nonly: 1\n");
  write("env.txt", "number: 5\nenv: a:b\r\n");
  write("config.txt", "env: 2\nconfig: 3");
  application.startAddress = "app://open?sound.volume=1&sound.volume=3";
  application.startSettings["given"] = "7";
  stored.setInt("sound.volume", 2);
  stored.setInt("given", 8);
  stored.setFloat("float", 0.5f);
  // config.ini comes before env.txt, so the 5 there is not reached and the fallback is returned.
  EXPECT_EQ(Prefs::GetInt("number", -1), -1);  // it has the key, though no number
  // env.txt comes before config.txt. The value starts after the first colon, so it may contain
  // more of them, and the carriage return is cut off.
  EXPECT_EQ(Prefs::GetString("env"), "a:b");
  EXPECT_EQ(Prefs::GetInt("config", 0), 3);
  // The link comes before the stored 2, and of its two values the later one counts. The start
  // settings beat the stored value in the same way below.
  EXPECT_EQ(Prefs::GetInt("sound.volume", 0), 3);
  EXPECT_EQ(Prefs::GetInt("given", 0), 7);
  EXPECT_EQ(Prefs::GetFloat("float", 0), 0.5f);
  // It was stored as a float, so a request for a string does not find it.
  EXPECT_EQ(Prefs::GetString("float", "other type"), "other type");
  EXPECT_EQ(Prefs::GetString("nowhere"), std::nullopt);
}
TEST_F(SettingsTest, AQueryIsTakenAsItStands) {
  // The first = separates key and value, nothing is decoded, and a name without = is no key.
  const QueryPrefsImpl query("app://open?x=1&flag&y=a=b&x=3&name=a%20b");
  EXPECT_EQ(query.GetInt("x"), 3);
  EXPECT_EQ(query.GetString("y"), "a=b");
  EXPECT_EQ(query.GetString("name"), "a%20b");
  EXPECT_FALSE(query.HasKey("flag"));
}
TEST_F(SettingsTest, ALaterLinkReplacesTheQuery) {
  application.startAddress = "app://open?music.mute=1";
  EXPECT_EQ(Prefs::GetInt("music.mute", 0), 1);
  application.linkOpened("app://open?show_game_connection_state=2");
  EXPECT_FALSE(Prefs::HasKey("music.mute"));
  EXPECT_EQ(Prefs::GetInt("show_game_connection_state", 0), 2);
  // Even a link without a query replaces the former one, so none of its keys remain.
  application.linkOpened("app://open");
  EXPECT_FALSE(Prefs::HasKey("show_game_connection_state"));
}
TEST_F(SettingsTest, LinksCannotSendAPlayerTheTokensOrAClickElsewhere) {
  stored.setString("auth.refresh_token", "mine");
  application.startAddress = "app://x?auth.refresh_token=theirs";
  // The link is ignored for this key although links normally come before stored values.
  EXPECT_EQ(Prefs::GetString("auth.refresh_token"), "mine");
  for (const std::string key : {"server_api_url", "server_api_url_override", "get_it_url", "wallet.transaction_url",
                                "image_server_url", "garage.selected_tank_id", "debug.dummy_mode",
                                "debug.quick_connect_address", "debug.quick_connect_player_id"}) {
    // Each link replaces the last, so every key is tested alone. Unlike music.mute above, none of
    // them is taken from it.
    application.linkOpened("app://x?" + key + "=theirs");
    EXPECT_FALSE(Prefs::HasKey(key)) << key;
  }
}
TEST_F(SettingsTest, TextResourcesAreReadLineByLine) {
  // The first three bytes are the UTF-8 byte order mark, which must not become part of the first
  // key. Blanks around key and value are cut off, and lines without a colon are skipped.
  write("env.txt", "\xEF\xBB\xBF  Server_API_URL :  wss://host:8443/x  \r\n\nno colon\na: 1\nA: 2");
  EXPECT_EQ(Prefs::GetString("server_api_url"), "wss://host:8443/x");
  // Keys from the file are stored in lower case but the requested one is not converted, so this
  // spelling finds nothing. For the same reason A overwrites a with 2.
  EXPECT_FALSE(Prefs::HasKey("Server_API_URL"));
  EXPECT_EQ(Prefs::GetInt("a", 0), 2);
}
TEST(NumberText, ReadsWhatPeopleWrite) {
  // An empty optional means the text is refused. Brackets or a minus at the end make a number
  // negative, but a second sign is an error. Whole numbers allow only blanks around them, one
  // leading sign and digits, so 1e3 is a float and no int. 1e99 exceeds a float, and 2147483648 is
  // one more than an int can hold.
  struct {
    const char* text;
    std::optional<float> number;
    std::optional<int> whole;
  } cases[] = {{"1.5", 1.5f, {}},
               {"1e3", 1000, {}},
               {" -2 ", -2, -2},
               {"+7", 7, 7},
               {"2-", -2, {}},
               {"(3)", -3, {}},
               {".5", .5f, {}},
               {"1,234.5", 1234.5f, {}},
               {"¤4", 4, {}},
               {"", {}, {}},
               {"nan", {}, {}},
               {"1e99", {}, {}},
               {"--1", {}, {}},
               {"1 2", {}, {}},
               {"(-1)", {}, {}},
               {"+-1", {}, {}},
               {"2147483648", 2147483648.f, {}}};
  for (auto& c : cases) {
    EXPECT_EQ(ParseFloat(c.text), c.number) << c.text;
    EXPECT_EQ(ParseInt(c.text), c.whole) << c.text;
  }
}
}  // namespace
