#include "Engine/Draw/Camera.h"
#include <algorithm>
#include "Engine/Base/Context.h"
#include "Engine/Draw/Rasteriser.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Camera, Component) {
  c.field("orthographicSize", &Self::orthographicSize).field("reference", &Self::reference);
  c.field("pixelsPerUnit", &Self::pixelsPerUnit).field("background", &Self::background);
}
void Camera::becameActive() { the<Screen>().add(*this, -1000); }
void Camera::becameInactive() { the<Screen>().remove(*this); }

static Affine placeOf(const SceneObject& object) { return Affine::of(object.position, object.angle, object.scale); }
static Affine worldPlaceOf(const SceneObject& object) {
  Affine place = placeOf(object);
  for (const SceneObject* above = object.parent(); above; above = above->parent())
    place = placeOf(*above) * place;
  return place;
}

void Camera::fit() {
  const Vec2 size = the<Screen>().size();
  if (reference.x > 0 && reference.y > 0)
    orthographicSize = size.y / std::min(size.x / reference.x, size.y / reference.y) / pixelsPerUnit / 2;
}
Affine Camera::view(Vec2 size) const {
  const float perUnit = size.y / 2 / orthographicSize;
  const Affine eye = Affine::of(object().worldPosition(), object().worldAngle());
  return Affine::of(size / 2, 0, {perUnit, perUnit}) * eye.inverse();
}
Vec2 Camera::toScreen(const Vec3& world) {
  fit();
  return view(the<Screen>().size())(world);
}
Vec3 Camera::toWorld(Vec2 screen) {
  fit();
  return view(the<Screen>().size()).inverse()(screen);
}

void Camera::paint(const Painter& painter) {
  fit();
  const Vec2 size = the<Screen>().size();
  painter.box({0, 0, size.x, size.y}, background);
  paintSprites(painter.inside(view(size)));
}
void Camera::paintSprites(const Painter& painter) {
  shown_.clear();
  for (const SpriteRenderer* renderer : the<SpriteRenderers>().all())
    if (renderer->sprite && renderer->colour.a)  // negative orders come first
      shown_.push_back(
          {(static_cast<std::uint64_t>(renderer->sortingOrder) + (1ull << 31)) << 32 | renderer->id(), renderer});
  if (!std::ranges::is_sorted(shown_, {}, &Shown::order))
    std::ranges::sort(shown_, {}, &Shown::order);
  const SceneObject* parent = nullptr;
  Affine above;  // of that parent, which many share
  for (const Shown& shown : shown_) {
    const SceneObject& object = shown.renderer->object();
    if (object.parent() != parent) {
      parent = object.parent();
      above = parent ? worldPlaceOf(*parent) : Affine();
    }
    Painter own = painter.inside(above * placeOf(object));
    own.glows = shown.renderer->glows;
    own.stands = shown.renderer->stands;
    own.sprite(*shown.renderer->sprite, shown.renderer->colour);
  }
}
std::shared_ptr<Bitmap> Camera::picture(int width, int height) {
  const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
  auto& pictures = the<Pictures>();
  DrawList list;
  Glyphs glyphs(pictures);
  int misses = 0;
  do {
    misses = pictures.misses();
    list.clear(width, height);
    const Painter painter(list, pictures, glyphs, 1);
    painter.box({0, 0, size.x, size.y}, background);
    paintSprites(painter.inside(view(size)));
    pictures.finish();
  } while (pictures.misses() != misses);
  return eng::picture(list);
}
}  // namespace eng
