// Shows a sprite where its object stands. Higher sorting orders lie on top; among equals, what was made later.
#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Sprite.h"

namespace eng {
class SpriteRenderer : public Component {
  DESCRIBED(SpriteRenderer)
 public:
  std::shared_ptr<const Sprite> sprite;  // may be none
  Colour colour;                         // multiplies that of the picture
  int sortingOrder = 0;
  bool glows = false;   // adds its light to what lies below
  bool stands = false;  // on what lies below: with a soft shadow to the lower right, however it is turned

 private:
  friend class SpriteRenderers;
  void becameActive() override;
  void becameInactive() override;
  std::size_t index_ = 0;
};

// The active ones of an engine, in no particular order.
class SpriteRenderers {
 public:
  const std::vector<SpriteRenderer*>& all() const { return all_; }
  void add(SpriteRenderer& renderer);
  void remove(SpriteRenderer& renderer);

 private:
  std::vector<SpriteRenderer*> all_;
};
}  // namespace eng
