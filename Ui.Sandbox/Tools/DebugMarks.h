#pragma once
#include "Engine/Scene/Engine.h"
#include "Engine/Scene/SpriteRenderer.h"

namespace Quarnel::Menu {
class DebugMark : public eng::SpriteRenderer {  // of its own kind, so that pictures of the map can leave it out
  DESCRIBED(DebugMark)
};

// Coloured rings on the field.
class DebugMarks {
 public:
  void Begin() { _used = 0; }
  void Add(const eng::Vec3& at, eng::Colour colour);
  void End();  // takes away what was not added again

 private:
  std::vector<eng::Ref<DebugMark>> _marks;
  std::size_t _used = 0;
};
}  // namespace Quarnel::Menu
