#include <gtest/gtest.h>
#include "Engine/Draw/Affine.h"
#include "Engine/Draw/Rasteriser.h"
#include "Engine/QrCode/QrCode.h"

using namespace eng;

static const std::string kCode = "quarnel://app/auth/7f3c2d90-7c1e-4bd6";

TEST(QrCodeTest, WhatIsDrawnCanBeRead) {
  for (const std::string& text : {kCode, std::string("x"), std::string("Пётр & 坦克 <red>"), std::string(2000, 'a')})
    for (const int size : {1, 700})
      EXPECT_EQ(readQrCode(*drawQrCode(text, size)), text);
  EXPECT_EQ(drawQrCode(kCode, 700)->width, 700);
  EXPECT_THROW(drawQrCode(std::string(5000, 'a')), std::exception);
  EXPECT_THROW(drawQrCode(""), std::exception);
}

// A phone's picture of a screen: the code is small, turned and slanted, in uneven light and noise.
static std::shared_ptr<Bitmap> photo(int width, int height, float degrees) {
  DrawList list;
  list.clear(width, height);
  const auto code = drawQrCode(kCode, 1);
  const float side = static_cast<float>(code->width), scale = static_cast<float>(width) / 8 / side;
  const auto place =
      Affine::of({static_cast<float>(width) * 0.7f, static_cast<float>(height) * 0.4f}, degrees, {scale, scale * 0.8f});
  const DrawList::Point corners[] = {{place({0, 0}), {0, 0}},
                                     {place({side, 0}), {side, 0}},
                                     {place({side, side}), {side, side}},
                                     {place({0, side}), {0, side}}};
  list.add(code, corners, {.colour = {200, 190, 170, 255}},
           {0, 0, static_cast<float>(width), static_cast<float>(height)});
  auto picture = eng::picture(list);
  for (int y = 0; y < height; ++y) {
    std::uint32_t* row = picture->row(y);
    const auto shade = static_cast<std::uint32_t>(40 + 20 * y / height);
    for (int x = 0; x < width; ++x)
      row[x] =
          (row[x] >> 1 & 0x7f7f7f) + (shade + static_cast<std::uint32_t>(x * 7 ^ y * 13) % 16) * 0x010101 + 0xff000000;
  }
  return picture;
}
TEST(QrCodeTest, ACodeIsFoundInAPhoto) {
  for (const float degrees : {0.f, 17.f, 200.f})
    EXPECT_EQ(readQrCode(*photo(1600, 1200, degrees)), kCode) << degrees;
  EXPECT_EQ(readQrCode(*photo(4000, 3000, 30)), kCode);  // 12 megapixels
}

TEST(QrCodeTest, NothingIsFoundWhereNothingIs) {
  EXPECT_EQ(readQrCode(Bitmap(1, 1)), std::nullopt);
  EXPECT_EQ(readQrCode(Bitmap(300, 200)), std::nullopt);
  auto half = drawQrCode(kCode, 600);
  std::fill(half->row(300), half->row(600), 0xffffffff);
  EXPECT_EQ(readQrCode(*half), std::nullopt);
}

// Any three corners may belong together: trying them all would take hours.
TEST(QrCodeTest, APictureFullOfCornersIsLeftInTime) {
  const auto code = drawRobustQrCode(kCode, 1);
  for (const std::uint32_t ground : {0xffffffff, 0xff000000}) {
    Bitmap corners(1600, 1600);
    std::fill(corners.row(0), corners.row(1600), ground);
    for (int y = 0; y < 1600; ++y)
      for (int x = 0; x < 1600; ++x)
        if (x % 20 < 14 && y % 20 < 14)  // two pixels for each of the code's
          corners.row(y)[x] = code->row(y % 20 / 2)[x % 20 / 2] ^ (~ground & 0xffffff);
    EXPECT_EQ(readQrCode(corners, std::chrono::milliseconds(100)), std::nullopt);
  }
}

TEST(QrCodeTest, ARobustCodeMayBePartlyHidden) {
  const auto hidden = [](std::shared_ptr<Bitmap> code) {
    for (int y = 170; y < 350; ++y)
      std::fill_n(code->row(y) + 170, 180, 0xffffffff);
    return readQrCode(*code);
  };
  EXPECT_EQ(hidden(drawQrCode(kCode)), std::nullopt);
  EXPECT_EQ(hidden(drawRobustQrCode(kCode)), kCode);
}

TEST(QrCodeTest, ACodeMayLackItsGround) {
  auto code = drawQrCode(kCode, 400);
  std::replace(code->row(0), code->row(400), 0xffffffffu, 0u);
  EXPECT_EQ(readQrCode(*code), kCode);
}
