/*
 * Steps the three swap views through their contents, one step for each call from the template.
 * Texts and sprites go round their lists through Next; the item view alternates between two
 * children.
 */
#include "Menu.Runtime/Sandbox/SwapViewSandbox.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(SwapViewSandbox, eng::Component) {
  c.field("_sprites", &Self::_sprites).field("_texts", &Self::_texts);
  c.operation<&Self::SwapText>("SwapText").operation<&Self::SwapSprite>("SwapSprite");
  c.operation<&Self::SwapItem>("SwapItem");
}

// Advances the index and wraps it: with three entries, -1 becomes 0 and 2 becomes 0. An empty list
// throws before the remainder would divide by zero.
template <class T>
static const T& Next(const std::vector<T>& all, int& index) {
  if (all.empty())
    throw std::runtime_error("SwapViewSandbox has nothing to show");
  index = (index + 1) % static_cast<int>(all.size());
  return all[static_cast<std::size_t>(index)];
}
void SwapViewSandbox::SwapText() { _textSwap->SetText(Next(_texts, _textSwapIndex)); }
void SwapViewSandbox::SwapSprite() { _spriteSwap->SetSprite(Next(_sprites, _spriteSwapIndex)); }
void SwapViewSandbox::SwapItem() {
  _itemSwap->animType = static_cast<SwapAnimation>(_itemSwapAnimType->chosen());
  _itemSwapIndex = (_itemSwapIndex + 1) % 2;
  _itemSwap->SetActiveIndex(_itemSwapIndex);
}
}  // namespace Quarnel::Menu
