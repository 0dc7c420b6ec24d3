/*
 * Checks how Resources find files below one folder and how a load is spread over frames. The files
 * are written through TestFolder, one of them outside of the resource folder, to show that no path
 * leads there.
 */
#include <gtest/gtest.h>
#include "Engine/Application/Resources.h"
#include "Engine/Tasks/Waits.h"
#include "Tests/Engine/Base/TestFolder.h"

using namespace eng;
namespace fs = std::filesystem;

namespace {
struct ResourcesTest : testing::Test, TestFolder {
  Context context;
  Context::Scope scope{context};
  Resources resources{folder / "in"};
};

TEST_F(ResourcesTest, AreFoundWithAndWithoutTheirExtension) {
  write("in/config.ini", "\xEF\xBB\xBFini");
  write("in/env.txt", "env");
  write("in/Maps/arena.json", "map");
  write("in/Maps/arena.png", "picture");
  write("secret.txt", "secret");
  // The three bytes of the UTF-8 byte order mark are not part of the text.
  EXPECT_EQ(resources.text("config.ini"), "ini");
  // Only some extensions may be left out: ".txt" may, ".ini" may not.
  EXPECT_EQ(resources.text("config"), std::nullopt);
  EXPECT_EQ(resources.text("env"), "env");
  EXPECT_EQ(resources.text("Maps/arena"), "map");
  // Two files share this name, and the kind that is asked for decides between them.
  EXPECT_EQ(resources.bytes("Maps/arena", ResourceKind::Picture), "picture");
  EXPECT_EQ(resources.text("Maps/../env"), "env");
  for (const std::string& path :
       std::vector<std::string>{"", ".", "Maps", "../secret", "Maps/../../secret", (folder / "secret").string()})
    EXPECT_EQ(resources.text(path), std::nullopt) << path;
}
TEST_F(ResourcesTest, LoadInPiecesOverSeveralFrames) {
  const std::string big(5'000'000, 'x');
  write("in/big.ogg", big);
  std::vector<float> progress;
  const auto sound = resources.load("big", ResourceKind::Sound, [&](float part) { progress.push_back(part); });
  const auto none = resources.load("none", ResourceKind::Sound);
  ASSERT_FALSE(none.running());
  // A missing file is known at once, without a frame in between.
  EXPECT_EQ(*none.state()->value, std::nullopt);
  for (int frame = 0; frame < 2; ++frame) {
    // The load must still run before each of the two frames and be done after them, with three
    // reports of progress.
    EXPECT_TRUE(sound.running());
    ++context.clock.frame;
    the<Waits>().run();
  }
  EXPECT_EQ(sound.state()->value, big);
  ASSERT_EQ(progress.size(), 3u);
  EXPECT_EQ(progress.back(), 1);
}
}  // namespace
