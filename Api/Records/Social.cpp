#include "Api/Records/Social.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
RECORD_RULES(RelationshipDto)
RECORD_RULES(GroupPreviewPlayerDto)
RECORD_RULES(GroupPreviewDto)
RECORD_RULES(UserGroupMemberDto)
RECORD_RULES(UserGroupDto)
RECORD_RULES(UserGroupInviteDto)
RECORD_RULES(UserGroupMatchOfferDto)
RECORD_RULES(UserAcceptMatchOfferDto)
RECORD_RULES(UserNotificationDto)
RECORD_RULES(PageDtoRelationshipDto)
RECORD_RULES(PageDtoUserGroupInviteDto)
RECORD_RULES(PageDtoUserGroupMatchOfferDto)
RECORD_RULES(PageDtoUserNotificationDto)
}  // namespace Quarnel::Api
