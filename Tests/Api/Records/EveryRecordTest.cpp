/*
 * Holds the records and enumerations against the listings in Members.inc and Enumerations.inc, by
 * turning each entry into one check.
 */
#include "Api/Records/SignIn.h"
#include "Api/Records/Store.h"
#include "Api/Records/UserEvent.h"
#include "Api/Records/Wallet.h"
#include "Tests/Api/Records/RecordChecks.h"

namespace Quarnel::Api {
template <Enumeration E>
static std::string EnumerationOf() {
  std::string text;
  // Stops at the first value whose text is merely its number, so values behind a gap would go
  // unlisted.
  for (int value = 1; ToString(E(value)) != std::to_string(value); ++value)
    text += (value > 1 ? " " : "") + ToString(E(value)) + "=" + WireText(E(value));
  return text;
}
TEST(EveryRecord, HasTheEnumerationsOfTheBackend) {
#define ENUMERATION(E, members) EXPECT_EQ(EnumerationOf<E>(), members);
#include "Tests/Api/Records/Enumerations.inc"
#undef ENUMERATION
}
TEST(EveryRecord, HasTheMembersOfTheBackendAndKeepsTheRules) {
#define MEMBERS(R, members) Check<R>(#R);
#include "Tests/Api/Records/Members.inc"
#undef MEMBERS
}
}  // namespace Quarnel::Api
