// Shows the scene below the interface: what the sprite renderers hold, seen from above.
#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace eng {
class Camera : public Component, public Layer {
  DESCRIBED(Camera)
 public:
  float orthographicSize = 5;  // half of the height that it sees, in units of the world
  // With a reference size in pixels it sees at least as much as that many pixels show, and sets orthographicSize
  // itself.
  Vec2 reference;
  float pixelsPerUnit = 100;
  Colour background{0, 0, 0, 255};

  Vec2 toScreen(const Vec3& world);  // in pixels, from the lower left corner
  Vec3 toWorld(Vec2 screen);

  // The world as it sees it now, without the interface, at its orthographicSize.
  std::shared_ptr<Bitmap> picture(int width, int height);

 private:
  struct Shown {
    std::uint64_t order;
    const SpriteRenderer* renderer;
  };
  void becameActive() override;
  void becameInactive() override;
  bool changed() override { return true; }
  void paint(const Painter& painter) override;
  void fit();
  Affine view(Vec2 size) const;  // from the world to pixels
  void paintSprites(const Painter& painter);
  std::vector<Shown> shown_;
};
}  // namespace eng
