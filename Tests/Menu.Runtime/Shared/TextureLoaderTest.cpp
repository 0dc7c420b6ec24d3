#include <gtest/gtest.h>
#include "Menu.Runtime/Shared/TextureLoader.h"

namespace Quarnel::Menu {
TEST(TextureLoaderTest, ScalesAndCrops) {
  eng::Bitmap source(4, 2);  // black to the left, white to the right
  for (int y = 0; y < 2; ++y)
    for (int x = 0; x < 4; ++x)
      source.row(y)[x] = x < 2 ? 0xff000000 : 0xffffffff;
  const auto half = TextureLoader::ScaleAndCrop(source, 2, 1);
  EXPECT_EQ(std::pair(half->row(0)[0], half->row(0)[1]), std::pair(0xff000000u, 0xffffffffu));
  const auto large = TextureLoader::ScaleAndCrop(source, 8, 4);
  for (int x = 1; x < 8; ++x)
    EXPECT_GE(large->row(3)[x], large->row(3)[x - 1]);
  const auto right = TextureLoader::ScaleAndCrop(source, 8, 4, eng::Bitmap::Area{5, 1, 3, 2});
  EXPECT_EQ(std::pair(right->width, right->height), std::pair(3, 2));
  EXPECT_EQ(right->row(1)[2], 0xffffffffu);
  EXPECT_THROW(TextureLoader::ScaleAndCrop(source, 8, 4, eng::Bitmap::Area{6, 0, 3, 2}), std::invalid_argument);
}
}  // namespace Quarnel::Menu
