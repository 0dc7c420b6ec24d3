// Users as the backend stores and changes them.
#pragma once
#include "Api/Admin/TankLevels.h"
#include "Api/Records/Enumerations.h"

namespace Quarnel::Api {
struct UserEntity {
  RECORD;
  Optional<std::int32_t> Id;
  Text Email;
  Optional<std::int32_t> Status;
  Text Password;
  Text SubId;
  Optional<std::int32_t> TrackingId;
  Text CountryCode;
  Text TimeZone;
  Text UniqueId;
  Text Nickname;
  Text NicknameNotUnique;
  Optional<DateTime> Dttm;
  Optional<DateTime> UpdatedAt;
  Decimal Gold;
  Decimal Usd;
  std::int32_t BoosterImproveDamage = 0;
  std::int32_t BoosterMicroStun = 0;
  std::int32_t BoosterSlowdown = 0;
  std::int32_t BoosterTransparentBullets = 0;
  std::int32_t Rating = 0;
  Optional<std::int64_t> _Version;
  bool Qa = false;
  Map<Optional<TankStatistic>> Statistics;
  Map<Optional<TankStatistic>> FreeTankStatistics;
  Text SocialDiscord;
  Text SocialTelegram;
  Text SocialTwitter;
  Text SocialFacebook;
  Text GpgPlayerId;
  Text ApplePlayerId;
  Text DevicePlayerId;
  Text Region;
};

struct UserPatchRequest {
  RECORD;
  Text UniqueId;
  Text Email;
  Text EthAccount;
  Text CountryCode;
  Text TimeZone;
  Text Nickname;
  Text NicknameNotUnique;
  Optional<std::int32_t> BoosterImproveDamage;
  Optional<std::int32_t> BoosterMicroStun;
  Optional<std::int32_t> BoosterSlowdown;
  Optional<std::int32_t> BoosterTransparentBullets;
  Optional<bool> Dev;
  Optional<std::int32_t> Status;
  Text SocialDiscord;
  Text SocialTelegram;
  Text SocialTwitter;
  Text SocialFacebook;
  Text Country;
  Text GpgPlayerId;
  Text ApplePlayerId;
  Text DevicePlayerId;
  Text Region;
  List<Text> RemoveLoginMethods;
};

struct RegisterUserCommand {
  RECORD;
  Text Nickname;
  Text Password;
  Text Email;
  Text CountryCode;
  bool Dev = false;
  Text EthAccount;
  Text SocialDiscord;
  Text SocialTelegram;
  Text SocialTwitter;
  Text SocialFacebook;
  Text Ip;
  Text UserAgent;
};

struct ChangeBalanceRequest {
  RECORD;
  Text UserId;
  Decimal Change;
  Text Cause;
};

struct ChangeUserBoosterRequest {
  RECORD;
  std::int32_t UserId = 0;
  BoosterType Type{};
  std::int32_t Change = 0;
  Decimal Price;
};

struct UserTransactionType {
  RECORD;
  Text Value;
};

struct CurrencyType {
  RECORD;
  Text Value;
};

struct UserBalanceHistoryEntity {
  RECORD;
  Optional<std::int64_t> Id;
  std::int32_t UserId = 0;
  Optional<UserTransactionType> TransactionType;
  Optional<Api::CurrencyType> CurrencyType;
  Decimal Amount;
  Decimal ValueAfter;
  DateTime Dttm;
  bool Confirmed = false;
  Map<Any> Receipt;
};

struct GenerateAuthCodeRequest {
  RECORD;
  std::int32_t UserId = 0;
  Optional<std::int32_t> Duration = 3600;
};

PAGE(PageDtoUserEntity, UserEntity);
PAGE(PageDtoUserBalanceHistoryEntity, UserBalanceHistoryEntity);
}  // namespace Quarnel::Api
