#include <gtest/gtest.h>
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Rasteriser.h"
#include "Engine/Scene/Engine.h"

using namespace eng;

static constexpr std::uint32_t kRed = 0xffff0000, kGreen = 0xff00ff00, kBlue = 0xff0000ff, kBlack = 0xff000000;

struct PictureTest : testing::Test {
  static std::shared_ptr<Bitmap> made(int width, int height, std::initializer_list<std::uint32_t> pixels) {
    auto bitmap = std::make_shared<Bitmap>(width, height);
    std::ranges::copy(pixels, bitmap->row(0));
    return bitmap;
  }
  Engine engine;
  Context::Scope scope{engine};
};

TEST_F(PictureTest, QuadsAreClippedToTheirPixels) {
  const auto texture = made(2, 2, {kRed, kGreen, kBlue, ~0u});
  DrawList list;
  list.clear(4, 4);
  list.add(texture, {0, 0, 2, 2}, {1, 1, 2, 2}, {}, {0, 0, 2, 4});  // only its left half
  list.add(texture, {1, 1, 1, 1}, {3, 3, 1, 1}, {.colour = {255, 255, 255, 128}}, {0, 0, 4, 4});
  list.add(texture, {0, 0, 2, 2}, {10, 0, 2, 2}, {}, {0, 0, 4, 4});
  EXPECT_EQ(list.calls().size(), 1u);
  EXPECT_EQ(list.vertices().size(), 8u);
  const auto seen = picture(list);
  const std::uint32_t expected[4][4] = {{kBlack, kBlack, kBlack, 0xff008000},
                                        {kBlack, kRed, kBlack, kBlack},
                                        {kBlack, kBlue, kBlack, kBlack},
                                        {kBlack, kBlack, kBlack, kBlack}};
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x)
      EXPECT_EQ(seen->row(y)[x], expected[y][x]) << x << " " << y;
}

TEST_F(PictureTest, EncodedPicturesComeBackAndRubbishDoesNot) {
  const auto before = made(2, 1, {kRed, 0x80000080});
  const std::string png = encodePicture(*before);
  const auto after = decodePicture(png);
  ASSERT_TRUE(after && after->width == 2 && after->height == 1);
  EXPECT_EQ(after->row(0)[0], kRed);
  EXPECT_EQ(after->row(0)[1], 0x80000080);
  for (std::size_t length = 0; length < png.size() - 12; length += 7)
    if (const auto part = decodePicture(png.substr(0, length)))
      EXPECT_EQ(part->width, 2);
  for (const char* rubbish : {"", "GIF89a", "\x89PNG", "\xff\xd8\xff", "\xff\xd8 no picture at all"})
    EXPECT_EQ(decodePicture(rubbish), nullptr) << rubbish;
}

TEST_F(PictureTest, PlatesIconsAndTextsTakeOneCall) {
  struct Card : Layer {
    bool changed() override { return std::exchange(stale, false); }
    void paint(const Painter& painter) override {
      ++paints;
      auto& pictures = the<Pictures>();
      painter.plate(*pictures.find("plate-raised"), {10, 10, 300, 100});
      painter.picture(*pictures.find("gear"), 28, {20, 20, 40, 40});
      painter.text(TextLayout("Танк", {&the<Fonts>().named("bold"), 24, 32}), {70, 60}, {});
      painter.box({0, 0, 5, 5}, {255, 0, 0, 255});
    }
    bool stale = true;
    int paints = 0;
  } card;
  auto& screen = the<Screen>();
  screen.add(card, 0);
  EXPECT_EQ(screen.list().calls().size(), 1u);
  EXPECT_EQ(screen.picture()->row(1079)[0], kRed);
  EXPECT_EQ(card.paints, 1);  // nothing has changed
  screen.resize(1280, 720);
  EXPECT_EQ(screen.list().calls().size(), 1u);
  EXPECT_FLOAT_EQ(screen.scale(), 2 / 3.f);
  EXPECT_EQ(card.paints, 2);
  screen.remove(card);
  EXPECT_TRUE(screen.list().vertices().empty());
}

