#include <SDL_video.h>
#include "Engine/Draw/Camera.h"
#include "Engine/Window/Devices.h"
#include "Tests/Engine/Draw/DrawFixture.h"

using namespace eng;

struct ScreenTest : DrawTest {
  std::uint32_t pixel(Vec2 at) {
    const auto picture = screen.picture();
    return picture->row(picture->height - 1 - static_cast<int>(at.y))[static_cast<int>(at.x)];
  }
  Screen& screen = the<Screen>();
};

struct Box : Layer {
  explicit Box(Colour colour, bool fails = false) : colour(colour), fails(fails) {}
  bool changed() override { return std::exchange(stale, false); }
  void paint(const Painter& painter) override {
    ++paints;
    if (fails)
      throw std::runtime_error("broken layer");
    painter.box({10, 10, 5, 5}, colour);
  }
  Colour colour;
  bool fails, stale = true;
  int paints = 0;
};

TEST_F(ScreenTest, LayersLieInOrderAndArePaintedOnlyWhenOneHasChanged) {
  Box low({255, 0, 0, 255}), high({0, 255, 0, 255}), broken({}, true);
  screen.add(high, 5);
  screen.add(broken, 1);
  screen.add(low, -5);
  EXPECT_EQ(pixel({12, 12}), 0xff00ff00);
  EXPECT_EQ(pixel({12, 20}), 0xff000000);
  EXPECT_EQ(low.paints, 1);
  EXPECT_NE(log.find("broken layer"), std::string::npos);
  high.stale = true;
  screen.list();
  EXPECT_EQ(low.paints, 2);
  screen.remove(high);
  EXPECT_EQ(pixel({12, 12}), 0xffff0000);
  screen.remove(low);
  screen.remove(broken);
}

TEST_F(ScreenTest, ALayerMayOpenOthersWhileItIsAskedForChanges) {  // a canvas arranges its contents there
  struct Opens : Box {
    using Box::Box;
    bool changed() override {
      for (Box& other : others)
        the<Screen>().add(other, 2);
      return Box::changed();
    }
    std::vector<Box> others = std::vector(20, Box({0, 0, 255, 255}));
  } opens({255, 0, 0, 255});
  Box high({0, 255, 0, 255});
  screen.add(opens, 0);
  screen.add(high, 1);
  EXPECT_EQ(pixel({12, 12}), 0xff0000ff);
}

TEST_F(ScreenTest, TheInterfaceAlwaysFits) {
  for (const auto& [width, height, scale] :
       {std::tuple{1920, 1080, 1.f}, {1280, 720, 0.6667f}, {2340, 1080, 1.f}, {1024, 768, 0.5333f}}) {
    screen.resize(width, height);
    EXPECT_NEAR(screen.scale(), scale, 0.001f);
  }
}

TEST(WindowTest, ShowsThePictureAlsoWithoutACard) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Devices devices({.title = "Test", .width = 640, .height = 360});
  Engine engine;
  const Context::Scope scope(engine);
  devices.serve(engine);
  Screen& screen = engine.provide(std::make_unique<Screen>(devices));
  Box box({255, 0, 0, 255});
  screen.add(box, 0);
  const auto pixel = [&] {
    const SDL_Surface& surface = *SDL_GetWindowSurface(devices.window());
    return static_cast<const std::uint32_t*>(surface.pixels)[(surface.h - 1 - 12) * surface.pitch / 4 + 12] & 0xffffff;
  };
  the<Pictures>().finish();  // else the window may go on showing nothing for a moment
  engine.step(0.1);
  EXPECT_EQ(pixel(), 0xff0000u);
  SDL_SetWindowSize(devices.window(), 800, 450);
  devices.pump(engine);
  engine.step(0.1);
  EXPECT_EQ(screen.size(), (Vec2{800, 450}));
  EXPECT_EQ(pixel(), 0xff0000u);
  SDL_SetWindowSize(devices.window(), 1920, 1080);  // needs larger pictures, which take a while
  devices.pump(engine);
  engine.step(0.01);
  EXPECT_EQ(pixel(), 0xff0000u);
  the<Pictures>().finish();
  engine.step(0.01);
  EXPECT_FLOAT_EQ(the<Pictures>().scale(), 1);
  EXPECT_EQ(pixel(), 0xff0000u);
  screen.remove(box);
}

struct CameraTest : ScreenTest {
  SpriteRenderer& show(std::shared_ptr<const Texture> texture, Vec2 at, int order) {
    SceneObject& object = engine.makeEmpty("sprite");
    object.position = at;
    auto& renderer = object.add<SpriteRenderer>();
    renderer.sprite = std::make_shared<const Sprite>(Sprite::whole(std::move(texture), 1));
    renderer.sortingOrder = order;
    return renderer;
  }
  Camera& camera = engine.makeEmpty("camera").add<Camera>();
};

TEST_F(CameraTest, WorldAndScreenAgree) {
  camera.orthographicSize = 10;
  camera.object().position = {3, 4};
  EXPECT_EQ(camera.toScreen({3, 4}), (Vec2{960, 540}));
  EXPECT_EQ(camera.toScreen({3, 14}), (Vec2{960, 1080}));
  const Vec2 there = camera.toWorld({960 + 54, 540});
  EXPECT_NEAR(there.x, 4, 0.001f);
  EXPECT_NEAR(there.y, 4, 0.001f);

  camera.reference = {1920, 1080};  // 64 units are 1080 pixels
  camera.pixelsPerUnit = 16.875f;
  for (const auto& [width, height, size] :
       {std::tuple{1920, 1080, 32.f}, {1280, 720, 32.f}, {2340, 1080, 32.f}, {1024, 768, 42.667f}}) {
    screen.resize(width, height);
    camera.toScreen({});
    EXPECT_NEAR(camera.orthographicSize, size, 0.01f);
  }
}

