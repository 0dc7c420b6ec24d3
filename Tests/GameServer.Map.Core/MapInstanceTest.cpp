/*
 * Checks points as keys and values, the conversion between cells and indexes of a layer, and the
 * lookup of a tile by its number across several tile sets.
 */
#include <gtest/gtest.h>
#include "GameServer.Map.Core/MapInstance.h"

using namespace Quarnel::GameServer;

TEST(Point, IsAKey) {
  EXPECT_EQ((Point{3, 4} + Point{1, -2}), (Point{4, 2}));
  EXPECT_EQ((Point{3, 4} - Point{1, -2}), (Point{2, 6}));
  EXPECT_EQ((std::hash<Point>()({2, 5})), 2005u);
  EXPECT_EQ((Point{7, -1}.ToString()), "X = 7; Y = -1");
}
TEST(MapLayer, AnswersForCellsInside) {
  MapLayer layer(5, 3);
  // Row by row: 2 * 5 + 4 = 14, the last cell.
  layer.Data[14] = 9;
  EXPECT_EQ(layer.TryGetTileIdByPoint(4, 2), 9);
  for (const Point p : {Point{5, 0}, Point{0, 3}, Point{-1, 0}, Point{0, -1}})
    EXPECT_FALSE(layer.TryGetTileIdByPoint(p.x, p.y)) << p.ToString();
  EXPECT_EQ(layer.PointToIndex(2, 1), 7);
  EXPECT_EQ(layer.IndexToPoint(7), (Point{2, 1}));
  // Division rounds toward zero: -7 / 5 = -1, with -2 left over.
  EXPECT_EQ(layer.IndexToPoint(-7), (Point{-2, -1}));
}
TEST(MapInstance, FindsTilesOverAllTileSets) {
  const auto tile = [](std::int32_t id) { return std::pair(id, MapTile{.Id = id}); };
  const MapInstance map(MapLayer(1, 1), {{.FirstGid = 1, .Tiles = {tile(0), tile(5), tile(69)}},
                                         {.FirstGid = 50, .Tiles = {tile(0), tile(20), tile(1 << 20)}}});
  const auto found = [&](std::int32_t id) { return map.TryGetTileById(id); };
  EXPECT_EQ(found(6), &map.TileSets()[0].Tiles.at(5));
  EXPECT_EQ(found(50), &map.TileSets()[1].Tiles.at(0));
  // 70 - 1 = 69 and 70 - 50 = 20 are both listed, so the order of the sets decides.
  EXPECT_EQ(found(70), &map.TileSets()[0].Tiles.at(69)) << "the first set that lists it";
  EXPECT_EQ(found(50 + (1 << 20)), &map.TileSets()[1].Tiles.at(1 << 20));
  for (const std::int32_t id : {0, 3, 51, -1, 0x40000001})
    EXPECT_EQ(found(id), nullptr) << id;
}
