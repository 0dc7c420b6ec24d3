// Friends, groups, invitations, offers to play together, and notifications.
#pragma once
#include "Api/Records/Enumerations.h"
#include "Api/Records/User.h"

namespace Quarnel::Api {
struct RelationshipDto {
  RECORD;
  Optional<UserProfileDto> User;
  RelationshipType Type{};
};

struct GroupPreviewPlayerDto {
  RECORD;
  Text Nickname;
  Text ImageUrl;
};

struct GroupPreviewDto {
  RECORD;
  List<Optional<GroupPreviewPlayerDto>> Players;
};

struct UserGroupMemberDto {
  RECORD;
  Optional<UserProfileDto> User;
  bool Owner = false;
};

struct UserGroupDto {
  RECORD;
  List<Optional<UserGroupMemberDto>> Members;
};

struct UserGroupInviteDto {
  RECORD;
  Optional<UserProfileDto> User;
  UserGroupInviteType InviteType{};
  Optional<std::int32_t> ExpiredAfterSeconds;
  Instant CreatedAt = eng::now();  // `ExpiredAfterSeconds` counts from here
};

struct UserGroupMatchOfferDto {
  RECORD;
  Text MatchType;
  Optional<Decimal> Bid;
  std::int32_t NetworkVersion = 0;
  List<Optional<UserProfileDto>> OfferedUsers;
  List<Text> AcceptedUsers;
  List<Text> DeclinedUsers;
};

struct UserAcceptMatchOfferDto {
  RECORD;
  Text TankId;
};

struct UserNotificationDto {
  RECORD;
  std::int64_t Id = 0;
  DateTime CreatedAt;
  Text Subject;
  Any Content;
};

PAGE(PageDtoRelationshipDto, RelationshipDto);
PAGE(PageDtoUserGroupInviteDto, UserGroupInviteDto);
PAGE(PageDtoUserGroupMatchOfferDto, UserGroupMatchOfferDto);
PAGE(PageDtoUserNotificationDto, UserNotificationDto);
}  // namespace Quarnel::Api
