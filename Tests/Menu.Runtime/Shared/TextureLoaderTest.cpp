#include <gtest/gtest.h>
#include "Engine/Draw/PackedBitmap.h"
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
TEST(TextureLoaderTest, LargePicturesAreKeptSmaller) {
  for (const auto format : {eng::PictureFormat::Png, eng::PictureFormat::Jpeg}) {
    const auto kept = TextureLoader().DecodeTexture(eng::encodePicture(eng::Bitmap(4096, 2000), format));
    EXPECT_EQ(std::pair(kept->width, kept->height), std::pair(1024, 500));
  }
}
TEST(TextureLoaderTest, CompressedPicturesLookTheSame) {
  eng::Bitmap source(130, 64);  // a soft shape, red to the left and blue to the right
  for (int y = 0; y < source.height; ++y)
    for (int x = 0; x < source.width; ++x) {
      const auto blue = static_cast<std::uint32_t>(255 * x / source.width), alpha = static_cast<std::uint32_t>(4 * y);
      source.row(y)[x] = alpha << 24 | (255 - blue) * alpha / 255 << 16 | blue * alpha / 255;
    }
  const std::string bytes = eng::encodePicture(source);
  for (const bool fine : {true, false}) {
    TextureLoader loader;
    const auto plain = loader.DecodeTexture(bytes);
    loader.Compress = true;
    loader.CompressHighQuality = fine;
    const auto packed = loader.DecodeTexture(bytes);
    EXPECT_EQ(std::pair(packed->width, packed->height), std::pair(132, 64));
    EXPECT_LT(packed->bytes(), plain->bytes() * 0.26);
    const auto before = eng::bitmapOf(plain), after = eng::bitmapOf(packed);
    EXPECT_EQ(after, eng::bitmapOf(packed)) << "unpacked once for all who look at it";
    int worst = 0;
    for (int y = 0; y < 64; ++y)
      for (int x = 0; x < 130; ++x)
        for (const int shift : {0, 8, 16, 24}) {
          const auto channel = [&](const eng::Bitmap& of) { return static_cast<int>(of.row(y)[x] >> shift & 255); };
          worst = std::max(worst, std::abs(channel(*before) - channel(*after)));
        }
    EXPECT_LT(worst, 16);
  }
}
}  // namespace Quarnel::Menu
