// Settings of the backend's own services.
#pragma once
#include "Api/Admin/RoomConfiguration.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct AccessTokenConfigurationApp {
  RECORD;
  std::int32_t Expiration = 0;
};

struct AppleSignInConfig {
  RECORD;
  Text ClientId;
  Text TeamId;
  Text KeyId;
  Text CertificatePath;
  Text CertificateContent;
};

struct GooglePlayGamesConfig {
  RECORD;
  Text ClientId;
  Text ClientSecret;
};

struct ClientStaticDataConfig {
  RECORD;
  Text BuyTankUrl;
  bool WalletEnabled = false;
  std::int32_t ShowTankPurchaseNotificationAfterBattles = 0;
  Map<Text> TxUrls;
};

struct ClientVersionConfiguration {
  RECORD;
  Text LatestVersion;
};

struct ManagedTaskDto {
  RECORD;
  Text Name;
  bool Enabled = false;
  Text TriggerName;
  Any TriggerArgs;
  Text ActionName;
  Any ActionArgs;
};

struct GameServerConfiguration {
  RECORD;
  List<Text> Maps;
  List<Text> BonusBlacklist;
  Optional<GSRoomTimings> RoomTimings;
  Optional<std::int32_t> RoomCloseDelaySeconds;
  Optional<TankTemplateDto> TankTemplate;
  List<Optional<ManagedTaskDto>> Tasks;
};

struct GameServerInstanceConfiguration {
  RECORD;
  Text ServiceUrl;
  Text ApiKey;
  List<Text> GameUrls;
  bool Enabled = false;
  std::int32_t Priority = 0;
  Text Region;
};

struct TaskStatusDto {
  RECORD;
  bool InProgress = false;
  Optional<bool> Completed;
  Optional<DateTime> StartedAt;
  Optional<DateTime> CompletedAt;
  Text Duration;
  Text EstimateDuration;
  Optional<bool> Failed;
  Text FailMessage;
  std::int32_t TotalCount = 0;
  std::int32_t ProcessedCount = 0;
};
}  // namespace Quarnel::Api
