/*
 * Pins down how records are read, written, compared, printed and copied, with short JSON texts
 * whose results can be checked by eye. The mode decides about nulls and unknown members: Strict
 * refuses an unknown one, Transport leaves absent members out, and Log hides secrets. Further
 * tests cover exact money, unknown enumeration values, the time stamp inside a tank, the check on
 * the list of members, and the choice of an event's payload.
 */
#include <gtest/gtest.h>
#include "Api/Records/Present.h"
#include "Api/Records/RecordRules.h"
#include "Api/Records/SignIn.h"
#include "Api/Records/Store.h"
#include "Api/Records/UserEvent.h"
#include "Api/Records/Wallet.h"
#include "Engine/Base/Context.h"

using namespace Quarnel::Api;
using namespace std::chrono_literals;

// Catches the one kind of error that is asked for; another kind passes through and fails the test.
template <class E = eng::JsonError>
static std::string errorOf(auto action) {
  try {
    action();
  } catch (const E& error) {
    return error.what();
  }
  return "no error";
}

TEST(Records, TreatNullAndUnknownMembersAsTheirModeSays) {
  const char* text = R"({"type":null,"count":null,"new":1})";
  // Null leaves the type at BoosterType(), which is 0 and has no name, while the default mode
  // below turns it into None.
  const auto inReply = FromJson<BoosterBuyRequest>(text, JsonMode::Transport);
  EXPECT_EQ(inReply.Type, BoosterType());
  EXPECT_EQ(inReply.AdditionalProperties.size(), 1u);
  EXPECT_EQ(FromJson<BoosterBuyRequest>(text).Type, BoosterType::None);
  EXPECT_EQ(errorOf([&] { FromJson<BoosterBuyRequest>(text, JsonMode::Strict); }),
            "new: BoosterBuyRequest has no such member");

  const char* offer = R"({"tank":{"stats":{"speed":1,"new":2}}})";
  // The path names the way through nested records down to the unknown member.
  EXPECT_EQ(errorOf([&] { FromJson<BuyStoreItemResponseDto>(offer, JsonMode::Strict); }),
            "tank.stats.new: TankStats has no such member");

  EXPECT_EQ(errorOf([] { FromJson<TankStats>(R"({"speed":null})"); }), "speed: is null");
  EXPECT_EQ(FromJson<TankStats>(R"({"speed":null})", JsonMode::Transport).Speed, 0);
  // Missing money is never 0.
  EXPECT_EQ(errorOf([] { FromJson<TankStar>(R"({"gold":null})", JsonMode::Transport); }), "gold: is null");

  const BoosterUseRequest request{.TankId = "7"};
  // One absent member, three forms: left out, written as null, and written as null with line
  // breaks.
  EXPECT_EQ(ToJson(request, JsonMode::Transport), R"({"tank_id":"7"})");
  EXPECT_EQ(ToJson(request, JsonMode::Strict), R"({"type":null,"tank_id":"7"})");
  EXPECT_EQ(ToJson(request), "{\n  \"type\": null,\n  \"tank_id\": \"7\"\n}");
}
TEST(Records, TellWhereTheyCannotBeReadButNotWhat) {
  // The errors tell the place and the kind of what was found but not its content, so a secret in a
  // broken reply doesn't get into a log.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"content":[null,{"unique_id":{"secret":1}}]})", "content[1].unique_id: expected a text, found an object"},
      {R"({"content":[{"level":2.5}]})", "content[0].level: expected a whole number that fits, found a number"},
      {R"({"content":[{"acquired_at":"soon"}]})", "content[0].acquired_at: expected a date, found a text"},
      {R"({"content":[{"perk_cost":1e40}]})", "content[0].perk_cost: expected a number that fits, found a number"},
      {R"({"content":[{}]})", "content[0]: \"unique_id\" is missing"},
      {R"([])", "expected an object, found an array"}};
  for (const auto& [text, error] : cases)
    EXPECT_EQ(errorOf([&] { FromJson<PageDtoTankDto>(text); }), error);
}
TEST(Records, KeepMoneyExactly) {
  UserWalletConvertRequest request{.Amount = 10};
  // A whole amount is written with one decimal place, 10 as 10.0.
  EXPECT_EQ(ToJson(request, JsonMode::Transport), R"({"amount":10.0,"pair_code":0})");
  request = FromJson<UserWalletConvertRequest>(R"({"amount":1.50,"pair_code":1,"fingerprint":null})");
  // The trailing zero of 1.50 is kept for printing, yet 1.50 and 1.5 are equal and must therefore
  // share a hash.
  EXPECT_NE(ToString(request).find("  Amount: 1.50\n"), std::string::npos);
  UserWalletConvertRequest same = request;
  same.Amount = *Decimal::parse("1.5");
  EXPECT_EQ(request, same);
  EXPECT_EQ(GetHashCode(request), GetHashCode(same));
}
TEST(Records, KeepEnumerationsThatTheyDoNotKnow) {
  EXPECT_EQ(FromJson<BoosterType>("\"improve_damage\""), BoosterType::ImproveDamage);
  EXPECT_EQ(FromJson<UserGroupInviteType>("\"pending_outgoing\""), UserGroupInviteType::Outgoing);
  // An unknown number survives and is written back as it came, while the unknown texts and other
  // kinds below become None.
  EXPECT_EQ(ToJson(FromJson<BoosterType>("9"), JsonMode::Transport), "9");
  for (const char* unknown : {"\"new\"", "\"\"", "null", "{}", "1.5"})
    EXPECT_EQ(FromJson<BoosterType>(unknown), BoosterType::None) << unknown;
  EXPECT_EQ(ToString(BoosterType::TransparentBullets), "TransparentBullets");
  EXPECT_EQ(ToString(BoosterType()), "0");
  EXPECT_EQ(WireText(UserGroupInviteType::Incoming), "pending_incoming");
  EXPECT_EQ(FromWireText<UserEventType>("other_profile"), UserEventType::OtherProfile);
}
TEST(Records, AreCompletedBeforeTheyAreSent) {
  EXPECT_EQ(errorOf<NullArgumentError>([] { Create(AccessRefreshToken()); }),
            "accessToken is a required property for AccessRefreshToken and cannot be null");
  // Create fills in an absent count with 1. A count of 0 that was set stays, and reading fills in
  // nothing.
  EXPECT_EQ(Create(BoosterBuyRequest{.Type = BoosterType::Slowdown, .Count = {}}).Count, 1);
  EXPECT_EQ(BoosterBuyRequest{.Count = 0}.Count, 0);
  EXPECT_EQ(FromJson<BoosterBuyRequest>(R"({"type":"none"})").Count, std::nullopt);
}
TEST(Records, CompareAndHashWhatTravels) {
  TankDto tank, other;
  other.Booster = BoosterType::None;
  // An absent booster and the booster None are different values.
  EXPECT_NE(tank, other);
  other.Booster.reset();
  other.AdditionalProperties = {{"a", 1}, {"b", 2}};
  // The order of additional members doesn't count, unlike that of a map inside a member, as TxUrls
  // shows below.
  tank.AdditionalProperties = {{"b", 2}, {"a", 1}};
  EXPECT_EQ(tank, other);
  // The hash starts at 41 and is multiplied by 59 step by step. The absent enumeration takes a
  // step and adds 0, which gives 142721; the absent text takes none, which leaves 2419.
  EXPECT_EQ(GetHashCode(BoosterUseRequest()), (41 * 59 + 0) * 59);  // an absent enumeration counts
  EXPECT_EQ(GetHashCode(UserAcceptMatchOfferDto()), 41 * 59);       // an absent text doesn't

  ClientStaticData data{.TxUrls = {{{"a", "1"}, {"b", "2"}}}}, turned{.TxUrls = {{{"b", "2"}, {"a", "1"}}}};
  EXPECT_NE(data, turned);
}
TEST(Records, PrintTheirMembers) {
  UserGroupMemberDto member{.User = UserProfileDto{.Nickname = "Ann"}, .Owner = true};
  const std::string text = ToString(member);
  // Nested records aren't indented, and their own line end adds the empty line after the inner
  // brace.
  EXPECT_TRUE(text.starts_with("class UserGroupMemberDto {\n  User: class UserProfileDto {\n  UniqueId: \n")) << text;
  EXPECT_TRUE(text.ends_with("(map)\n}\n\n  Owner: True\n  AdditionalProperties: (map)\n}\n")) << text;
  const AccessRefreshToken token{.AccessToken = "a", .TokenType = "Bearer"};
  // A secret that is set shows as ***, an absent one as nothing, so the output still tells whether
  // there was a token.
  EXPECT_NE(ToString(token).find("  AccessToken: ***\n  RefreshToken: \n  TokenType: Bearer\n"), std::string::npos);
}
TEST(Records, AreLoggedWithoutWhatOpensAccountsAndMatches) {
  const MatchmakingStateDto state{.Game = GameAddress{.Connections = {{"kcp://a"}}, .PlayerId = "p"}};
  // The whole list becomes a single "***", which hides even the number of its entries.
  EXPECT_EQ(ToJson(*state.Game, JsonMode::Log), R"({"connections":"***","player_id":"***","network_version":0})");
  EXPECT_NE(ToJson(state, JsonMode::Log).find("\"player_id\":\"***\""), std::string::npos);
  EXPECT_NE(ToJson(state, JsonMode::Default).find("\"player_id\":\"p\""), std::string::npos);
}
TEST(Records, StampWhatIsNewAndWhatIsDeepCopied) {
  eng::Context context;
  // The tank takes its stamp from the clock of the current context, so the scope must come before
  // the tank.
  const eng::Context::Scope scope(context);
  context.clock.wall = eng::WallTime(1000h);
  TankDto tank{.FuelResetDelaySeconds = 3600};
  context.clock.wall += 10min;
  // 3600 seconds are 60 minutes, of which 10 have passed. A deep copy starts anew at 60, a plain
  // copy keeps the old stamp.
  EXPECT_EQ(tank.FuelResetDelayActual(), 50min);
  EXPECT_EQ(DeepCopy(tank).FuelResetDelayActual(), 60min);
  EXPECT_EQ(TankDto(tank).FuelResetDelayActual(), 50min);
  EXPECT_EQ(DeepCopy(BuyStoreItemResponseDto{.Tank = tank}).Tank->FuelResetDelayActual(), 60min);
  // The stamp takes no part in the comparison.
  EXPECT_EQ(DeepCopy(tank), tank);
  context.clock.wall += 2h;
  // 50 minutes less two hours: a delay that is over becomes negative and isn't held at 0.
  EXPECT_EQ(tank.FuelResetDelayActual(), -70min);
  // So many seconds would overflow once turned into a finer unit; the result has to stay large and
  // positive.
  tank.FuelResetDelaySeconds = INT64_MAX;
  EXPECT_GT(tank.FuelResetDelayActual(), 24h * 365);
  EXPECT_EQ(TankDto().FuelResetDelayActual(), std::nullopt);
}
namespace Quarnel::Api {
// Second is missing from FIELDS on purpose, to provoke the error below.
struct Incomplete {
  RECORD;
  std::int32_t First = 0;
  Text Second;
  std::int32_t Third = 0;
};
FIELDS(Incomplete) {
  FIELD(First);
  FIELD(Third);
}
}  // namespace Quarnel::Api
TEST(Records, ListAllOfTheirMembers) {
  // The message names the listed member behind the gap, not the forgotten one.
  EXPECT_EQ(errorOf<std::logic_error>([] { ToJson(Incomplete()); }),
            "Incomplete has a member before Third that FIELDS does not list there");
}
TEST(Records, SumStats) {
  const TankStats a{.AdditionalProperties = {{"x", 1}}, .Speed = 1000, .Resilience = INT32_MAX},
      b{.Speed = 2000, .Resilience = 1};
  // The sum wraps around from INT32_MAX to INT32_MIN, and the additional member of a isn't carried
  // over.
  EXPECT_EQ(a + b, (TankStats{.Speed = 3000, .Resilience = INT32_MIN}));
}
TEST(Records, ListsAreWalkedWithoutTheirHoles) {
  const auto page = FromJson<PageDtoBoosterItem>(
      R"({"content":[null,{"type":"none","price":1},null,{"type":"slowdown","price":2},null]})");
  EXPECT_EQ(page.Content->size(), 5u);
  Decimal sum;
  // Present skips the three nulls, so 1 + 2 = 3. An absent list, as below, is walked like an empty
  // one.
  for (const BoosterItem& item : Present(page.Content))
    sum += item.Price;
  EXPECT_EQ(sum, 3);
  const PageDtoBoosterItem none;
  for (const BoosterItem& item : Present(none.Content))
    ADD_FAILURE() << ToString(item);
  EXPECT_EQ(FromJson<List<Text>>(R"(["a",null])"), List<Text>({"a", std::nullopt}));
  EXPECT_EQ(errorOf([] { FromJson<List<std::int32_t>>("[1,null]"); }),
            "[1]: expected a whole number that fits, found null");
}
TEST(Records, EventsTakeTheFirstPayloadThatFits) {
  // Each number is the place of a payload type in the variant. The first that fits wins, so
  // changing the order of the types changes these numbers.
  const std::tuple<const char*, std::size_t> cases[] = {
      {"{}", 6},           {R"({"rating":1})", 11},        {R"({"dirty":true})", 11},
      {R"({"id":1})", 10}, {R"({"event_type":"new"})", 1}, {R"({"user":null,"event_type":"invite_expired"})", 0}};
  for (const auto& [text, index] : cases)
    EXPECT_EQ(UserEventDataFromJson(text)->index(), index) << text;
  // An empty text means no payload, but the text null is an error.
  EXPECT_EQ(UserEventDataFromJson(""), std::nullopt);
  for (const char* bad : {"null", "{ \"new\": 1 }", "{"})
    EXPECT_EQ(errorOf([&] { UserEventDataFromJson(bad); }),
              "The JSON string `" + std::string(bad) + "` cannot be deserialized into any schema defined.");

  const UserEvent event{.Event = UserEventType::Logout, .Data = UserEventDataLogout{.Cause = LogoutCause::Banned}};
  // The absent message is written as null here, even in the mode that elsewhere leaves absent
  // members out.
  EXPECT_EQ(ToJson(event, JsonMode::Transport), R"({"event":"logout","data":{"cause":"banned","message":null}})");
  EXPECT_EQ(Payload<UserEventDataLogout>(event)->Cause, LogoutCause::Banned);
  EXPECT_EQ(Payload<UserEventDataTank>(event), nullptr);
}