TEST_F(PictureTest, EveryPictureStandsInItsAtlasAtEveryScale) {
  auto& pictures = the<Pictures>();
  for (const float scale : {2 / 3.f, 1.f, 4 / 3.f, 2.f}) {
    pictures.useScale(scale);
    EXPECT_NEAR(pictures.scale(), scale, 0.001f);
    for (const char* name : {"gear", "plate-raised", "tank-rare-1", "zelt"}) {
      const Picture* found = pictures.find(name);
      ASSERT_TRUE(found) << name;
      for (const auto& size : found->sizes) {
        const auto& bitmap = pictures.bitmap(size);
        const Rect& part = size.part;
        ASSERT_TRUE(part.x >= 0 && part.y >= 0 && part.right() <= static_cast<float>(bitmap->width) &&
                    part.top() <= static_cast<float>(bitmap->height));
        int inked = 0;
        for (int y = 0; y < static_cast<int>(part.height); ++y)
          for (int x = 0; x < static_cast<int>(part.width); ++x)
            inked += bitmap->row(bitmap->height - static_cast<int>(part.top()) + y)[static_cast<int>(part.x) + x] != 0;
        EXPECT_GT(inked * 10, static_cast<int>(part.width * part.height)) << name << " at " << scale;
      }
    }
  }
}

struct CameraTest : PictureTest {
  SpriteRenderer& show(std::uint32_t colour, Vec2 at, int order) {
    SceneObject& object = engine.makeEmpty("sprite");
    object.position = at;
    auto& renderer = object.add<SpriteRenderer>();
    renderer.sprite = std::make_shared<const Sprite>(Sprite::whole(made(1, 1, {colour}), 1));
    renderer.sortingOrder = order;
    return renderer;
  }
  std::uint32_t pixelAt(Vec2 world) {
    const Vec2 at = camera.toScreen(world);
    const auto seen = the<Screen>().picture();
    return seen->row(seen->height - 1 - static_cast<int>(at.y))[static_cast<int>(at.x)];
  }
  Camera& camera = engine.makeEmpty("camera").add<Camera>();
};

TEST_F(CameraTest, HigherOrdersThenLaterSpritesLieOnTop) {
  auto& low = show(kRed, {}, 0);
  auto& high = show(kGreen, {0.5f, 0}, -1);
  EXPECT_EQ(pixelAt({0.25f, 0}), kRed);
  high.sortingOrder = 0;
  EXPECT_EQ(pixelAt({0.25f, 0}), kGreen);
  high.colour.a = 0;
  EXPECT_EQ(pixelAt({0.25f, 0}), kRed);
  low.object().setActive(false);
  EXPECT_EQ(pixelAt({0.25f, 0}), kBlack);
}

TEST_F(CameraTest, SeesItsReferenceAndFindsPointsOnTheScreen) {
  the<Screen>().resize(1000, 500);
  camera.reference = {200, 200};
  camera.pixelsPerUnit = 10;
  camera.object().position = {3, 4};
  EXPECT_EQ(camera.toScreen({3, 4}), (Vec2{500, 250}));
  EXPECT_FLOAT_EQ(camera.orthographicSize, 10);  // 200 pixels high
  EXPECT_NEAR(camera.toScreen({3, 14}).y, 500, 0.01f);
  const Vec2 back = camera.toWorld(camera.toScreen({-2, 7}));
  EXPECT_NEAR((back - Vec2{-2, 7}).length(), 0, 0.001f);
  show(kBlue, {3, 4}, 0);
  const auto small = camera.picture(50, 50);
  EXPECT_EQ(small->row(25)[25], kBlue);
  EXPECT_EQ(small->row(2)[2], kBlack);
}
