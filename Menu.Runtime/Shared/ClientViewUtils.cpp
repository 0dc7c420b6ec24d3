/*
 * Writes numbers as text for screens and gives the order in which tanks are listed. The texts
 * start from the grouped form of a decimal, then zeros are cut or added at its end.
 */
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
std::string ToStringFormat(int value) { return eng::Decimal(value).grouped(0); }

std::string TrimTrailingZeros(std::string value) {
  if (value.find('.') == value.npos)
    return value;
  // Only a text with a point gets here, since "100" would lose its zeros; "2.00" becomes "2." and
  // then "2".
  value.erase(value.find_last_not_of('0') + 1);
  if (value.ends_with('.'))
    value.pop_back();
  return value;
}
std::string FormatCurrencyValue(const eng::Decimal& value, int minDigits, int maxDigits) {
  constexpr int kFinest = 6;
  if (minDigits < 0)
    return TrimTrailingZeros(value.grouped(kFinest));
  if (minDigits == 0)
    return value.grouped(0);
  std::string text = value.grouped(maxDigits);
  // The length with exactly `minDigits` after the point: for "1.500000" and 2 it is 4, which
  // leaves "1.50".
  const std::size_t shortest = text.find('.') + 1 + static_cast<std::size_t>(minDigits);
  while (text.size() > shortest && text.ends_with('0'))
    text.pop_back();
  return text.append(shortest > text.size() ? shortest - text.size() : 0, '0');
}
eng::Decimal BalanceInHundredths(const eng::Decimal& balance) {
  const eng::Decimal hundredth = eng::Decimal(1) / 100, near = balance.rounded(2);
  // Rounding may go up, and then one hundredth is taken off: 1.239 gives 1.24, then 1.23.
  return near > balance ? near - hundredth : near;
}
std::string NormalizeStat(int rawStatValue, bool percent) {
  std::string text = ToStringFormat(rawStatValue / 1000);
  // The last digit is dropped, and the two-digit format keeps a leading zero: 1050 gives ".05",
  // 1200 gives ".20" and then ".2".
  if (const int hundredths = rawStatValue % 1000 / 10; hundredths != 0)
    text += TrimTrailingZeros(fmt::format(".{:02}", hundredths));
  return percent ? text + "%" : text;
}

std::string RarityName(int rarity) {
  constexpr const char* kNames[] = {"common", "rare", "legendary"};
  return kNames[std::clamp(rarity, 0, 2)];
}
bool TankDtoComparer::operator()(const eng::Shared<Api::TankDto>& x, const eng::Shared<Api::TankDto>& y) const {
  // Two empty pointers compare as equal, as sorting requires.
  if (!x || !y)
    return x && !y;
  if (x->IsFree != y->IsFree)
    return y->IsFree;
  return x->Rarity != y->Rarity ? x->Rarity > y->Rarity : x->UniqueId < y->UniqueId;
}
}  // namespace Quarnel::Menu
