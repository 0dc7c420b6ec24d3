// Users as the backend stores and changes them.
#pragma once
#include "Api/Admin/TankLevels.h"
#include "Api/Records/Enumerations.h"

namespace Quarnel::Api {
struct UserEntity {
  RECORD(UserEntity);
  FIELD(Optional<std::int32_t>, Id);
  FIELD(Text, Email);
  FIELD(Optional<std::int32_t>, Status);
  FIELD(Text, Password, Hidden);
  FIELD(Text, SubId);
  FIELD(Optional<std::int32_t>, TrackingId);
  FIELD(Text, CountryCode);
  FIELD(Text, TimeZone);
  FIELD(Text, UniqueId);
  FIELD(Text, Nickname);
  FIELD(Text, NicknameNotUnique);
  FIELD(Optional<DateTime>, Dttm);
  FIELD(Optional<DateTime>, UpdatedAt);
  FIELD(Decimal, Gold, Required);
  FIELD(Decimal, Usd, Required);
  FIELD(std::int32_t, BoosterImproveDamage);
  FIELD(std::int32_t, BoosterMicroStun);
  FIELD(std::int32_t, BoosterSlowdown);
  FIELD(std::int32_t, BoosterTransparentBullets);
  FIELD(std::int32_t, Rating);
  FIELD(Optional<std::int64_t>, _Version);
  FIELD(bool, Qa);
  FIELD(Map<Optional<TankStatistic>>, Statistics, Required);
  FIELD(Map<Optional<TankStatistic>>, FreeTankStatistics, Required);
  FIELD(Text, SocialDiscord);
  FIELD(Text, SocialTelegram);
  FIELD(Text, SocialTwitter);
  FIELD(Text, SocialFacebook);
  FIELD(Text, GpgPlayerId);
  FIELD(Text, ApplePlayerId);
  FIELD(Text, DevicePlayerId);
  FIELD(Text, Region);
};

struct UserPatchRequest {
  RECORD(UserPatchRequest);
  FIELD(Text, UniqueId);
  FIELD(Text, Email);
  FIELD(Text, EthAccount);
  FIELD(Text, CountryCode);
  FIELD(Text, TimeZone);
  FIELD(Text, Nickname);
  FIELD(Text, NicknameNotUnique);
  FIELD(Optional<std::int32_t>, BoosterImproveDamage);
  FIELD(Optional<std::int32_t>, BoosterMicroStun);
  FIELD(Optional<std::int32_t>, BoosterSlowdown);
  FIELD(Optional<std::int32_t>, BoosterTransparentBullets);
  FIELD(Optional<bool>, Dev);
  FIELD(Optional<std::int32_t>, Status);
  FIELD(Text, SocialDiscord);
  FIELD(Text, SocialTelegram);
  FIELD(Text, SocialTwitter);
  FIELD(Text, SocialFacebook);
  FIELD(Text, Country);
  FIELD(Text, GpgPlayerId);
  FIELD(Text, ApplePlayerId);
  FIELD(Text, DevicePlayerId);
  FIELD(Text, Region);
  FIELD(List<Text>, RemoveLoginMethods);
};

struct RegisterUserCommand {
  RECORD(RegisterUserCommand);
  FIELD(Text, Nickname, Required);
  FIELD(Text, Password, Required, Hidden);
  FIELD(Text, Email, Required);
  FIELD(Text, CountryCode);
  FIELD(bool, Dev);
  FIELD(Text, EthAccount);
  FIELD(Text, SocialDiscord);
  FIELD(Text, SocialTelegram);
  FIELD(Text, SocialTwitter);
  FIELD(Text, SocialFacebook);
  FIELD(Text, Ip);
  FIELD(Text, UserAgent);
};

struct ChangeBalanceRequest {
  RECORD(ChangeBalanceRequest);
  FIELD(Text, UserId, Required);
  FIELD(Decimal, Change, Required);
  FIELD(Text, Cause);
};

struct ChangeUserBoosterRequest {
  RECORD(ChangeUserBoosterRequest);
  FIELD(std::int32_t, UserId, Required);
  FIELD(BoosterType, Type, Required);
  FIELD(std::int32_t, Change, Required);
  FIELD(Decimal, Price, Required);
};

struct UserTransactionType {
  RECORD(UserTransactionType);
  FIELD(Text, Value, Required);
};

struct CurrencyType {
  RECORD(CurrencyType);
  FIELD(Text, Value, Required);
};

struct UserBalanceHistoryEntity {
  RECORD(UserBalanceHistoryEntity);
  FIELD(Optional<std::int64_t>, Id);
  FIELD(std::int32_t, UserId, Required);
  FIELD(Optional<UserTransactionType>, TransactionType, Required);
  FIELD(Optional<Api::CurrencyType>, CurrencyType, Required);
  FIELD(Decimal, Amount, Required);
  FIELD(Decimal, ValueAfter, Required);
  FIELD(DateTime, Dttm, Required);
  FIELD(bool, Confirmed, Required);
  FIELD(Map<Any>, Receipt, Required);
};

struct GenerateAuthCodeRequest {
  RECORD(GenerateAuthCodeRequest);
  FIELD(std::int32_t, UserId, Required);
  FIELD_DEFAULT(Optional<std::int32_t>, Duration, 3600);
};

PAGE(PageDtoUserEntity, UserEntity);
PAGE(PageDtoUserBalanceHistoryEntity, UserBalanceHistoryEntity);
}  // namespace Quarnel::Api
