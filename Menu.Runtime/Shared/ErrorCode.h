// The codes with which the backend refuses something; its message is "code:details for developers".
#pragma once
#include <string_view>

namespace Quarnel::Menu {
// Gives each refusal of the backend a named constant that holds its text, so that callers compare
// with a constant and not with a literal. The constants are objects of the same type, reached as
// members of it.
struct ErrorCode {
  const std::string_view Term;

  // Only declared here, since the type is still incomplete inside its own braces and can't have a
  // constexpr object of itself. Each new code needs a name here and a definition below.
  static const ErrorCode userNotFound, noEnoughMoney, authCodeNotFoundOrExpired, matchAnotherSearchInProgress,
      matchInGame, matchTypeNotSupported, tankNotFound, notHaveBoosters, notHaveEnergy, nextPerkNotConsumed,
      nextPerkNotAvailable, notHaveEnergyRestoreAttempts, passwordNotMatch, notHaveDurability;
};
// Being inline, these definitions may stand in a header that many sources include. `Term` views a
// literal, which lives as long as the program.
inline constexpr ErrorCode ErrorCode::userNotFound{"user_not_found"};
inline constexpr ErrorCode ErrorCode::noEnoughMoney{"no_enough_money"};
inline constexpr ErrorCode ErrorCode::authCodeNotFoundOrExpired{"auth_code_not_found_or_expired"};
inline constexpr ErrorCode ErrorCode::matchAnotherSearchInProgress{"match_another_search_in_progress"};
inline constexpr ErrorCode ErrorCode::matchInGame{"match_in_game"};
inline constexpr ErrorCode ErrorCode::matchTypeNotSupported{"match_type_not_supported"};
inline constexpr ErrorCode ErrorCode::tankNotFound{"tank_not_found"};
inline constexpr ErrorCode ErrorCode::notHaveBoosters{"not_have_boosters"};
inline constexpr ErrorCode ErrorCode::notHaveEnergy{"not_have_energy"};
inline constexpr ErrorCode ErrorCode::nextPerkNotConsumed{"next_perk_not_consumed"};
inline constexpr ErrorCode ErrorCode::nextPerkNotAvailable{"next_perk_not_available"};
inline constexpr ErrorCode ErrorCode::notHaveEnergyRestoreAttempts{"not_have_energy_restore_attempts"};
inline constexpr ErrorCode ErrorCode::passwordNotMatch{"password_not_match"};
inline constexpr ErrorCode ErrorCode::notHaveDurability{"not_have_durability"};
}  // namespace Quarnel::Menu
