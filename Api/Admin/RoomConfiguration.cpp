#include "Api/Admin/RoomConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(GSRoomTimings) {
  FIELD(DelayWaitOtherUsers);
  FIELD(InvincibilityTimeBeforeGameTimer);
  FIELD(MainGameTimer);
}
FIELDS(MatchGroupConfig) {
  FIELD(GroupSize);
  FIELD(AcceptInviteDurationSeconds);
}
FIELDS(SearchRangeDto) {
  FIELD(GroupMin, Required);
  FIELD(GroupMax, Required);
  FIELD(ValueMin);
  FIELD(Value, Required);
  FIELD(ValueMax);
}
FIELDS(RankRatingRow) {
  FIELD(Rank, Required);
  FIELD(Rating, Required);
  FIELD(Limit, Required);
}
FIELDS(FreeTankConfiguration) {
  FIELD(Enabled);
  FIELD(Template, Required, Wire{"prefab"});
}
}  // namespace Quarnel::Api
