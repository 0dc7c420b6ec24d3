/*
 * Gathers what the layers paint into one draw list and, if there is a window, shows it there. On
 * the engine's draw signal, draw() follows the size of the devices, takes in changed pictures,
 * lets listeners of settles act, and has refresh() rebuild the list if needed. Without a window,
 * list() and picture() rebuild it on demand. The flag stale_ ties this together: a change of size,
 * layers or pictures sets it, and refresh() takes it back.
 */
#include "Engine/Draw/Screen.h"
#include <algorithm>
#include "Engine/Draw/Rasteriser.h"
#include "Engine/Draw/WindowPicture.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Window/Devices.h"

namespace eng {
static constexpr double kPatience = 0.25;  // seconds for which the picture before may stay
static constexpr Vec2 kWideUnits{1920, 1080}, kTallUnits{1440, 2040};

Screen::Screen() : glyphs_(the<Pictures>()) {
  // The size is the same already, but this also tells Pictures the scale.
  resize(1920, 1080);
  subscriptions_.on(Engine::current().draw, [this] { draw(); });
}
Screen::Screen(Devices& devices) : glyphs_(the<Pictures>()), devices_(&devices) {
  const Vec2 size = devices.size();
  resize(static_cast<int>(size.x), static_cast<int>(size.y));
  if (devices.window()) {
    // Comes after resize(), which has set the scale. takePictures() did not do it there, as
    // window_ was still empty.
    the<Pictures>().readAll();
    window_ = std::make_unique<WindowPicture>(devices.window());
  }
  subscriptions_.on(Engine::current().draw, [this] { draw(); });
}
Screen::~Screen() = default;

void Screen::resize(int width, int height) {
  size_ = {static_cast<float>(width), static_cast<float>(height)};
  stale_ = true;
  the<Pictures>().useScale(scale());
  takePictures();
  resized();
}
void Screen::takePictures() {
  auto& pictures = the<Pictures>();
  if (!pictures.changed())
    return;
  stale_ = true;
  glyphs_.clear();
  if (window_)
    pictures.readAll();
}
float Screen::scaleFor(Vec2 units) const { return std::min(size_.x / units.x, size_.y / units.y); }
bool Screen::isTall() const { return size_.y >= size_.x; }
// A window of 1080 x 1920 gets min(1080 / 1440, 1920 / 2040) = 0.75; with a layer that spreads,
// min(1080 / 1920, 1920 / 1080) = 0.5625.
float Screen::scale() const {
  const bool spreads = std::ranges::any_of(layers_, [](const Placed& placed) { return placed.layer->spreads(); });
  return scaleFor(isTall() && !spreads ? kTallUnits : kWideUnits);
}

// Waits frame by frame until the last of the picture's sizes has a bitmap. Both references must
// stay valid that long, and sizes must not be empty.
static Task<> showIcon(Devices& devices, const Picture& picture) {
  auto& pictures = the<Pictures>();
  while (!pictures.bitmap(picture.sizes.back()))
    co_await nextFrame();
  const Rect& part = picture.sizes.back().part;
  const Bitmap& atlas = *pictures.bitmap(picture.sizes.back());
  const int width = static_cast<int>(part.width), height = static_cast<int>(part.height);
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < height; ++y) {
    // The part counts from the lower edge, rows from the upper one: in an atlas 1024 high, a part
    // whose top is at 300 begins in row 724.
    const std::uint32_t* row = atlas.row(atlas.height - static_cast<int>(part.top()) + y) + static_cast<int>(part.x);
    std::transform(row, row + width, std::back_inserter(pixels), straight);
  }
  devices.setIcon(width, height, pixels.data());
}
void Screen::setIcon(const std::string& picture) {
  if (const Picture* found = the<Pictures>().find(picture); found && devices_)
    icon_ = showIcon(*devices_, *found);
}

// The scale is compared before and after, because a layer that spreads can alter it. Only a
// pointer is kept, so a layer must be removed before it is destroyed.
void Screen::add(Layer& layer, int order) {
  const float before = scale();
  layers_.insert(std::ranges::upper_bound(layers_, order, {}, &Placed::order), {&layer, order});
  changed(before);
}
void Screen::remove(Layer& layer) {
  const float before = scale();
  std::erase_if(layers_, [&](const Placed& placed) { return placed.layer == &layer; });
  changed(before);
}
void Screen::changed(float before) {
  stale_ = true;
  // The same size again, for what depends on the scale: Pictures gets the new one, and listeners
  // of resized are told.
  if (scale() != before)
    resize(static_cast<int>(size_.x), static_cast<int>(size_.y));
}

bool Screen::refresh() {
  // Taken back before the layers are asked: if one of them adds or removes another meanwhile, the
  // flag is set again for the next refresh.
  bool changed = std::exchange(stale_, false);
  for (std::size_t i = 0; i < layers_.size(); ++i)  // one that arranges its contents may open or close others
    changed |= layers_[i].layer->changed();
  if (!changed)
    return false;
  list_.clear(static_cast<int>(size_.x), static_cast<int>(size_.y));
  auto& pictures = the<Pictures>();
  const int misses = pictures.misses();
  const Painter painter(list_, pictures, glyphs_, scale());
  // Goes through a copy, so that a layer may add or remove others while it paints. One that throws
  // does not keep the rest from being painted.
  for (const Placed& placed : std::vector(layers_))
    try {
      placed.layer->paint(painter);
    } catch (...) {
      logError("A layer of the screen was not painted: {}", textOf(std::current_exception()));
    }
  // After a miss, stale_ makes the next refresh paint again, while lacksSince_ keeps the time of
  // the first one.
  if (pictures.misses() == misses) {
    lacksSince_.reset();
  } else {
    stale_ = true;
    lacksSince_ = lacksSince_.value_or(Engine::current().clock.realTime);
  }
  return true;
}
const DrawList& Screen::list() {
  // A lack leaves stale_ set, so refresh() paints again after finish(). The loop ends once nothing
  // is missing.
  while (refresh() && lacksSince_)
    the<Pictures>().finish();
  return list_;
}
std::shared_ptr<Bitmap> Screen::picture() { return eng::picture(list()); }
void Screen::draw() {
  if (const Vec2 size = devices_ ? devices_->size() : size_; size != size_)
    resize(static_cast<int>(size.x), static_cast<int>(size.y));
  takePictures();
  settles();
  if (!window_)
    return;
  const bool changed = refresh();
  // With a lack since 10.0, the window is left alone at 10.2 and gets what there is at 10.25.
  // Leaving here also keeps exposures_ as it was, so an exposure in the meantime is still noticed
  // later.
  if (lacksSince_ && Engine::current().clock.realTime - *lacksSince_ < kPatience)
    return;
  const bool exposed = std::exchange(exposures_, devices_->exposures()) != devices_->exposures();
  if (changed || exposed)
    window_->show(list_, exposed);
}
}  // namespace eng
