// All settings of one match mode.
#pragma once
#include "Api/Admin/GSMatchMode.h"
#include "Api/Admin/ServiceConfiguration.h"
#include "Api/Records/StaticData.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct GSCaptureFlagSettings {
  RECORD(GSCaptureFlagSettings);
  FIELD(Optional<std::int32_t>, AdditionTime);
  FIELD(Optional<std::int32_t>, FlagsForWin);
};

struct GSCaptureBaseSettings {
  RECORD(GSCaptureBaseSettings);
  FIELD(Optional<std::int32_t>, AdditionTime);
  FIELD(Optional<std::int32_t>, BaseHealth);
  FIELD(Optional<std::int32_t>, TeamRespawnCount);
};

struct BucketGrade {
  RECORD(BucketGrade);
  FIELD(std::int32_t, Level, Required);
  FIELD(Optional<std::int32_t>, Value);
  FIELD(Optional<std::int32_t>, Range);
  FIELD(Optional<std::int32_t>, BucketMin);
};

struct GroupByConfig {
  RECORD(GroupByConfig);
  FIELD(Text, GrowPeriod, Required);
  FIELD(List<Optional<BucketGrade>>, Grades, Required);
  FIELD(Text, Property, Required);
};

struct MatchRatingConfig {
  RECORD(MatchRatingConfig);
  FIELD(List<std::int32_t>, EntryCost, Required);
  FIELD(List<std::int32_t>, ForPosition, Required);
  FIELD(std::int32_t, PerKill);
  FIELD(std::int32_t, PerSupport);
};

struct MatchExpConfig {
  RECORD(MatchExpConfig);
  FIELD(std::int32_t, PerKill);
  FIELD(List<std::int32_t>, ForPosition, Required);
  FIELD(std::int32_t, ForParticipation);
};

struct MatchGoldRewardConfig {
  RECORD(MatchGoldRewardConfig);
  FIELD(List<Decimal>, PerLeague, Required);
  FIELD(Decimal, PerKill, Required);
};

struct MatchModeBotConfig {
  RECORD(MatchModeBotConfig);
  FIELD(bool, Enabled);
  FIELD(std::int32_t, DelaySeconds);
};

struct MatchModeConfig {
  RECORD(MatchModeConfig);
  FIELD(bool, Enabled);
  FIELD(List<Text>, Maps);
  FIELD(List<Text>, BonusBlacklist);
  FIELD(std::int32_t, GroupSize);
  FIELD(bool, RequireRealTank);
  FIELD(bool, FreeTankSupport);
  FIELD(bool, RequireFuel);
  FIELD(std::int32_t, FuelCost);
  FIELD(bool, RequireDurability);
  FIELD(Optional<TankTemplateDto>, TankTemplate, Wire{"tank_prefab"});
  FIELD(List<Decimal>, Bids);
  FIELD(bool, RequireBid);
  FIELD(List<Optional<ManagedTaskDto>>, Tasks);
  FIELD(Optional<GSCaptureFlagSettings>, CaptureFlagSettings);
  FIELD(Optional<GSCaptureBaseSettings>, CaptureBaseSettings);
  FIELD(std::int32_t, TeamsCount);
  FIELD(GSMatchMode, MatchMode, Required);
  FIELD(Text, TankStats);
  FIELD(Text, UserStats);
  FIELD(Optional<GroupByConfig>, GroupBy);
  FIELD(bool, LimitedExp);
  FIELD(bool, GoldRewardByDeposit);
  FIELD(bool, UseRating);
  FIELD(bool, RatingForUser);
  FIELD(Optional<MatchRatingConfig>, RatingConfig);
  FIELD(bool, Exp);
  FIELD(Optional<MatchExpConfig>, ExpConfig);
  FIELD(Optional<MatchGoldRewardConfig>, GoldRewardConfig);
  FIELD(Optional<MatchModeBotConfig>, BotConfig, Required);
  FIELD(Optional<MatchModeClientDescription>, _Client, Required);
  FIELD(List<Text>, CrossModes, Required);
};
}  // namespace Quarnel::Api
