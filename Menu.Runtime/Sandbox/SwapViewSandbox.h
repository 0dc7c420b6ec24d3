/*
 * A panel for trying out the text, sprite and item swap views by hand. Each view has its own
 * index, so they advance independently of one another.
 */
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/ItemSwapView.h"
#include "Menu.Runtime/Shared/Widgets/SpriteSwapView.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"

namespace Quarnel::Menu {
class SwapViewSandbox : public eng::Component {  // leads the three views that change softly through some contents
  DESCRIBED(SwapViewSandbox)
 public:
  void SwapText();
  void SwapSprite();
  void SwapItem();

 private:
  eng::Part<TextSwapView> _textSwap{this, "words"};
  eng::Part<SpriteSwapView> _spriteSwap{this, "drawing"};
  eng::Part<ItemSwapView> _itemSwap{this, "thing"};
  eng::Part<eng::DropDown> _itemSwapAnimType{this, "animation"};
  // Set by the template:
  std::vector<SpriteSwapView::Sprite> _sprites;
  // Shown unless the template sets others; the sprites have no such default.
  std::vector<std::string> _texts{"text 1", "another text 2"};

  // Each index moves on before it is used, so -1 makes the first swap show entry 0.
  int _textSwapIndex = -1, _spriteSwapIndex = -1, _itemSwapIndex = -1;
};
}  // namespace Quarnel::Menu
