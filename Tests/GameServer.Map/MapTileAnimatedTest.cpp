/*
 * Checks an animated tile that shows a part of each frame and fades from one frame to the next by
 * means of two renderers. The fixture writes templates, starts an engine on them and makes the
 * tile; Init then chooses animation and part, and CustomUpdate moves the time on. What the tile
 * shows is read from the sprites and colours of its two renderers.
 */
#include <gtest/gtest.h>
#include "Engine/Draw/Pictures.h"
#include "GameServer.Map/MapTileAnimated.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace Quarnel::GameServer {
struct MapTileAnimatedTest : testing::Test, TemplateFolder {
  MapTileAnimatedTest() {
    write("water.xml",
          "<TileAnimationsFrames nameAnimation='water' delay='0.5' framesAnimation='bomb-1, bomb-2, bomb-3'/>");
    write("animations.xml", "<TileAnimationCollection animations='water.xml'/>");
    write("tile.xml",
          "<object client='yes'><SpriteRenderer/><object name='next'><SpriteRenderer/></object>"
          "<MapTileAnimated tileAnimationCollection='animations.xml' _frameRenderer1='.' "
          "_frameRenderer2='next'/></object>");
    // The engine is optional so that it can be made here, after the files it reads have been
    // written.
    engine.emplace(library(eng::Library::Client));
    scope.emplace(*engine);
    tile = engine->make("tile.xml").get<MapTileAnimated>();
  }
  const eng::SpriteRenderer& first() { return *tile->get<eng::SpriteRenderer>(); }
  const eng::SpriteRenderer& second() { return *tile->object().find("next")->get<eng::SpriteRenderer>(); }
  std::optional<eng::Engine> engine;
  // Declared after the engine, so it ends before the engine does.
  std::optional<eng::Context::Scope> scope;
  MapTileAnimated* tile = nullptr;
};
TEST_F(MapTileAnimatedTest, EachFrameBlendsIntoTheNext) {
  tile->Init({.Animation = "water", .Rect = "3/4"});
  // Three frames of 0.5 seconds each.
  EXPECT_FLOAT_EQ(tile->Duration(), 1.5f);
  const auto begin = first().sprite, then = second().sprite;
  EXPECT_EQ(second().colour.a, 0);
  const eng::Rect whole = eng::the<eng::Pictures>().find("bomb-1")->sizes.back().part;
  // "3/4" is the third part of a 2 by 2 grid, counted from 1: first column, second row, hence half
  // the height is added to y.
  EXPECT_EQ(begin->part, (eng::Rect{whole.x, whole.y + whole.height / 2, whole.width / 2, whole.height / 2}));
  tile->CustomUpdate(0.25f);
  EXPECT_EQ(first().sprite, begin);
  // Half of a frame's time has passed, so the next frame is half opaque: 255 / 2 is about 128.
  EXPECT_NEAR(second().colour.a, 128, 1);
  for (int i = 0; i < 4; ++i)
    tile->CustomUpdate(0.25f);
  // 1.25 seconds lie within the third frame, which lasts from 1.0 to 1.5.
  EXPECT_EQ(second().sprite, begin);  // the last frame blends into the first
  for (int i = 0; i < 3; ++i)
    tile->CustomUpdate(0.25f);
  // 2.0 seconds are one round of 1.5 and 0.5 more, where the second frame begins.
  EXPECT_EQ(first().sprite, then);
}
TEST_F(MapTileAnimatedTest, WhoeverCutsAPartFirstDecidesOnItsSize) {
  tile->Init({.Animation = "water", .Rect = "2/4"});
  const auto part = first().sprite;
  tile->Init({.Animation = "water", .Rect = "2/9"});
  // A part cut once is found again by its number, whatever the count after the slash: "2/9" gets
  // the quarter cut for "2/4".
  EXPECT_EQ(first().sprite, part);
}
TEST_F(MapTileAnimatedTest, ATileThatMakesNoSenseShowsNothing) {
  // A valid part comes first, so that the next Init has a sprite to clear.
  tile->Init({.Animation = "water", .Rect = "1/1"});
  for (const char* rect : {"", "1", "a/4", "0/4", "5/4", "1/0", "1/-4", "1/4/4"}) {
    tile->Init({.Animation = "water", .Rect = rect});
    tile->CustomUpdate(1);
    EXPECT_FALSE(first().sprite) << rect;
  }
  tile->Init({.Animation = "lava", .Rect = "1/4"});
  EXPECT_FALSE(first().sprite);
}
}  // namespace Quarnel::GameServer
