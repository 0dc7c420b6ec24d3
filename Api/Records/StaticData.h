// What is the same for all players: settings, regions, match modes and the terms of wallet operations.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct RatingScalePair {
  RECORD(RatingScalePair);
  FIELD(std::int32_t, Rating, Required);
  FIELD(float, Scale, Required);
};

struct ClientStaticData {
  RECORD(ClientStaticData);
  FIELD(Text, BuyTankUrl, Required);
  FIELD(bool, WalletEnabled);
  FIELD(List<Optional<RatingScalePair>>, RankRatings, Required);
  FIELD(float, MatchCommission);
  FIELD(std::int32_t, ShowTankPurchaseNotificationAfterBattles);
  FIELD(Map<Text>, TxUrls, Required);
};

struct ClientVersionDto {
  RECORD(ClientVersionDto);
  FIELD(Text, LatestVersion, Required);
};

struct ClientGameServerInfoDto {
  RECORD(ClientGameServerInfoDto);
  FIELD(Text, Region);
  FIELD(Text, PingUrl, Required);
  FIELD(std::int32_t, Priority, Required);
  FIELD(std::int32_t, Load, Required);
};

PAGE(PageDtoClientGameServerInfoDto, ClientGameServerInfoDto);
struct ClientConnectionInfoDto {
  RECORD(ClientConnectionInfoDto);
  FIELD(Text, Address);
  FIELD(Optional<std::int32_t>, PingAvr);
};

struct MatchModeClientDescription {
  RECORD(MatchModeClientDescription);
  FIELD(bool, Group);
  FIELD(Text, ParentGroup);
  FIELD(Text, DisplayName);
  FIELD(Text, Term);
  FIELD(Text, Image);
  FIELD(bool, Visible);
  FIELD(bool, Locked);
};

struct CurrencyPair {
  RECORD(CurrencyPair);
  FIELD(std::int32_t, Code, Required);
  FIELD(Text, DisplayName, Required);
};

struct WalletOperationData {
  RECORD(WalletOperationData);
  FIELD(Optional<Decimal>, Min);
  FIELD(Optional<Decimal>, Max);
  FIELD(float, Commission);
  FIELD(Decimal, Fee, Required);
  FIELD(Optional<float>, ConvertRatio);
};

struct WalletOperationConfig {
  RECORD(WalletOperationConfig);
  FIELD(Text, Status, Required);
  FIELD(Optional<Api::CurrencyPair>, CurrencyPair);
  FIELD(Optional<WalletOperationData>, Data);
  FIELD(Text, Fingerprint, Required);
};

struct WalletOperationsConfigs {
  RECORD(WalletOperationsConfigs);
  FIELD(Optional<WalletOperationConfig>, Deposit, Required);
  FIELD(Optional<WalletOperationConfig>, Withdrawal, Required);
  FIELD(List<Optional<WalletOperationConfig>>, Convert, Required);
};
}  // namespace Quarnel::Api
