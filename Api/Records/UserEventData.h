// The payloads of live events. Most are partial updates: an absent member has not changed.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/MatchResult.h"
#include "Api/Records/Matchmaking.h"
#include "Api/Records/Social.h"
#include "Api/Records/User.h"

namespace Quarnel::Api {
struct UserEventDataFriend {
  RECORD;
  Optional<UserProfileDto> User;
  UserEventDataFriendEventType EventType{};
};

struct UserEventDataGroup {
  RECORD;
  UserEventDataGroupEventType EventType{};
  UserEventDataGroupRemoveCause RemoveCause{};
};

struct UserEventDataGroupInvite {
  RECORD;
  Optional<UserProfileDto> User;
  UserEventDataGroupInviteEventType EventType{};
  Optional<std::int32_t> ExpiredAfterSeconds;
};

struct UserEventDataGroupMember {
  RECORD;
  Optional<UserProfileDto> User;
  UserEventDataGroupMemberEventType EventType{};
  UserEventDataGroupMemberLeaveCauseType LeaveCause{};
  Optional<bool> Owner;
};

struct UserEventDataGroupOffer {
  RECORD;
  UserEventDataGroupOfferEventType EventType{};
  Text UserUniqueId;
  UserEventDataGroupOfferRemoveCause OfferRemoveCause{};
};

struct UserEventDataLogout {
  RECORD;
  LogoutCause Cause{};
  Text Message;
};

struct UserEventDataMatchmaking {
  RECORD;
  Text RequestId;
  Optional<MatchSearchState> State;
  Text MatchType;
  Optional<GameConnectionInfo> Game;
  Text PlayerId;
  Optional<MatchPlayerResult> Result;
  Text CancelCause;
  Optional<SearchMatchTaskUpdateDto> Search;
};

struct UserEventDataNewConnection {
  RECORD;
  Text DeviceId;
};

struct UserEventDataNotification {
  RECORD;
  UserEventDataNotificationEventType EventType{};
  Optional<UserNotificationDto> Notification;
  Optional<std::int64_t> Id;
};

struct UserEventDataOtherProfile {
  RECORD;
  Text UniqueId;
  Optional<bool> Online;
  Optional<UserGameStatusDto> GameStatus;
  Text AvatarUrl;
};

struct UserEventDataStore {
  RECORD;
  Optional<std::int32_t> Id;
  Optional<std::int32_t> MintedCurrent;
  Optional<std::int32_t> MintedTotal;
};

struct UserEventDataTank {
  RECORD;
  Text TankId;
  Optional<BoosterType> Booster;
  Optional<std::int32_t> Durability;
  Optional<std::int32_t> Fuel;
  Optional<bool> Dirty;
  Optional<std::int32_t> Rating;
  Optional<std::int32_t> Rank;
  Optional<bool> Remove;
  Optional<bool> Add;
};

struct UserEventDataUser {
  RECORD;
  Optional<std::int32_t> BoosterImproveDamage;
  Optional<std::int32_t> BoosterMicroStun;
  Optional<std::int32_t> BoosterSlowdown;
  Optional<std::int32_t> BoosterTransparentBullets;
  Optional<Decimal> Gold;
  Optional<Decimal> Usd;
  Optional<std::int32_t> Rating;
  Text Region;
  Optional<bool> Dirty;
};
}  // namespace Quarnel::Api
