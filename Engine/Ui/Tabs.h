// Buttons of which one is chosen. Given `pages`, that object's child of the same number is shown, and no other.
#pragma once
#include "Engine/Ui/Live.h"

namespace eng {
class Tabs : public Widget {
  DESCRIBED(Tabs)
 public:
  Shown<int> chosen{this};
  Event<int> changed;
  Ref<SceneObject> pages;

  void refresh(Affects what) override;

 private:
  void created() override;
  void show() const;
  int told_ = 0;
};
}  // namespace eng
