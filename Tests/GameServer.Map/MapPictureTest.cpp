/*
 * Checks the two steps by which tiles become the picture of a map. Sprites are first cut out of a
 * tile set's bitmap; MapPicture then paints the tiles that SetTile has put into its cells. Refresh
 * does the painting: it takes the pixels per cell and, if given, how many blocks one call may
 * paint. A new bitmap is handed out only when all its blocks are done, so pixels are read after a
 * complete Refresh.
 */
#include <gtest/gtest.h>
#include "GameServer.Map/MapPicture.h"
#include "GameServer.Map/MapTileAnimated.h"
#include "GameServer.Map/TileSprites.h"

namespace Quarnel::GameServer {
TEST(TileSpritesTest, AreCutFromTheLowerLeftCorner) {
  struct Case {
    int id;
    eng::Rect part;
  };
  // Ids run from the top row down, but a Rect's y counts from the bottom. With three rows, id 3
  // lies in the top one, so y = (3 - 1 - 0) * 32 = 64; id 11 lies in the last, so y = 0.
  const Case cases[] = {{0, {0, 64, 32, 32}}, {3, {96, 64, 32, 32}}, {4, {0, 32, 32, 32}}, {11, {96, 0, 32, 32}}};
  for (const Case& c : cases)
    EXPECT_EQ(CalcRectFromGid(4, 3, c.id, 32, 32), c.part) << c.id;

  // The two spare pixels of the width must not make a fifth column: 130 / 32 is 4. The sprite's
  // key is FirstGid + Id, here 10 + 4 = 14.
  MapTileSet tileSet{.FirstGid = 10, .ImageWidth = 130, .ImageHeight = 96, .TileWidth = 32, .TileHeight = 32};
  tileSet.Tiles[4] = {.Id = 4};
  TileSprites sprites;
  const auto texture = std::make_shared<eng::Bitmap>(130, 96);
  CreateTileSprites(sprites, tileSet, texture);
  ASSERT_EQ(sprites.size(), 1u);
  EXPECT_EQ(sprites[14]->part, cases[2].part);
  EXPECT_EQ(sprites[14]->size(), (eng::Vec2{1, 1}));
  CreateTileSprites(sprites, {.Tiles = {{0, {}}}}, texture);  // says nothing of its picture
  EXPECT_EQ(sprites.size(), 1u);
}

struct MapPictureTest : testing::Test {
  static std::shared_ptr<const eng::Sprite> plain(std::uint32_t colour) {
    auto bitmap = std::make_shared<eng::Bitmap>(32, 32);
    std::fill_n(bitmap->row(0), 32 * 32, colour);
    return std::make_shared<const eng::Sprite>(eng::Sprite::whole(bitmap, 32));
  }
  std::uint32_t at(int x, int y) const {  // the middle of a cell
    // Doubling keeps the half cell in whole numbers: with 320 pixels for 20 cells, y = 2 gives 5 *
    // 320 / 40 = 40, the middle of rows 32 to 47.
    const eng::Bitmap& bitmap = *picture.Bitmap();
    return bitmap.row((2 * y + 1) * bitmap.height / 40)[(2 * x + 1) * bitmap.width / 40];
  }
  MapPicture picture{20, 20};
  const std::shared_ptr<const eng::Sprite> red = plain(0xffff0000), glass = plain(0x80000080);
};
TEST_F(MapPictureTest, HasNoSeamsAtAnySize) {
  for (int i = 0; i < 400; ++i)
    picture.SetTile(i, red);
  for (const float pixelsPerCell : {0.02f, 0.7f, 5.3f, 11.25f, 16.875f, 32.f, 40.5f}) {
    picture.Refresh(pixelsPerCell);
    const eng::Bitmap& bitmap = *picture.Bitmap();
    // Less than one pixel per cell counts as one. 16.875 makes 337.5 pixels, hence a tolerance of
    // just over a half.
    EXPECT_NEAR(bitmap.width, 20 * std::max(pixelsPerCell, 1.f), 0.51f);
    EXPECT_EQ(std::count(bitmap.row(0), bitmap.row(0) + bitmap.width * bitmap.height, 0xffff0000),
              bitmap.width * bitmap.height)
        << pixelsPerCell;
  }
}
TEST_F(MapPictureTest, PaintsOnlyTheBlocksThatHaveChanged) {
  picture.SetTile(1 + 2 * 20, red);
  picture.SetTile(19 + 19 * 20, glass, {-0.5f, 0});
  picture.Refresh(16);
  EXPECT_EQ(at(1, 2), 0xffff0000);
  EXPECT_EQ(at(2, 2), 0u);
  // Moved by 8 pixels, the glass begins at column 296: 295 is still empty, 300 is covered.
  EXPECT_EQ(picture.Bitmap()->row(312)[19 * 16 - 9], 0u);
  EXPECT_EQ(picture.Bitmap()->row(312)[19 * 16 - 4], 0x80000080);  // half a cell to the left
  ASSERT_EQ(picture.Parts().size(), 2u);
  EXPECT_EQ(picture.Parts()[0], (eng::Rect{16, 320 - 48, 16, 16}));

  const auto shown = picture.Bitmap();
  const std::size_t changes = shown->changes().size();
  picture.Refresh(16);
  EXPECT_EQ(shown->changes().size(), changes);
  picture.SetTile(1 + 2 * 20, nullptr);
  picture.Refresh(16);
  EXPECT_EQ(picture.Bitmap(), shown);
  EXPECT_EQ(shown->changes().size(), changes + 1);
  EXPECT_EQ(at(1, 2), 0u);
  EXPECT_EQ(picture.Parts().size(), 1u);
}
TEST_F(MapPictureTest, IsShownOnceItIsComplete) {  // it has nine blocks
  for (int i = 0; i < 400; ++i)
    picture.SetTile(i, red);
  EXPECT_FALSE(picture.Refresh(16, 5));
  EXPECT_FALSE(picture.Bitmap());
  // This makes a block that was already painted due again, so 4 + 1 = 5 are left and the next four
  // don't suffice.
  picture.SetTile(0, glass);
  EXPECT_FALSE(picture.Refresh(16, 4));
  EXPECT_TRUE(picture.Refresh(16, 4));
  EXPECT_EQ(at(0, 0), 0x80000080);

  const auto shown = picture.Bitmap();
  EXPECT_FALSE(picture.Refresh(32, 5));
  // The old size stays on show until the new one has all nine blocks.
  EXPECT_EQ(picture.Bitmap(), shown);
  EXPECT_TRUE(picture.Refresh(32, 4));
  EXPECT_EQ(picture.Bitmap()->width, 640);
}
}  // namespace Quarnel::GameServer
