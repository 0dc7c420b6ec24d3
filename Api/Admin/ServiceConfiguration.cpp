#include "Api/Admin/ServiceConfiguration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(AccessTokenConfigurationApp) { FIELD(Expiration); }
FIELDS(AppleSignInConfig) {
  FIELD(ClientId);
  FIELD(TeamId);
  FIELD(KeyId);
  FIELD(CertificatePath);
  FIELD(CertificateContent, Hidden);
}
FIELDS(GooglePlayGamesConfig) {
  FIELD(ClientId);
  FIELD(ClientSecret, Hidden);
}
FIELDS(ClientStaticDataConfig) {
  FIELD(BuyTankUrl, Required);
  FIELD(WalletEnabled);
  FIELD(ShowTankPurchaseNotificationAfterBattles);
  FIELD(TxUrls, Required);
}
FIELDS(ClientVersionConfiguration) { FIELD(LatestVersion, Required); }
FIELDS(ManagedTaskDto) {
  FIELD(Name);
  FIELD(Enabled);
  FIELD(TriggerName);
  FIELD(TriggerArgs);
  FIELD(ActionName);
  FIELD(ActionArgs);
}
FIELDS(GameServerConfiguration) {
  FIELD(Maps);
  FIELD(BonusBlacklist);
  FIELD(RoomTimings);
  FIELD(RoomCloseDelaySeconds);
  FIELD(TankTemplate, Required, Wire{"tank_prefab"});
  FIELD(Tasks);
}
FIELDS(GameServerInstanceConfiguration) {
  FIELD(ServiceUrl, Required);
  FIELD(ApiKey, Hidden);
  FIELD(GameUrls, Required);
  FIELD(Enabled);
  FIELD(Priority);
  FIELD(Region);
}
FIELDS(TaskStatusDto) {
  FIELD(InProgress, Required);
  FIELD(Completed);
  FIELD(StartedAt);
  FIELD(CompletedAt);
  FIELD(Duration);
  FIELD(EstimateDuration);
  FIELD(Failed);
  FIELD(FailMessage);
  FIELD(TotalCount, Required);
  FIELD(ProcessedCount, Required);
}
}  // namespace Quarnel::Api
