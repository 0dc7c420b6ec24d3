#include "Menu.Runtime/Matchmaking/Reward/RewardCard.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(RewardCard, eng::Component) {}

void RewardCard::Show(const RewardData& data) {
  SetBonus(data.Bonus.value_or(0), data.Bonus.has_value());
  SetValue(std::to_string(data.Value));
  if (_label)
    _label->text = data.Label;
}
void RewardCard::SetBonus(const eng::Decimal& value, bool alwaysShow, const Formatter& formatter) {
  if (!_bonus)
    return;
  const bool shown = value != 0 || alwaysShow;
  const std::string text = !shown ? "" : formatter ? formatter(value) : FormatCurrencyValue(value, 0);
  _bonus->text = shown && value >= 0 ? "+" + text : text;
  if (shown)
    _bonus->colour = eng::themed(value < 0 ? "coral" : "mint");
}
void RewardCard::SetValue(const std::string& value) {
  if (_value)
    _value->text = value;
}
}  // namespace Quarnel::Menu
