// What live events carry. Most are partial updates: what is absent has not changed.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/MatchResult.h"
#include "Api/Records/Matchmaking.h"
#include "Api/Records/Social.h"
#include "Api/Records/User.h"

namespace Quarnel::Api {
struct UserEventDataFriend {
  RECORD(UserEventDataFriend);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(UserEventDataFriendEventType, EventType, Required);
};

struct UserEventDataGroup {
  RECORD(UserEventDataGroup);
  FIELD(UserEventDataGroupEventType, EventType, Required);
  FIELD(UserEventDataGroupRemoveCause, RemoveCause);
};

struct UserEventDataGroupInvite {
  RECORD(UserEventDataGroupInvite);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(UserEventDataGroupInviteEventType, EventType, Required);
  FIELD(Optional<std::int32_t>, ExpiredAfterSeconds);
};

struct UserEventDataGroupMember {
  RECORD(UserEventDataGroupMember);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(UserEventDataGroupMemberEventType, EventType, Required);
  FIELD(UserEventDataGroupMemberLeaveCauseType, LeaveCause);
  FIELD(Optional<bool>, Owner);
};

struct UserEventDataGroupOffer {
  RECORD(UserEventDataGroupOffer);
  FIELD(UserEventDataGroupOfferEventType, EventType, Required);
  FIELD(Text, UserUniqueId);
  FIELD(UserEventDataGroupOfferRemoveCause, OfferRemoveCause);
};

struct UserEventDataLogout {
  RECORD(UserEventDataLogout);
  FIELD(LogoutCause, Cause, Required);
  FIELD(Text, Message);
};

struct UserEventDataMatchmaking {
  RECORD(UserEventDataMatchmaking);
  FIELD(Text, RequestId);
  FIELD(Optional<MatchSearchState>, State);
  FIELD(Text, MatchType);
  FIELD(Optional<GameConnectionInfo>, Game);
  FIELD(Text, PlayerId, Unlogged);
  FIELD(Optional<MatchPlayerResult>, Result);
  FIELD(Text, CancelCause);
  FIELD(Optional<SearchMatchTaskUpdateDto>, Search);
};

struct UserEventDataNewConnection {
  RECORD(UserEventDataNewConnection);
  FIELD(Text, DeviceId, Required, Secret);
};

struct UserEventDataNotification {
  RECORD(UserEventDataNotification);
  FIELD(UserEventDataNotificationEventType, EventType, Required);
  FIELD(Optional<UserNotificationDto>, Notification);
  FIELD(Optional<std::int64_t>, Id);
};

struct UserEventDataOtherProfile {
  RECORD(UserEventDataOtherProfile);
  FIELD(Text, UniqueId, Required);
  FIELD(Optional<bool>, Online);
  FIELD(Optional<UserGameStatusDto>, GameStatus);
  FIELD(Text, AvatarUrl);
};

struct UserEventDataStore {
  RECORD(UserEventDataStore);
  FIELD(Optional<std::int32_t>, Id);
  FIELD(Optional<std::int32_t>, MintedCurrent);
  FIELD(Optional<std::int32_t>, MintedTotal);
};

struct UserEventDataTank {
  RECORD(UserEventDataTank);
  FIELD(Text, TankId);
  FIELD(Optional<BoosterType>, Booster);
  FIELD(Optional<std::int32_t>, Durability);
  FIELD(Optional<std::int32_t>, Fuel);
  FIELD(Optional<bool>, Dirty);
  FIELD(Optional<std::int32_t>, Rating);
  FIELD(Optional<std::int32_t>, Rank);
  FIELD(Optional<bool>, Remove);
  FIELD(Optional<bool>, Add);
};

struct UserEventDataUser {
  RECORD(UserEventDataUser);
  FIELD(Optional<std::int32_t>, BoosterImproveDamage);
  FIELD(Optional<std::int32_t>, BoosterMicroStun);
  FIELD(Optional<std::int32_t>, BoosterSlowdown);
  FIELD(Optional<std::int32_t>, BoosterTransparentBullets);
  FIELD(Optional<Decimal>, Gold);
  FIELD(Optional<Decimal>, Usd);
  FIELD(Optional<std::int32_t>, Rating);
  FIELD(Text, Region);
  FIELD(Optional<bool>, Dirty);
};
}  // namespace Quarnel::Api
