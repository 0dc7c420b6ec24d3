/*
 * Runs the shared record check on the admin records listed in Members.inc, which is included twice
 * with different meanings of MEMBERS. The first pass stores the document of members under the
 * record's name, so all of them are there before the second pass checks the first type.
 */
#include "Api/Admin/BotConfiguration.h"
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Admin/RoomConfiguration.h"
#include "Api/Admin/StoredTank.h"
#include "Api/Admin/TankGeneration.h"
#include "Api/Admin/TankNames.h"
#include "Api/Admin/UserAdministration.h"
#include "Tests/Api/Records/RecordChecks.h"

namespace Quarnel::Api {
TEST(EveryAdminRecord, HasTheMembersOfTheBackendAndKeepsTheRules) {
  SecondWords().emplace("GSMatchMode", "capture_flag");
#define MEMBERS(R, members) Documents().emplace(#R, members);
#include "Tests/Api/Admin/Members.inc"
#undef MEMBERS
#define MEMBERS(R, members) Check<R>(#R);
#include "Tests/Api/Admin/Members.inc"
#undef MEMBERS
}
}  // namespace Quarnel::Api
