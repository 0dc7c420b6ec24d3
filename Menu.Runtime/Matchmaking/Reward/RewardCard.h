#pragma once
#include "Engine/Data/Decimal.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct RewardData {
  std::optional<int> Bonus = {};
  int Value = 0;
  std::string Label = {};
};

// One figure of a match: its value, and what the match has added to it, green with a plus sign or red. The template
// may leave out what it doesn't show.
class RewardCard : public eng::Component {
  DESCRIBED(RewardCard)
 public:
  using Formatter = std::function<std::string(const eng::Decimal&)>;
  void Show(const RewardData& data);
  void SetBonus(const eng::Decimal& value, bool alwaysShow = false,
                const Formatter& formatter = {});  // else none for 0
  void SetValue(const std::string& value);

 private:
  eng::Part<eng::Label> _bonus{this, "bonus", eng::Optional}, _value{this, "value", eng::Optional},
      _label{this, "label", eng::Optional};
};
}  // namespace Quarnel::Menu
