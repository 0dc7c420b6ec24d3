// Paints a draw list without a graphics card. The same list gives the same pixels on every machine.
#pragma once
#include "Engine/Draw/DrawList.h"

namespace eng {
void paint(const DrawList& list, Bitmap& onto);
// One quad, where it lies in this area: each pixel becomes what it is in the whole picture.
void paintQuad(const DrawList::Vertex* corners, const DrawList::Call& call, Bitmap& onto, const Bitmap::Area& within);
std::shared_ptr<Bitmap> picture(const DrawList& list);  // on black
}  // namespace eng
