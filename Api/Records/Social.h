// Friends, groups, invitations, offers to play together, and notifications.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/User.h"

namespace Quarnel::Api {
struct RelationshipDto {
  RECORD(RelationshipDto);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(RelationshipType, Type, Required);
};

struct GroupPreviewPlayerDto {
  RECORD(GroupPreviewPlayerDto);
  FIELD(Text, Nickname, Required);
  FIELD(Text, ImageUrl, Required);
};

struct GroupPreviewDto {
  RECORD(GroupPreviewDto);
  FIELD(List<Optional<GroupPreviewPlayerDto>>, Players, Required);
};

struct UserGroupMemberDto {
  RECORD(UserGroupMemberDto);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(bool, Owner, Required);
};

struct UserGroupDto {
  RECORD(UserGroupDto);
  FIELD(List<Optional<UserGroupMemberDto>>, Members, Required);
};

struct UserGroupInviteDto {
  RECORD(UserGroupInviteDto);
  FIELD(Optional<UserProfileDto>, User, Required);
  FIELD(UserGroupInviteType, InviteType, Required);
  FIELD(Optional<std::int32_t>, ExpiredAfterSeconds);
  Instant CreatedAt = eng::now();  // `ExpiredAfterSeconds` counts from here
};

struct UserGroupMatchOfferDto {
  RECORD(UserGroupMatchOfferDto);
  FIELD(Text, MatchType, Required);
  FIELD(Optional<Decimal>, Bid);
  FIELD(std::int32_t, NetworkVersion, Required);
  FIELD(List<Optional<UserProfileDto>>, OfferedUsers, Required);
  FIELD(List<Text>, AcceptedUsers, Required);
  FIELD(List<Text>, DeclinedUsers, Required);
};

struct UserAcceptMatchOfferDto {
  RECORD(UserAcceptMatchOfferDto);
  FIELD(Text, TankId);
};

struct UserNotificationDto {
  RECORD(UserNotificationDto);
  FIELD(std::int64_t, Id, Required);
  FIELD(DateTime, CreatedAt, Required);
  FIELD(Text, Subject);
  FIELD(Any, Content);
};

PAGE(PageDtoRelationshipDto, RelationshipDto);
PAGE(PageDtoUserGroupInviteDto, UserGroupInviteDto);
PAGE(PageDtoUserGroupMatchOfferDto, UserGroupMatchOfferDto);
PAGE(PageDtoUserNotificationDto, UserNotificationDto);
}  // namespace Quarnel::Api
