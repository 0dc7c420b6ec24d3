#pragma once
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
struct LayoutState {  // a placement within the parent
  eng::Vec2 pivot{0.5f, 0.5f}, anchorMin, anchorMax, offsetMin, offsetMax;
};

class LayoutStateBehaviour : public eng::Component {  // several placements of its object, to change between
  DESCRIBED(LayoutStateBehaviour)
 public:
  void ApplyState(int index);  // one that doesn't exist changes nothing
  void ApplyState(const LayoutState& state);

 private:
  std::vector<LayoutState> _states;  // set by the template
};
}  // namespace Quarnel::Menu

template <>
struct eng::TextOf<Quarnel::Menu::LayoutState> {
  static bool read(const Reading& reading, std::string_view text, Quarnel::Menu::LayoutState& value);
  static std::string expected(const Reading&) { return "five pairs of numbers: pivot, anchors, offsets"; }
};
