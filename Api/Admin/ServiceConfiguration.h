// Settings of the backend's own services.
#pragma once
#include "Api/Admin/RoomConfiguration.h"
#include "Api/Records/TankParts.h"

namespace Quarnel::Api {
struct AccessTokenConfigurationApp {
  RECORD(AccessTokenConfigurationApp);
  FIELD(std::int32_t, Expiration);
};

struct AppleSignInConfig {
  RECORD(AppleSignInConfig);
  FIELD(Text, ClientId);
  FIELD(Text, TeamId);
  FIELD(Text, KeyId);
  FIELD(Text, CertificatePath);
  FIELD(Text, CertificateContent, Hidden);
};

struct GooglePlayGamesConfig {
  RECORD(GooglePlayGamesConfig);
  FIELD(Text, ClientId);
  FIELD(Text, ClientSecret, Hidden);
};

struct ClientStaticDataConfig {
  RECORD(ClientStaticDataConfig);
  FIELD(Text, BuyTankUrl, Required);
  FIELD(bool, WalletEnabled);
  FIELD(std::int32_t, ShowTankPurchaseNotificationAfterBattles);
  FIELD(Map<Text>, TxUrls, Required);
};

struct ClientVersionConfiguration {
  RECORD(ClientVersionConfiguration);
  FIELD(Text, LatestVersion, Required);
};

struct ManagedTaskDto {
  RECORD(ManagedTaskDto);
  FIELD(Text, Name);
  FIELD(bool, Enabled);
  FIELD(Text, TriggerName);
  FIELD(Any, TriggerArgs);
  FIELD(Text, ActionName);
  FIELD(Any, ActionArgs);
};

struct GameServerConfiguration {
  RECORD(GameServerConfiguration);
  FIELD(List<Text>, Maps);
  FIELD(List<Text>, BonusBlacklist);
  FIELD(Optional<GSRoomTimings>, RoomTimings);
  FIELD(Optional<std::int32_t>, RoomCloseDelaySeconds);
  FIELD(Optional<TankTemplateDto>, TankTemplate, Required, Wire{"tank_prefab"});
  FIELD(List<Optional<ManagedTaskDto>>, Tasks);
};

struct GameServerInstanceConfiguration {
  RECORD(GameServerInstanceConfiguration);
  FIELD(Text, ServiceUrl, Required);
  FIELD(Text, ApiKey, Hidden);
  FIELD(List<Text>, GameUrls, Required);
  FIELD(bool, Enabled);
  FIELD(std::int32_t, Priority);
  FIELD(Text, Region);
};

struct TaskStatusDto {
  RECORD(TaskStatusDto);
  FIELD(bool, InProgress, Required);
  FIELD(Optional<bool>, Completed);
  FIELD(Optional<DateTime>, StartedAt);
  FIELD(Optional<DateTime>, CompletedAt);
  FIELD(Text, Duration);
  FIELD(Text, EstimateDuration);
  FIELD(Optional<bool>, Failed);
  FIELD(Text, FailMessage);
  FIELD(std::int32_t, TotalCount, Required);
  FIELD(std::int32_t, ProcessedCount, Required);
};
}  // namespace Quarnel::Api
