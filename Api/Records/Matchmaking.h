// Match types, the search for a match, and where it is played.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/MatchResult.h"
#include "Api/Records/Social.h"
#include "Api/Records/StaticData.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct SearchMatchTaskDto {
  RECORD(SearchMatchTaskDto);
  FIELD(Text, TankId);
  FIELD(Text, Type);
  FIELD(DateTime, StartedAt, Required);
  FIELD(std::int32_t, NetworkVersion, Required);
  FIELD(Optional<std::int32_t>, DurationSeconds);
  FIELD(Optional<std::int32_t>, RoomSize);
  FIELD(Optional<GroupPreviewDto>, GroupPreview);
};

// Whoever knows it can enter the match in the player's place.
struct GameAddress {
  RECORD(GameAddress);
  FIELD(List<Text>, Connections, Required, Unlogged);
  FIELD(Text, PlayerId, Required, Unlogged);
  FIELD(std::int32_t, NetworkVersion, Required);
};

struct MatchmakingStateDto {
  RECORD(MatchmakingStateDto);
  FIELD(Text, RequestId);
  FIELD(Optional<MatchSearchState>, State);
  FIELD(Optional<SearchMatchTaskDto>, Search);
  FIELD(Optional<GameAddress>, Game);
  FIELD(Optional<MatchPlayerResult>, Result);
  FIELD(Text, CancelCause);
  Instant CreatedAt = eng::now();  // `Search.DurationSeconds` counts up to here
};

struct SearchMatchRequestDto {
  RECORD(SearchMatchRequestDto);
  FIELD(Text, TankId);
  FIELD(Text, Type, Required);
  FIELD(Decimal, Bid, Required);
  FIELD(std::int32_t, NetworkVersion);
};

struct MatchInfoDto {
  RECORD(MatchInfoDto);
  FIELD(bool, Enabled);
  FIELD(std::int32_t, GroupSize);
  FIELD(std::int32_t, TeamsCount);
  FIELD(bool, RequireRealTank);
  FIELD(bool, RequireFuel);
  FIELD(std::int32_t, FuelCost);
  FIELD(bool, RequireDurability);
  FIELD(Optional<TankTemplateDto>, TankTemplate, Wire{"tank_prefab"});
  FIELD(List<Decimal>, Bids);
  FIELD(bool, RequireBid);
  FIELD(Optional<MatchModeClientDescription>, ClientDescription);
  FIELD(bool, FreeTankSupport);
};

struct MatchTypeInfoDto {
  RECORD(MatchTypeInfoDto);
  FIELD(Text, MatchType, Required);
  FIELD(Optional<MatchInfoDto>, Info, Required);
};

struct MatchTypesDto {
  RECORD(MatchTypesDto);
  FIELD(List<Optional<MatchTypeInfoDto>>, Values, Required);
};

struct MatchmakingDetailItemDto {
  RECORD(MatchmakingDetailItemDto);
  FIELD(Text, MatchType, Required);
  FIELD(Decimal, Bid, Required);
  FIELD(std::int32_t, NetworkVersion);
  FIELD(std::int32_t, ActiveRooms);
  FIELD(std::int32_t, PlayersInGame);
  FIELD(std::int32_t, PlayersInSearch);
};

struct MatchmakingLobbyDetailsDto {
  RECORD(MatchmakingLobbyDetailsDto);
  FIELD(List<Optional<MatchmakingDetailItemDto>>, Items, Required);
};

struct SearchMatchTaskUpdateDto {
  RECORD(SearchMatchTaskUpdateDto);
  FIELD(Optional<std::int32_t>, RoomSize);
  FIELD(Optional<GroupPreviewDto>, GroupPreview);
};

struct GameConnectionInfo {
  RECORD(GameConnectionInfo);
  FIELD(List<Text>, Urls, Required, Unlogged);
  FIELD(std::int32_t, NetworkVersion);
};
}  // namespace Quarnel::Api