TEST_F(CameraTest, SpritesLieInTheirOrderAndTurnWithTheirParents) {
  screen.resize(8, 8);
  camera.orthographicSize = 4;  // a unit is a pixel
  const auto arrow = bitmapOf({"rg", "bb"});
  SpriteRenderer& sprite = show(arrow, {0, 0}, 1);
  show(bitmapOf({"ww", "ww"}), {1, 0}, 0);
  const auto middle = [&] {
    auto rows = rowsOf(*screen.picture());
    return std::vector{rows[3].substr(3, 3), rows[4].substr(3, 3)};
  };
  EXPECT_EQ(middle(), (std::vector<std::string>{"rgw", "bbw"}));
  SceneObject& parent = engine.makeEmpty("parent");
  sprite.object().setParent(parent);
  parent.angle = 90;
  EXPECT_EQ(middle(), (std::vector<std::string>{"gbw", "rbw"}));
  sprite.sortingOrder = -1;
  EXPECT_EQ(middle(), (std::vector<std::string>{"gww", "rww"}));
  sprite.colour.a = 0;
  EXPECT_EQ(middle(), (std::vector<std::string>{".ww", ".ww"}));
  EXPECT_EQ(rowsOf(*camera.picture(4, 8))[3], "..ww");
}

TEST_F(CameraTest, NothingShinesInFromBesideAnEnlargedPart) {
  screen.resize(12, 12);
  camera.orthographicSize = 2;
  SpriteRenderer& tile = show(bitmapOf({"ggggg", "grrrg", "grrrg", "ggggg"}), {0, 0}, 0);
  tile.sprite =
      std::make_shared<const Sprite>(Sprite{.texture = tile.sprite->texture, .part = {1, 1, 3, 2}, .pixelsPerUnit = 1});
  for (const std::string& row : rowsOf(*screen.picture()))
    EXPECT_TRUE(row == std::string(12, '.') || row == "..rrrrrrrrr." || row == ".rrrrrrrrr..") << row;
}

TEST_F(CameraTest, PicturesOfTheWorldKeepTheirPixels) {
  camera.reference = {1920, 1080};
  camera.pixelsPerUnit = 16.875f;
  SceneObject& object = engine.makeEmpty("tank");
  object.add<SpriteRenderer>().sprite = std::make_shared<const Sprite>(Sprite{.picture = "tank-unknown"});
  const Picture::Size& size = the<Pictures>().find("tank-unknown")->sizes.back();
  const auto& bitmap = the<Pictures>().bitmap(size);
  EXPECT_EQ(size.size, (Vec2{4, 4}));
  for (const Vec2 at : {Vec2{0, 0}, Vec2{1.234f, -7.77f}}) {
    object.position = at;
    const Vec2 corner = camera.toScreen({at.x - 2, at.y - 2});
    const auto shown = screen.picture();
    int same = 0;
    for (int y = 0; y < 68; ++y)
      for (int x = 0; x < 68; ++x) {
        const auto below = [](float from, int step) { return static_cast<int>(std::floor(from + 0.5f)) + step; };
        const auto drawn = bitmap->row(bitmap->height - 1 - below(size.part.y, y))[below(size.part.x, x)];
        same += drawn >> 24 < 255 || drawn == shown->row(1079 - below(corner.y, y))[below(corner.x, x)];
      }
    EXPECT_EQ(same, 68 * 68);
  }
}

TEST_F(CameraTest, TilesMeetWithoutSeams) {
  camera.background = {255, 0, 255, 255};
  const auto tile =
      std::make_shared<const Sprite>(Sprite::whole(bitmapOf(std::vector<std::string>(32, std::string(32, 'w'))), 32));
  for (int i = 0; i < 16; ++i) {
    SceneObject& object = engine.makeEmpty("tile");
    object.position = {static_cast<float>(i % 4) - 1.5f, static_cast<float>(i / 4) - 1.5f};
    object.add<SpriteRenderer>().sprite = tile;
  }
  camera.orthographicSize = 32;
  for (const auto& [width, height] : {std::pair{1920, 1080}, {1280, 720}, {1366, 768}, {1600, 900}, {2560, 1440}})
    for (const float slide : {0.f, 0.37f}) {
      screen.resize(width, height);
      camera.object().position = {slide, slide / 2};
      const Vec2 low = camera.toScreen({-1.9f, -1.9f}), high = camera.toScreen({1.9f, 1.9f});
      const auto seen = screen.picture();
      int seams = 0;
      for (int y = static_cast<int>(low.y) + 1; y < static_cast<int>(high.y); ++y)
        for (int x = static_cast<int>(low.x) + 1; x < static_cast<int>(high.x); ++x) {
          const std::uint32_t pixel = seen->row(height - 1 - y)[x];
          seams += (pixel & 255) > (pixel >> 8 & 255);  // the background shines through
        }
      EXPECT_EQ(seams, 0) << width << " x " << height << " at " << slide;
    }
}
