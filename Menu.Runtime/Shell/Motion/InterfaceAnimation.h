// The moves that all screens share. Each puts its target at the start at once, and runs; keep the result in a TweenSlot
// where a later move has to replace it.
//
// Slides end at 0 of their place: a target with unequal edges lies inside an object that has them, with fill="0".
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu::InterfaceAnimation {
eng::Tween FadeInAnimation(eng::Group& group);  // all fades take 0.5 s
eng::Tween FadeOutAnimation(eng::Group& group);
eng::Tween FadeInAnimation(eng::Graphic& graphic);  // a text or picture, in its own colour
void FadeInBlackText(eng::Graphic& text);           // black, or white, whatever it was before
void FadeInWhiteText(eng::Graphic& text);

eng::Sequence ZoomInAnimation(eng::Layout& layout);  // from nothing, a little too large, to its size
eng::Sequence ZoomOutAnimation(eng::Layout& layout);

eng::Sequence MovingFromBottom(eng::Layout& layout);  // all moves go a little too far, and back
eng::Sequence MovingFromRight(eng::Layout& layout);
eng::Sequence MovingFromLeft(eng::Layout& layout);
eng::Sequence MovingToLeft(eng::Layout& layout);

eng::Sequence MovingCardFromRight(eng::Layout& card, const eng::Layout& target);  // to the target's place
eng::Sequence MovingCardFromLeft(eng::Layout& card, const eng::Layout& target);
}  // namespace Quarnel::Menu::InterfaceAnimation
