// Paints a draw list without a graphics card. The same list gives the same pixels on every machine.
#pragma once
#include "Engine/Draw/DrawList.h"

namespace eng {
void paint(const DrawList& list, Bitmap& onto);
std::shared_ptr<Bitmap> picture(const DrawList& list);  // on black
}  // namespace eng
