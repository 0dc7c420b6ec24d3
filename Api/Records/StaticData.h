// Data that is the same for all players: settings, regions, match modes and the terms of wallet operations.
#pragma once
#include "Api/Records/Record.h"

namespace Quarnel::Api {
struct RatingScalePair {
  RECORD;
  std::int32_t Rating = 0;
  float Scale = 0;
};

struct ClientStaticData {
  RECORD;
  Text BuyTankUrl;
  bool WalletEnabled = false;
  List<Optional<RatingScalePair>> RankRatings;
  float MatchCommission = 0;
  std::int32_t ShowTankPurchaseNotificationAfterBattles = 0;
  Map<Text> TxUrls;
};

struct ClientVersionDto {
  RECORD;
  Text LatestVersion;
};

struct ClientGameServerInfoDto {
  RECORD;
  Text Region;
  Text PingUrl;
  std::int32_t Priority = 0;
  std::int32_t Load = 0;
};

PAGE(PageDtoClientGameServerInfoDto, ClientGameServerInfoDto);
struct ClientConnectionInfoDto {
  RECORD;
  Text Address;
  Optional<std::int32_t> PingAvr;
};

struct MatchModeClientDescription {
  RECORD;
  bool Group = false;
  Text ParentGroup;
  Text DisplayName;
  Text Term;
  Text Image;
  bool Visible = false;
  bool Locked = false;
};

struct CurrencyPair {
  RECORD;
  std::int32_t Code = 0;
  Text DisplayName;
};

struct WalletOperationData {
  RECORD;
  Optional<Decimal> Min;
  Optional<Decimal> Max;
  float Commission = 0;
  Decimal Fee;
  Optional<float> ConvertRatio;
};

struct WalletOperationConfig {
  RECORD;
  Text Status;
  Optional<Api::CurrencyPair> CurrencyPair;
  Optional<WalletOperationData> Data;
  Text Fingerprint;
};

struct WalletOperationsConfigs {
  RECORD;
  Optional<WalletOperationConfig> Deposit;
  Optional<WalletOperationConfig> Withdrawal;
  List<Optional<WalletOperationConfig>> Convert;
};
}  // namespace Quarnel::Api
