/*
 * Checks that Preferences keep typed values in a file, also when the file is damaged, shared or
 * can't be written. Most tests write with one object and read with a fresh one, which sees only
 * what has reached the disk. The fixture collects the log, since trouble with the file has to be
 * told there. The context's clock is moved by hand where a later attempt to save is wanted.
 */
#include <gtest/gtest.h>
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Files.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Base/Context.h"
#include "Engine/Tasks/Waits.h"
#include "Tests/Engine/Base/TestFolder.h"

using namespace eng;
namespace fs = std::filesystem;

namespace {
struct PreferencesTest : testing::Test, TestFolder {
  const fs::path file = folder / "user" / "preferences";
  Context context;
  Context::Scope scope{context};
  std::string log;
  PreferencesTest() {
    context.log.target = [this](LogLevel, const std::string& text) { log += text + '\n'; };
  }
  // There is no call of save(): the values reach the file when p ends with this method. The tests
  // below rely on the four names and their order.
  void store() {
    Preferences p(file);
    p.setInt("a", -5);
    p.setFloat("b", 0.1f);
    p.setString("c", "two\nlines \"quoted\"");
    p.setInt("d", 7);
  }
};

TEST_F(PreferencesTest, KeepTypedValuesForTheNextRun) {
  store();
  Preferences p(file);
  EXPECT_EQ(p.getInt("a"), -5);
  EXPECT_EQ(p.getFloat("b"), 0.1f);
  EXPECT_EQ(p.getString("c"), "two\nlines \"quoted\"");
  EXPECT_TRUE(p.has("a"));
  // A value of another type counts as missing, so the default comes back although has() says yes.
  EXPECT_EQ(p.getString("a", "other type"), "other type");
  EXPECT_EQ(p.getInt("none", 3), 3);
  p.remove("a");
  p.save();
  EXPECT_FALSE(Preferences(file).has("a"));
  EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
  // The file is alone in its folder, so saving leaves no helper file behind.
  EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 1);
  EXPECT_EQ(log, "");
}
TEST_F(PreferencesTest, OfADamagedFileKeepWhatCanBeReadAndTheFileItself) {
  store();
  const std::string whole = *readFile(file);
  // Cuts the file at every length from nothing up to two characters short of the whole.
  for (std::size_t length = 0; length + 1 < whole.size(); ++length) {
    const std::string cut = whole.substr(0, length);
    std::ofstream(file) << cut;
    log.clear();
    {
      Preferences p(file);
      // The log must name the line at which the text breaks off, which is one more than the line
      // breaks that are left.
      EXPECT_NE(log.find(file.string() + ":" + std::to_string(1 + std::ranges::count(cut, '\n'))), log.npos) << log;
      // Each value has a line of its own, a before b, so b is whole once two line breaks are left.
      EXPECT_EQ(p.has("b"), std::ranges::count(cut, '\n') >= 2);
      p.setInt("new", 1);
    }
    // The inner object has saved as it ended. The damaged text must then lie beside the new file,
    // unchanged.
    EXPECT_EQ(Preferences(file).getInt("new"), 1);
    EXPECT_EQ(readFile(file.string() + ".damaged"), cut);
    fs::remove(file.string() + ".damaged");
  }
  std::ofstream(file) << "[\"int\",\"a\",\"x\"]\nrubbish\n[\"int\",\"d\",\"7\"]\n[\"end\"]\n";
  EXPECT_EQ(Preferences(file).getInt("d"), 7);
}
TEST_F(PreferencesTest, OfTwoProgramsKeepWhatEachHasLeft) {
  store();
  Preferences first(file), second(file);
  first.setInt("a", 1);
  first.setString("token", "of the first");
  first.setInt("d", 8);
  second.setFloat("b", 2);
  second.remove("c");
  second.remove("d");
  first.save();
  second.save();
  EXPECT_EQ(Preferences(file).getInt("a"), 1);
  EXPECT_EQ(Preferences(file).getInt("d"), 8) << "the second meant another value";
  // This removes only values as the first knows them. The file has 2 for b where the first knows
  // 0.1, so b stays, and so does the token that the second saves in between.
  first.removeAll();
  first.setInt("new", 3);
  second.setString("token", "of the second");
  second.save();
  first.save();
  const Preferences both(file);
  EXPECT_FALSE(both.has("a"));
  EXPECT_EQ(both.getFloat("b"), 2) << "the other's value, which the first has never known";
  EXPECT_FALSE(both.has("c"));
  EXPECT_FALSE(both.has("d"));
  EXPECT_EQ(both.getInt("new"), 3);
  EXPECT_EQ(both.getString("token"), "of the second");
}
TEST_F(PreferencesTest, HoldWhereTheyCannotBeSavedUntilTheyCan) {
  // Lets 20 seconds pass for the engine only, so that whatever waits for its time runs at once.
  const auto afterSomeTime = [&] {
    ++context.clock.frame;
    context.clock.realTime += 20;
    the<Waits>().run();
  };
  write("user", "a file where the folder should be");
  Preferences p(file);
  p.setInt("a", 1);
  p.save();
  afterSomeTime();
  EXPECT_EQ(p.getInt("a"), 1);
  EXPECT_NE(the<ApplicationServices>().trouble(), "");
  EXPECT_NE(log.find((folder / "user").string()), log.npos) << log;
  // The failure is told once, although time has passed since.
  EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
  fs::remove(folder / "user");
  afterSomeTime();
  // Nobody has called save() again and p still lives, so the waiting attempt must have written
  // this.
  EXPECT_EQ(Preferences(file).getInt("a"), 1);
  EXPECT_EQ(the<ApplicationServices>().trouble(), "");
}
TEST_F(PreferencesTest, StayInMemoryWithoutADataFolder) {
  the<Preferences>().setInt("a", 1);
  the<Preferences>().save();
  EXPECT_EQ(the<Preferences>().getInt("a"), 1);
  the<ApplicationServices>().dataFolder = folder;
  // Without a path the file is "preferences" in the data folder, which has been set just before.
  Preferences stored;
  stored.setInt("a", 2);
  stored.save();
  EXPECT_TRUE(fs::exists(folder / "preferences"));
}
}  // namespace
