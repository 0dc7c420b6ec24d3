#pragma once
#include "Menu.Runtime/Shared/Widgets/LayoutStateBehaviour.h"

namespace Quarnel::Menu {
class LayoutChangeByScreenRatio : public eng::Component {  // changes placements with the size of its own object
  DESCRIBED(LayoutChangeByScreenRatio)
 public:
  enum class What { Width, Height };
  enum class Op { GT, LT };
  struct Condition {
    What what = What::Width;
    Op op = Op::LT;
    int value = 0;       // units
    int applyIndex = 0;  // of the placement, if it holds
  };
  // Of the first condition that holds.
  static int IndexFor(eng::Vec2 size, const std::vector<Condition>& conditions, int defaultIndex);

 protected:
  void becameActive() override;

 private:
  void Apply(eng::Vec2 size);
  // Set by the template:
  std::vector<eng::Ref<LayoutStateBehaviour>> targets;
  std::vector<Condition> conditions;
  int defaultIndex = 0;

  int _latestIndex = -1, _applied = -1;
  bool _applies = false;
};
}  // namespace Quarnel::Menu

template <>
struct eng::TextOf<Quarnel::Menu::LayoutChangeByScreenRatio::Condition> {
  static bool read(const Reading& reading, std::string_view text,
                   Quarnel::Menu::LayoutChangeByScreenRatio::Condition& value);
  static std::string expected(const Reading&) { return "such as 'width < 800: 1'"; }
};
