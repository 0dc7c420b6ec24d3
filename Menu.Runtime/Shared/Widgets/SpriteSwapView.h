#pragma once
#include "Engine/Ui/Image.h"
#include "Menu.Runtime/Shared/Widgets/SwapSlots.h"

namespace Quarnel::Menu {
class SpriteSwapView : public eng::Component {  // a picture that fades into the next one
  DESCRIBED(SpriteSwapView)
 public:
  using Sprite = std::shared_ptr<const eng::Sprite>;
  // The move, which may become a part of a longer one; a finished one when nothing has changed. None hides it.
  eng::Tween SetSprite(Sprite value, bool animated = true);

 protected:
  void created() override { Init(); }

 private:
  void Init() { _slots.Init({&_image1->layout(), &_image2->layout()}); }
  eng::Ref<eng::Image> _image1, _image2;  // set by the template
  SwapSlots _slots;
};
}  // namespace Quarnel::Menu
