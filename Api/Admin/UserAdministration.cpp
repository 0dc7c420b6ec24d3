#include "Api/Admin/UserAdministration.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(UserEntity) {
  FIELD(Id);
  FIELD(Email);
  FIELD(Status);
  FIELD(Password, Hidden);
  FIELD(SubId);
  FIELD(TrackingId);
  FIELD(CountryCode);
  FIELD(TimeZone);
  FIELD(UniqueId);
  FIELD(Nickname);
  FIELD(NicknameNotUnique);
  FIELD(Dttm);
  FIELD(UpdatedAt);
  FIELD(Gold, Required);
  FIELD(Usd, Required);
  FIELD(BoosterImproveDamage);
  FIELD(BoosterMicroStun);
  FIELD(BoosterSlowdown);
  FIELD(BoosterTransparentBullets);
  FIELD(Rating);
  FIELD(_Version);
  FIELD(Qa);
  FIELD(Statistics, Required);
  FIELD(FreeTankStatistics, Required);
  FIELD(SocialDiscord);
  FIELD(SocialTelegram);
  FIELD(SocialTwitter);
  FIELD(SocialFacebook);
  FIELD(GpgPlayerId);
  FIELD(ApplePlayerId);
  FIELD(DevicePlayerId);
  FIELD(Region);
}
FIELDS(UserPatchRequest) {
  FIELD(UniqueId);
  FIELD(Email);
  FIELD(EthAccount);
  FIELD(CountryCode);
  FIELD(TimeZone);
  FIELD(Nickname);
  FIELD(NicknameNotUnique);
  FIELD(BoosterImproveDamage);
  FIELD(BoosterMicroStun);
  FIELD(BoosterSlowdown);
  FIELD(BoosterTransparentBullets);
  FIELD(Dev);
  FIELD(Status);
  FIELD(SocialDiscord);
  FIELD(SocialTelegram);
  FIELD(SocialTwitter);
  FIELD(SocialFacebook);
  FIELD(Country);
  FIELD(GpgPlayerId);
  FIELD(ApplePlayerId);
  FIELD(DevicePlayerId);
  FIELD(Region);
  FIELD(RemoveLoginMethods);
}
FIELDS(RegisterUserCommand) {
  FIELD(Nickname, Required);
  FIELD(Password, Required, Hidden);
  FIELD(Email, Required);
  FIELD(CountryCode);
  FIELD(Dev);
  FIELD(EthAccount);
  FIELD(SocialDiscord);
  FIELD(SocialTelegram);
  FIELD(SocialTwitter);
  FIELD(SocialFacebook);
  FIELD(Ip);
  FIELD(UserAgent);
}
FIELDS(ChangeBalanceRequest) {
  FIELD(UserId, Required);
  FIELD(Change, Required);
  FIELD(Cause);
}
FIELDS(ChangeUserBoosterRequest) {
  FIELD(UserId, Required);
  FIELD(Type, Required);
  FIELD(Change, Required);
  FIELD(Price, Required);
}
FIELDS(UserTransactionType) { FIELD(Value, Required); }
FIELDS(CurrencyType) { FIELD(Value, Required); }
FIELDS(UserBalanceHistoryEntity) {
  FIELD(Id);
  FIELD(UserId, Required);
  FIELD(TransactionType, Required);
  FIELD(CurrencyType, Required);
  FIELD(Amount, Required);
  FIELD(ValueAfter, Required);
  FIELD(Dttm, Required);
  FIELD(Confirmed, Required);
  FIELD(Receipt, Required);
}
FIELDS(GenerateAuthCodeRequest) {
  FIELD(UserId, Required);
  FIELD(Duration);
}
PAGE_FIELDS(PageDtoUserEntity)
PAGE_FIELDS(PageDtoUserBalanceHistoryEntity)
}  // namespace Quarnel::Api
