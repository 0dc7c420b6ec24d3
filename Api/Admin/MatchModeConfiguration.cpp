#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(GSCaptureFlagSettings) {
  FIELD(AdditionTime);
  FIELD(FlagsForWin);
}
FIELDS(GSCaptureBaseSettings) {
  FIELD(AdditionTime);
  FIELD(BaseHealth);
  FIELD(TeamRespawnCount);
}
FIELDS(BucketGrade) {
  FIELD(Level, Required);
  FIELD(Value);
  FIELD(Range);
  FIELD(BucketMin);
}
FIELDS(GroupByConfig) {
  FIELD(GrowPeriod, Required);
  FIELD(Grades, Required);
  FIELD(Property, Required);
}
FIELDS(MatchRatingConfig) {
  FIELD(EntryCost, Required);
  FIELD(ForPosition, Required);
  FIELD(PerKill);
  FIELD(PerSupport);
}
FIELDS(MatchExpConfig) {
  FIELD(PerKill);
  FIELD(ForPosition, Required);
  FIELD(ForParticipation);
}
FIELDS(MatchGoldRewardConfig) {
  FIELD(PerLeague, Required);
  FIELD(PerKill, Required);
}
FIELDS(MatchModeBotConfig) {
  FIELD(Enabled);
  FIELD(DelaySeconds);
}
FIELDS(MatchModeConfig) {
  FIELD(Enabled);
  FIELD(Maps);
  FIELD(BonusBlacklist);
  FIELD(GroupSize);
  FIELD(RequireRealTank);
  FIELD(FreeTankSupport);
  FIELD(RequireFuel);
  FIELD(FuelCost);
  FIELD(RequireDurability);
  FIELD(TankTemplate, Wire{"tank_prefab"});
  FIELD(Bids);
  FIELD(RequireBid);
  FIELD(Tasks);
  FIELD(CaptureFlagSettings);
  FIELD(CaptureBaseSettings);
  FIELD(TeamsCount);
  FIELD(MatchMode, Required);
  FIELD(TankStats);
  FIELD(UserStats);
  FIELD(GroupBy);
  FIELD(LimitedExp);
  FIELD(GoldRewardByDeposit);
  FIELD(UseRating);
  FIELD(RatingForUser);
  FIELD(RatingConfig);
  FIELD(Exp);
  FIELD(ExpConfig);
  FIELD(GoldRewardConfig);
  FIELD(BotConfig, Required);
  FIELD(_Client, Required);
  FIELD(CrossModes, Required);
}
}  // namespace Quarnel::Api
