#pragma once
#include "Engine/Scene/Component.h"

namespace Gallery {
class Pages : public eng::Component {  // one screen at a time; Page Up and Page Down change it
  DESCRIBED(Pages)
 public:
  static const std::vector<std::string>& All();

 private:
  void created() override { Show(0); }
  void update() override;
  void Show(std::size_t page);
  std::size_t shown = 0;
  eng::Ref<eng::SceneObject> screen;
};
}  // namespace Gallery
