#include "Ui.Sandbox/Tools/DebugMarks.h"
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(DebugMark, eng::SpriteRenderer) {}

void DebugMarks::Add(const eng::Vec3& at, eng::Colour colour) {
  if (_used == _marks.size()) {
    auto& mark = Common::CreateNewSceneObject<DebugMark>("mark", false);
    mark.sprite = std::make_shared<const eng::Sprite>(eng::Sprite{.picture = "capture-ring"});
    mark.sortingOrder = 20;
    mark.object().scale = {0.25f, 0.25f};
    _marks.emplace_back(&mark);
  }
  DebugMark& mark = *_marks[_used++];
  mark.object().setActive(true);
  mark.object().setWorldPosition(at);
  mark.colour = colour;
}
void DebugMarks::End() {
  for (std::size_t i = _used; i < _marks.size(); ++i)
    Common::Hide(_marks[i]);
}
}  // namespace Quarnel::Menu
