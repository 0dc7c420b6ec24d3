// Match types, the search for a match, and where it is played.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/MatchResult.h"
#include "Api/Records/Social.h"
#include "Api/Records/StaticData.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
// Most members may be empty: OfflineMatchmaking fills Type and StartedAt when a search begins, and
// from the next stage on only TankId and DurationSeconds.
struct SearchMatchTaskDto {
  RECORD;
  Text TankId;
  Text Type;
  DateTime StartedAt;
  std::int32_t NetworkVersion = 0;
  Optional<std::int32_t> DurationSeconds;
  Optional<std::int32_t> RoomSize;
  Optional<GroupPreviewDto> GroupPreview;
};

// Secret: anybody who knows it can enter the match in the player's place.
struct GameAddress {
  RECORD;
  List<Text> Connections;
  Text PlayerId;
  std::int32_t NetworkVersion = 0;
};

// Which parts are filled goes with State. In OfflineMatchmaking Search is there from Search to
// Completed, Game only in the Game stage and Result only in Completed.
struct MatchmakingStateDto {
  RECORD;
  Text RequestId;
  // Empty until something is stored. Comparing an empty optional with a stage gives false, so no
  // check is needed before that.
  Optional<MatchSearchState> State;
  Optional<SearchMatchTaskDto> Search;
  Optional<GameAddress> Game;
  Optional<MatchPlayerResult> Result;
  Text CancelCause;
  Instant CreatedAt = eng::now();  // `Search.DurationSeconds` counts up to here
};

struct SearchMatchRequestDto {
  RECORD;
  Text TankId;
  Text Type;
  Decimal Bid;
  std::int32_t NetworkVersion = 0;
};

struct MatchInfoDto {
  RECORD;
  bool Enabled = false;
  std::int32_t GroupSize = 0;
  std::int32_t TeamsCount = 0;
  bool RequireRealTank = false;
  bool RequireFuel = false;
  std::int32_t FuelCost = 0;
  bool RequireDurability = false;
  Optional<TankTemplateDto> TankTemplate;
  // The items are plain values, not optionals, so a null among them is an error when the list is
  // read.
  List<Decimal> Bids;
  bool RequireBid = false;
  Optional<MatchModeClientDescription> ClientDescription;
  bool FreeTankSupport = false;
};

struct MatchTypeInfoDto {
  RECORD;
  Text MatchType;
  Optional<MatchInfoDto> Info;
};

struct MatchTypesDto {
  RECORD;
  // Both the list and each item may be missing; Present walks over those that are there.
  List<Optional<MatchTypeInfoDto>> Values;
};

struct MatchmakingDetailItemDto {
  RECORD;
  Text MatchType;
  Decimal Bid;
  std::int32_t NetworkVersion = 0;
  std::int32_t ActiveRooms = 0;
  std::int32_t PlayersInGame = 0;
  std::int32_t PlayersInSearch = 0;
};

struct MatchmakingLobbyDetailsDto {
  RECORD;
  List<Optional<MatchmakingDetailItemDto>> Items;
};

// Repeats two members of SearchMatchTaskDto. An empty one doesn't tell whether the backend sent
// null or left it out.
struct SearchMatchTaskUpdateDto {
  RECORD;
  Optional<std::int32_t> RoomSize;
  Optional<GroupPreviewDto> GroupPreview;
};

// Has the addresses but no player id, unlike GameAddress; in UserEventDataMatchmaking the id
// stands beside it.
struct GameConnectionInfo {
  RECORD;
  List<Text> Urls;
  std::int32_t NetworkVersion = 0;
};
}  // namespace Quarnel::Api
