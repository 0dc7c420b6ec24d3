#include "Api/Records/UserEventData.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(UserEventDataFriend) {
  FIELD(User, Required);
  FIELD(EventType, Required);
}
FIELDS(UserEventDataGroup) {
  FIELD(EventType, Required);
  FIELD(RemoveCause);
}
FIELDS(UserEventDataGroupInvite) {
  FIELD(User, Required);
  FIELD(EventType, Required);
  FIELD(ExpiredAfterSeconds);
}
FIELDS(UserEventDataGroupMember) {
  FIELD(User, Required);
  FIELD(EventType, Required);
  FIELD(LeaveCause);
  FIELD(Owner);
}
FIELDS(UserEventDataGroupOffer) {
  FIELD(EventType, Required);
  FIELD(UserUniqueId);
  FIELD(OfferRemoveCause);
}
FIELDS(UserEventDataLogout) {
  FIELD(Cause, Required);
  FIELD(Message);
}
FIELDS(UserEventDataMatchmaking) {
  FIELD(RequestId);
  FIELD(State);
  FIELD(MatchType);
  FIELD(Game);
  FIELD(PlayerId, Unlogged);
  FIELD(Result);
  FIELD(CancelCause);
  FIELD(Search);
}
FIELDS(UserEventDataNewConnection) { FIELD(DeviceId, Required, Secret); }
FIELDS(UserEventDataNotification) {
  FIELD(EventType, Required);
  FIELD(Notification);
  FIELD(Id);
}
FIELDS(UserEventDataOtherProfile) {
  FIELD(UniqueId, Required);
  FIELD(Online);
  FIELD(GameStatus);
  FIELD(AvatarUrl);
}
FIELDS(UserEventDataStore) {
  FIELD(Id);
  FIELD(MintedCurrent);
  FIELD(MintedTotal);
}
FIELDS(UserEventDataTank) {
  FIELD(TankId);
  FIELD(Booster);
  FIELD(Durability);
  FIELD(Fuel);
  FIELD(Dirty);
  FIELD(Rating);
  FIELD(Rank);
  FIELD(Remove);
  FIELD(Add);
}
FIELDS(UserEventDataUser) {
  FIELD(BoosterImproveDamage);
  FIELD(BoosterMicroStun);
  FIELD(BoosterSlowdown);
  FIELD(BoosterTransparentBullets);
  FIELD(Gold);
  FIELD(Usd);
  FIELD(Rating);
  FIELD(Region);
  FIELD(Dirty);
}
}  // namespace Quarnel::Api
