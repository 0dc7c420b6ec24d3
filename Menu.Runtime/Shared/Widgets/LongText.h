#pragma once
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
// Some servers refuse with a whole page: a text higher than this in a place so wide is cut, so that buttons stay on
// the screen.
inline void SetLongText(eng::Label& label, const std::string& text, float width, float highest) {
  label.text = text;
  label.layout().height = eng::Layout::kNone;
  if (label.layout().wantedSize(width).y > highest)
    label.layout().height = highest;
}
// A name in a row, which makes room for as much of it as this.
inline void SetLongName(eng::Label& label, const std::string& name, float widest) {
  label.text = name;
  label.layout().width = eng::Layout::kNone;
  if (label.layout().wantedSize().x > widest)
    label.layout().width = widest;
}
}  // namespace Quarnel::Menu
