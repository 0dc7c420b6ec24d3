#include <gtest/gtest.h>
#include "Menu.Runtime/Shared/Widgets/Portrait.h"

namespace Quarnel::Menu {
namespace {
TEST(PortraitTest, ShowsTheMiddleOfAPhotoWithoutItsCorners) {
  constexpr std::uint32_t kFace = 0xff204060;
  for (const auto& [width, height] : {std::pair(900, 300), std::pair(300, 640), std::pair(20, 20)}) {
    eng::Bitmap photo(width, height);
    const int side = std::min(width, height);
    for (int y = (height - side) / 2; y < (height + side) / 2; ++y)
      std::fill_n(photo.row(y) + (width - side) / 2, side, kFace);
    const auto portrait = PortraitOf(photo);
    const int last = portrait->width - 1;
    ASSERT_EQ(portrait->height, portrait->width);
    EXPECT_EQ(portrait->row(last / 2)[0], kFace);
    EXPECT_EQ(portrait->row(last / 2)[last], kFace);
    EXPECT_EQ(portrait->row(last)[last / 2], kFace);
    for (const auto& [x, y] : {std::pair(0, 0), std::pair(last, 0), std::pair(0, last), std::pair(last, last)})
      EXPECT_EQ(portrait->row(y)[x], 0u) << x << " " << y;
    EXPECT_EQ(portrait->row(last / 16)[last - last / 16], 0u) << "the upper right one is cut";
    EXPECT_EQ(portrait->row(last / 16)[last / 16], kFace) << "the others are round";
  }
}
}  // namespace
}  // namespace Quarnel::Menu
