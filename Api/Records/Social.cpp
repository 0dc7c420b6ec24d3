#include "Api/Records/Social.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
FIELDS(RelationshipDto) {
  FIELD(User, Required);
  FIELD(Type, Required);
}
FIELDS(GroupPreviewPlayerDto) {
  FIELD(Nickname, Required);
  FIELD(ImageUrl, Required);
}
FIELDS(GroupPreviewDto) { FIELD(Players, Required); }
FIELDS(UserGroupMemberDto) {
  FIELD(User, Required);
  FIELD(Owner, Required);
}
FIELDS(UserGroupDto) { FIELD(Members, Required); }
FIELDS(UserGroupInviteDto) {
  FIELD(User, Required);
  FIELD(InviteType, Required);
  FIELD(ExpiredAfterSeconds);
  LOCAL_FIELD(CreatedAt);
}
FIELDS(UserGroupMatchOfferDto) {
  FIELD(MatchType, Required);
  FIELD(Bid);
  FIELD(NetworkVersion, Required);
  FIELD(OfferedUsers, Required);
  FIELD(AcceptedUsers, Required);
  FIELD(DeclinedUsers, Required);
}
FIELDS(UserAcceptMatchOfferDto) { FIELD(TankId); }
FIELDS(UserNotificationDto) {
  FIELD(Id, Required);
  FIELD(CreatedAt, Required);
  FIELD(Subject);
  FIELD(Content);
}
PAGE_FIELDS(PageDtoRelationshipDto)
PAGE_FIELDS(PageDtoUserGroupInviteDto)
PAGE_FIELDS(PageDtoUserGroupMatchOfferDto)
PAGE_FIELDS(PageDtoUserNotificationDto)
}  // namespace Quarnel::Api
