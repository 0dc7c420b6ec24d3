/*
 * Checks copies made from an object file, the removal of children now or at the next engine step,
 * and a value that moves over time as the engine is stepped.
 */
#include <gtest/gtest.h>
#include "Common/SceneObjectExtensions.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::Common;

namespace {
struct SceneObjectTest : testing::Test, ResourceFolder {};

TEST_F(SceneObjectTest, CopiesStandInTheMiddleAndChildrenGoAtTheEndOfTheFrame) {
  write("row.xml", R"(<object active="no" position="5 5" scale="3 3"><object name="part"/></object>)");
  eng::SceneObject& root = engine.makeEmpty("root");
  root.scale = {2, 2};
  eng::SceneObject& copy = CreateSceneObject(engine.library().load("row.xml"), root, 7);
  // The file says inactive, 5 5 and 3 3, and the copy overrides all three. The layer reaches its
  // children too.
  EXPECT_TRUE(copy.active());
  EXPECT_EQ(copy.position, eng::Vec3());
  EXPECT_EQ(copy.scale, eng::Vec2(1, 1));
  EXPECT_EQ(copy.find("part")->layer, 7);
  DestroyAllChildren(root);
  // The child is only switched off and stays in the tree until the step; passing true below
  // removes it at once.
  EXPECT_FALSE(copy.active());
  EXPECT_EQ(root.firstChild(), &copy);
  engine.step(0);
  EXPECT_EQ(root.firstChild(), nullptr);
  CreateSceneObject(engine.library().load("row.xml"), root);
  DestroyAllChildren(root, true);
  EXPECT_EQ(root.firstChild(), nullptr);
}
TEST_F(SceneObjectTest, AValueGoesItsWayAndArrives) {
  std::vector<float> seen;
  const auto task = ChangeValueToDuration(10, 20, 1, [&](float value) { seen.push_back(value); });
  for (int i = 0; i < 5; ++i)
    engine.step(0.5);
  EXPECT_FALSE(task.running());
  // The start is told immediately, then 15 after half a second and 20 after a whole one. The end
  // is told twice, and the remaining steps add nothing.
  EXPECT_EQ(seen, (std::vector<float>{10, 15, 20, 20}));
}
}  // namespace
