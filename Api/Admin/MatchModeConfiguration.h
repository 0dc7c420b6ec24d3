// All settings of one match mode.
#pragma once
#include "Api/Admin/GSMatchMode.h"
#include "Api/Admin/ServiceConfiguration.h"
#include "Api/Records/StaticData.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct GSCaptureFlagSettings {
  RECORD;
  Optional<std::int32_t> AdditionTime;
  Optional<std::int32_t> FlagsForWin;
};

struct GSCaptureBaseSettings {
  RECORD;
  Optional<std::int32_t> AdditionTime;
  Optional<std::int32_t> BaseHealth;
  Optional<std::int32_t> TeamRespawnCount;
};

struct BucketGrade {
  RECORD;
  std::int32_t Level = 0;
  Optional<std::int32_t> Value;
  Optional<std::int32_t> Range;
  Optional<std::int32_t> BucketMin;
};

struct GroupByConfig {
  RECORD;
  Text GrowPeriod;
  List<Optional<BucketGrade>> Grades;
  Text Property;
};

struct MatchRatingConfig {
  RECORD;
  List<std::int32_t> EntryCost;
  List<std::int32_t> ForPosition;
  std::int32_t PerKill = 0;
  std::int32_t PerSupport = 0;
};

struct MatchExpConfig {
  RECORD;
  std::int32_t PerKill = 0;
  List<std::int32_t> ForPosition;
  std::int32_t ForParticipation = 0;
};

struct MatchGoldRewardConfig {
  RECORD;
  List<Decimal> PerLeague;
  Decimal PerKill;
};

struct MatchModeBotConfig {
  RECORD;
  bool Enabled = false;
  std::int32_t DelaySeconds = 0;
};

struct MatchModeConfig {
  RECORD;
  bool Enabled = false;
  List<Text> Maps;
  List<Text> BonusBlacklist;
  std::int32_t GroupSize = 0;
  bool RequireRealTank = false;
  bool FreeTankSupport = false;
  bool RequireFuel = false;
  std::int32_t FuelCost = 0;
  bool RequireDurability = false;
  Optional<TankTemplateDto> TankTemplate;
  List<Decimal> Bids;
  bool RequireBid = false;
  List<Optional<ManagedTaskDto>> Tasks;
  Optional<GSCaptureFlagSettings> CaptureFlagSettings;
  Optional<GSCaptureBaseSettings> CaptureBaseSettings;
  std::int32_t TeamsCount = 0;
  GSMatchMode MatchMode{};
  Text TankStats;
  Text UserStats;
  Optional<GroupByConfig> GroupBy;
  bool LimitedExp = false;
  bool GoldRewardByDeposit = false;
  bool UseRating = false;
  bool RatingForUser = false;
  Optional<MatchRatingConfig> RatingConfig;
  bool Exp = false;
  Optional<MatchExpConfig> ExpConfig;
  Optional<MatchGoldRewardConfig> GoldRewardConfig;
  Optional<MatchModeBotConfig> BotConfig;
  Optional<MatchModeClientDescription> _Client;
  List<Text> CrossModes;
};
}  // namespace Quarnel::Api
