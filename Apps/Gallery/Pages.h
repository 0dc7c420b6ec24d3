#pragma once
#include "Engine/Scene/Component.h"

namespace Gallery {
struct Screens {  // `eng::the<Screens>()`: those that are shown, by their templates
  std::vector<std::string> all{"gallery/widgets.xml", "gallery/sample.xml", "gallery/toasts.xml", "gallery/swaps.xml",
                               "gallery/backend.xml"};
};
eng::SceneObject& makeScreen(const std::string& name);  // on a canvas, also if it has none of its own

class Pages : public eng::Component {  // one screen at a time; Page Up and Page Down change it
  DESCRIBED(Pages)
 private:
  void created() override { Show(0); }
  void update() override;
  void Show(std::size_t page);
  std::size_t shown = 0;
  eng::Ref<eng::SceneObject> screen;
};
}  // namespace Gallery
