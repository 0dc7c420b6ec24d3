/*
 * Builds ranked lists of tanks, users and kills from the player's account and the people in
 * Tables. Each call gathers all rows anew, has them ranked, and only then cuts out the page that
 * was asked for. So places and totals count the whole list, and the player's own rows are found
 * even when they are on another page.
 */
#include "Api/StandIn/Leaderboards.h"
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn {
// The rows with their places: the best first, and equal ones as they come.
template <class Row>
static std::vector<Row> Ranked(std::vector<Row> rows, std::int32_t Row::* by) {
  // Called twice: first it notes the order in which the rows came, then their final places.
  // Ratings 10, 30, 30 get 1, 2, 3, are sorted to 30 (2), 30 (3), 10 (1), and are numbered anew as
  // 1, 2, 3. So equal rows still have different places.
  const auto number = [&] {
    for (int position = 0; Row & row : rows)
      row.Position = ++position;
  };
  number();
  // This sort doesn't keep equal rows in order by itself, so the first numbering has to decide
  // between them.
  std::ranges::sort(
      rows, [&](const Row& a, const Row& b) { return a.*by != b.*by ? a.*by > b.*by : a.Position < b.Position; });
  number();
  return rows;
}

TankLeaderboardDto Leaderboards::TankLeaderboardGet(Optional<int> page, Optional<int> size) {
  std::vector<TankLeaderboardRowDto> rows;
  const auto add = [&](const Text& nickname, const std::string& userId, const TankDto& tank) {
    rows.push_back({.UserNickname = nickname,
                    .UserUniqueId = userId,
                    .TankName = tank.Name,
                    .TankShortName = tank.ShortName,
                    .TankUniqueId = tank.UniqueId,
                    .Rating = tank.Rating,
                    .Rank = tank.Rank});
  };
  // The player's free tanks are left out, so somebody with no other tank has no pinned rows.
  for (const OwnedTank& tank : _player.account.Tanks)
    if (const TankDto dto = _garage.Describe(tank); !dto.IsFree)
      add(_player.account.User.Nickname, _player.Id(), dto);
  for (const Tables::Person& person : Tables::people)
    add(person.nickname, person.id,
        _garage.Describe({.Id = "tank of " + person.id, .Design = person.tank, .Rating = person.tankRating}));
  const auto ranked = Ranked(std::move(rows), &TankLeaderboardRowDto::Rating);
  TankLeaderboardDto board{
      .Pinned = {{}}, .Rows = PartOf(ranked, page, size), .Total = static_cast<int>(ranked.size())};
  std::ranges::copy_if(ranked, std::back_inserter(*board.Pinned),
                       [&](const auto& row) { return row.UserUniqueId == _player.Id(); });
  return board;
}
UserLeaderboardDto Leaderboards::UserLeaderboardGet(Optional<int> page, Optional<int> size) {
  std::vector<UserLeaderboardRowDto> rows{{.UserNickname = _player.account.User.Nickname,
                                           .UserUniqueId = _player.Id(),
                                           .Rating = _player.account.User.Rating}};
  for (const Tables::Person& person : Tables::people)
    rows.push_back({.UserNickname = person.nickname, .UserUniqueId = person.id, .Rating = person.rating});
  const auto ranked = Ranked(std::move(rows), &UserLeaderboardRowDto::Rating);
  // The player's row went in above, so there is one to find.
  return {.Pinned = *std::ranges::find(ranked, Text(_player.Id()), &UserLeaderboardRowDto::UserUniqueId),
          .Rows = PartOf(ranked, page, size),
          .Total = static_cast<int>(ranked.size())};
}
UserStatsSliceDto Leaderboards::UserKillStatsGet(Optional<int> page, Optional<int> size) {
  const UserStatRowDto me{.Nickname = _player.account.User.Nickname, .Value = _player.AsOthersSee().Statistics->Kill};
  std::vector<UserStatRowDto> rows{me};
  for (const Tables::Person& person : Tables::people)
    rows.push_back({.Nickname = person.nickname, .Value = person.kills});
  const auto ranked = Ranked(std::move(rows), &UserStatRowDto::Value);
  // These rows carry no id. Should somebody share both the name and the kills, the player's row is
  // still found first, as it was put in first.
  return {.Rows = PartOf(ranked, page, size),
          .Me = *std::ranges::find_if(ranked,
                                      [&](const UserStatRowDto& row) {  // others may have the same name
                                        return row.Nickname == me.Nickname && row.Value == me.Value;
                                      }),
          .Total = static_cast<int>(ranked.size())};
}
}  // namespace Quarnel::Api::StandIn
