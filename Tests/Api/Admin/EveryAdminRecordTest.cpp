#include "Api/Admin/BotConfiguration.h"
#include "Api/Admin/MatchModeConfiguration.h"
#include "Api/Admin/RoomConfiguration.h"
#include "Api/Admin/StoredTank.h"
#include "Api/Admin/TankGeneration.h"
#include "Api/Admin/TankNames.h"
#include "Api/Admin/UserAdministration.h"
#include "Tests/Api/Records/RecordChecks.h"

namespace Quarnel::Api {
TEST(EveryAdminRecord, hasTheMembersOfTheBackend) {
#define MEMBERS(R, members) EXPECT_EQ(MembersOf<R>(), members) << #R;
#include "Tests/Api/Admin/Members.inc"
#undef MEMBERS
}
TEST(EveryAdminRecord, keepsTheRules) {
#define MEMBERS(R, members) \
  {                         \
    SCOPED_TRACE(#R);       \
    Check<R>();             \
  }
#include "Tests/Api/Admin/Members.inc"
#undef MEMBERS
}
}  // namespace Quarnel::Api
