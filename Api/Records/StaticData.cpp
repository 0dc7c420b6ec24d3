#include "Api/Records/StaticData.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(RatingScalePair) {
  FIELD(Rating, Required);
  FIELD(Scale, Required);
}
FIELDS(ClientStaticData) {
  FIELD(BuyTankUrl, Required);
  FIELD(WalletEnabled);
  FIELD(RankRatings, Required);
  FIELD(MatchCommission);
  FIELD(ShowTankPurchaseNotificationAfterBattles);
  FIELD(TxUrls, Required);
}
FIELDS(ClientVersionDto) { FIELD(LatestVersion, Required); }
FIELDS(ClientGameServerInfoDto) {
  FIELD(Region);
  FIELD(PingUrl, Required);
  FIELD(Priority, Required);
  FIELD(Load, Required);
}
PAGE_FIELDS(PageDtoClientGameServerInfoDto)
FIELDS(ClientConnectionInfoDto) {
  FIELD(Address);
  FIELD(PingAvr);
}
FIELDS(MatchModeClientDescription) {
  FIELD(Group);
  FIELD(ParentGroup);
  FIELD(DisplayName);
  FIELD(Term);
  FIELD(Image);
  FIELD(Visible);
  FIELD(Locked);
}
FIELDS(CurrencyPair) {
  FIELD(Code, Required);
  FIELD(DisplayName, Required);
}
FIELDS(WalletOperationData) {
  FIELD(Min);
  FIELD(Max);
  FIELD(Commission);
  FIELD(Fee, Required);
  FIELD(ConvertRatio);
}
FIELDS(WalletOperationConfig) {
  FIELD(Status, Required);
  FIELD(CurrencyPair);
  FIELD(Data);
  FIELD(Fingerprint, Required);
}
FIELDS(WalletOperationsConfigs) {
  FIELD(Deposit, Required);
  FIELD(Withdrawal, Required);
  FIELD(Convert, Required);
}
}  // namespace Quarnel::Api
