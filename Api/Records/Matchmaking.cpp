/*
 * Gives each matchmaking record its table: which members travel, under what name, and which are
 * required or kept out of the log. The order within each FIELDS is that of the struct in the
 * header.
 */
#include "Api/Records/Matchmaking.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(SearchMatchTaskDto) {
  FIELD(TankId);
  FIELD(Type);
  FIELD(StartedAt, Required);
  FIELD(NetworkVersion, Required);
  FIELD(DurationSeconds);
  FIELD(RoomSize);
  FIELD(GroupPreview);
}
FIELDS(GameAddress) {
  // Together with PlayerId this is enough to enter the match, so both are kept out of printed
  // records.
  FIELD(Connections, Required, Unlogged);
  FIELD(PlayerId, Required, Unlogged);
  FIELD(NetworkVersion, Required);
}
FIELDS(MatchmakingStateDto) {
  FIELD(RequestId);
  FIELD(State);
  FIELD(Search);
  FIELD(Game);
  FIELD(Result);
  FIELD(CancelCause);
  // Takes its place in the layout but gets no row in the table, so it is neither sent nor
  // compared.
  LOCAL_FIELD(CreatedAt);
}
FIELDS(SearchMatchRequestDto) {
  FIELD(TankId);
  FIELD(Type, Required);
  FIELD(Bid, Required);
  FIELD(NetworkVersion);
}
FIELDS(MatchInfoDto) {
  FIELD(Enabled);
  FIELD(GroupSize);
  FIELD(TeamsCount);
  FIELD(RequireRealTank);
  FIELD(RequireFuel);
  FIELD(FuelCost);
  FIELD(RequireDurability);
  // The wire name doesn't follow from the member's name here, so it is given outright.
  FIELD(TankTemplate, Wire{"tank_prefab"});
  FIELD(Bids);
  FIELD(RequireBid);
  FIELD(ClientDescription);
  FIELD(FreeTankSupport);
}
FIELDS(MatchTypeInfoDto) {
  FIELD(MatchType, Required);
  FIELD(Info, Required);
}
FIELDS(MatchTypesDto) { FIELD(Values, Required); }
FIELDS(MatchmakingDetailItemDto) {
  FIELD(MatchType, Required);
  FIELD(Bid, Required);
  FIELD(NetworkVersion);
  FIELD(ActiveRooms);
  FIELD(PlayersInGame);
  FIELD(PlayersInSearch);
}
FIELDS(MatchmakingLobbyDetailsDto) { FIELD(Items, Required); }
FIELDS(SearchMatchTaskUpdateDto) {
  FIELD(RoomSize);
  FIELD(GroupPreview);
}
FIELDS(GameConnectionInfo) {
  FIELD(Urls, Required, Unlogged);
  FIELD(NetworkVersion);
}
}  // namespace Quarnel::Api
