// Rules that match, menu and data systems share.
#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Quarnel::Common {
// Team 0 means no team: such a tank is everybody's foe.
inline bool IsSameTeam(int team1, int team2) { return team1 == team2 && team1 != 0; }

// Whether a group of this size fits into one team of a match type. `matchInfo`: an optional record.
template <class MatchInfo>
bool HaveGroupRequirements(const MatchInfo& matchInfo, int currentGroupSize) {
  return currentGroupSize < 2 ||
         (matchInfo && matchInfo->TeamsCount > 1 && matchInfo->GroupSize / matchInfo->TeamsCount >= currentGroupSize);
}

// Lets only bought tanks pass, for match types that take no free ones.
inline constexpr auto NotFreeTankFilter = [](const auto& tank) { return tank && !tank->IsFree; };

template <class Booster>
std::string BoosterTypeToString(Booster type) {  // the backend's word; empty for no booster
  return type > Booster::None && type <= Booster::TransparentBullets ? WireText(type) : "";
}
inline std::string NormalizeCurrencyName(std::string value) { return value == "gold" ? "zelt" : std::move(value); }

// Takes over what an event carries; tells whether it carried it.
//
//   changed |= TryUpdate(tank.Durability, event.Durability);
template <class Field, class T>
bool TryUpdate(Field& field, const std::optional<T>& value) {
  if (value)
    field = *value;
  return value.has_value();
}

// A list, and behind it another one or a single item.
template <class T>
std::vector<T> Concat(std::vector<T> source, const std::vector<std::type_identity_t<T>>& target) {
  source.insert(source.end(), target.begin(), target.end());
  return source;
}
template <class T>
std::vector<T> Concat(std::vector<T> source, std::type_identity_t<T> target) {
  source.push_back(std::move(target));
  return source;
}
}  // namespace Quarnel::Common
