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

TEST_F(SettingsTest, theFirstSourceWithTheKeyAnswers) {
  write("config.ini", "number: abc\nonly: 1\n");
  write("env.txt", "number: 5\nenv: a:b\r\n");
  write("config.txt", "env: 2\nconfig: 3");
  application.startAddress = "app://open?sound=1&flag&y=a=b&sound=3&name=a%20b";
  application.startSettings["given"] = "7";
  stored.setInt("sound", 2);
  stored.setInt("given", 8);
  stored.setFloat("float", 0.5f);
  EXPECT_EQ(Prefs::GetInt("number", -1), -1);  // it has the key, though no number
  EXPECT_EQ(Prefs::GetString("env"), "a:b");
  EXPECT_EQ(Prefs::GetInt("config", 0), 3);
  EXPECT_EQ(Prefs::GetInt("sound", 0), 3);
  EXPECT_EQ(Prefs::GetInt("given", 0), 7);
  EXPECT_EQ(Prefs::GetFloat("float", 0), 0.5f);
  EXPECT_EQ(Prefs::GetString("float", "other type"), "other type");
  EXPECT_EQ(Prefs::GetString("y"), "a=b");
  EXPECT_EQ(Prefs::GetString("name"), "a%20b");
  EXPECT_FALSE(Prefs::HasKey("flag"));
  EXPECT_EQ(Prefs::GetString("nowhere"), std::nullopt);
}
TEST_F(SettingsTest, aLaterLinkReplacesTheQuery) {
  application.startAddress = "app://open?a=1";
  EXPECT_EQ(Prefs::GetInt("a", 0), 1);
  application.linkOpened("app://open?b=2");
  EXPECT_FALSE(Prefs::HasKey("a"));
  EXPECT_EQ(Prefs::GetInt("b", 0), 2);
  application.linkOpened("app://open");
  EXPECT_FALSE(Prefs::HasKey("b"));
}
TEST_F(SettingsTest, linksCannotSendAPlayerOrTheTokensElsewhere) {
  stored.setString("auth.refresh_token", "mine");
  application.startAddress =
      "app://x?auth.refresh_token=theirs&server_api_url_override=http://them&get_it_url=http://them"
      "&debug.quick_connect_address=x&debug.quick_connect_player_id=y";
  EXPECT_EQ(Prefs::GetString("auth.refresh_token"), "mine");
  for (const char* key :
       {"server_api_url_override", "get_it_url", "debug.quick_connect_address", "debug.quick_connect_player_id"})
    EXPECT_FALSE(Prefs::HasKey(key)) << key;
}
TEST_F(SettingsTest, textResourcesAreReadLineByLine) {
  write("env.txt", "\xEF\xBB\xBF  Server_API_URL :  wss://host:8443/x  \r\n\nno colon\na: 1\nA: 2");
  EXPECT_EQ(Prefs::GetString("server_api_url"), "wss://host:8443/x");
  EXPECT_FALSE(Prefs::HasKey("Server_API_URL"));
  EXPECT_EQ(Prefs::GetInt("a", 0), 2);
}
TEST(NumberText, readsWhatPeopleWrite) {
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
