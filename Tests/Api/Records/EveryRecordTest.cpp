#include "Api/Records/SignIn.h"
#include "Api/Records/Store.h"
#include "Api/Records/UserEvent.h"
#include "Api/Records/Wallet.h"
#include "Tests/Api/Records/RecordChecks.h"

namespace Quarnel::Api {
TEST(EveryRecord, hasTheMembersOfTheBackend) {
#define MEMBERS(R, members) EXPECT_EQ(MembersOf<R>(), members) << #R;
#include "Tests/Api/Records/Members.inc"
#undef MEMBERS
}
TEST(EveryRecord, keepsTheRules) {
#define MEMBERS(R, members) \
  {                         \
    SCOPED_TRACE(#R);       \
    Check<R>();             \
  }
#include "Tests/Api/Records/Members.inc"
#undef MEMBERS
}
}  // namespace Quarnel::Api
