// Paints a draw list without a graphics card. The same list gives the same pixels on every machine.
#pragma once
#include "Engine/Draw/DrawList.h"

namespace eng {
void paint(const DrawList& list, Bitmap& onto);
void repaint(const DrawList& list, Bitmap& bitmap);     // on black, whatever was there
std::shared_ptr<Bitmap> picture(const DrawList& list);  // on black
}  // namespace eng
